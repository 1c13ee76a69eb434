#include "GameTest.h"
#include "battle/BattleSceneManager.h"
#include "core/state/Message.h"
#include "core/state/OptionSums.h"
#include "engine/motion/Particles.h"
#include "modes/hideout/HideOutRules.h"
#include "net/Define.h"
#include "shell/popups/PopupManager.h"

using State::OPTION;

/// A grown player in the hideout, who has no builder yet.
struct HideOutTest : GameTest {
    static constexpr int mason = 541001, carpenter = 541002;
    static inline const std::string api = "api/HideOut/", material = "ConsumMaterialChangePopup/",
                                    effect = "GetEffectChangePopup/", atOnce = "NowBuildCompletePopup/",
                                    raise = "BuilderEnhancePopup/ButtonEnhance", info = "HideOutInfoPopup/";

    HideOutTest()
        : GameTest("grown") {
        Enter();
    }
    void Enter() { Tap("OrvanInfo/Button/Expedition"); }
    Object& Slot(int index) { return Row("HideOut/Tab/Table", index); }
    /// An object in the mason's row.
    Object& In(std::string_view path) { return *Row("BuilderPopup/ScrollView/Table", 0).Find(path); }
    std::string Text(std::string_view path) { return In(path).Get<Label>()->Text(); }

    void Hire() {
        Tap(Slot(0));
        EXPECT_EQ(Text("ButtonBuy/LabelAmount"), "x500");
        Tap(In("ButtonBuy"));
        Screenshot("BuilderBuy");
        Tap("BuilderBuyPopup/ButtonBuy");
    }
    void Build() {
        Tap(In("ButtonBuildStart"));
        Screenshot("BuildStart");
        Tap("BuildStartPopup/ButtonStart");
    }
    /// Expects red dots, or none, on the bar's button for the hero's screen and on that screen's tab for the
    /// hideout. They follow the clock.
    void ExpectDots(bool areShown) {
        Play(1.1);
        for (const char* dot : {"ButtonOrvan/RedDot", "OrvanInfo/Button/Expedition/RedDot"})
            EXPECT_EQ(IsShown(dot), areShown) << dot;
    }
    void TapAt(int builder, std::string_view button) {
        Tap(*Row("BuilderPopup/ScrollView/Table", builder - mason).Find(button));
    }
    void HireTwo() {
        Hire();
        TapAt(carpenter, "ButtonBuy");
        Tap("BuilderBuyPopup/ButtonBuy");
    }
    void WatchAdvert() {
        Tap(In("Running/ButtonAd"));
        PlayUntil([&] { return CanTap(In("Running/ButtonAd")); }, 30);
    }
    /// The builders' adverts belong to the global edition.
    void OfferAdverts() { Define::Ins().server_type = State::SERVER_TYPE::GLOBAL_DEV; }
    void SetStat(OPTION option, int percent) {
        Data().p_build_option_list = {std::make_shared<Model::p_option>(option, percent * 1'000'000, 1, 0)};
        Data().AllOption();
    }
    static const Model::battle_unit& Hero() { return *BattleSceneManager::Ins().unitCtr_Player->battle_unit; }
    static BigInteger Stat(int option) { return Common::OptionValueSum(OPTION(option)); }
};

TEST_F(HideOutTest, ABuilderIsHiredAndRaisedAndItsJobChangedForFreeAndForAPrice) {
    const BigInteger dia = Balance(Item::Dia), elixir = Balance(Item::HighElixir);
    Hire();
    EXPECT_EQ(Slot(0).Get<Sprite>()->SpriteName(), "myroom_slot1");
    const Sprite& next = *Row("BuilderPopup/ScrollView/Table", 1).Find("ButtonBuy")->Get<Sprite>();
    for (const BigInteger& balance : {BigInteger(0), dia - 500}) { // as after a gift
        SetBalance(Item::Dia, balance);
        Step();
        EXPECT_EQ(next.SpriteName(), balance > 0 ? "enhance_btn" : "character_btn1_off");
    }
    Tap(In("ButtonEnhance"));
    Tap(raise);
    EXPECT_EQ(TextOf("BuilderEnhancePopup/Next/Label2"), "Building time cut 7.5%");
    Screenshot("BuilderEnhance");
    PressBack();
    EXPECT_EQ(Text("LabelTitle"), "Lv.2 Mason");

    const int building = FindJob(mason, Model::JobPrepared)->build_id;
    Tap(In("Info/Material/Change"));
    EXPECT_FALSE(IsShown(material + "ButtonComplete2"));
    Screenshot("MaterialChange");
    Tap(material + "ButtonComplete");
    EXPECT_NE(FindJob(mason, Model::JobPrepared)->build_id, building);
    const std::string drawn = SpriteOf(material + "After/Sprite");
    Tap(material + "ButtonComplete2");
    SayNo();
    Tap(material + "ButtonComplete2");
    SayYes();
    EXPECT_EQ(SpriteOf(material + "Before/Sprite"), drawn);
    EXPECT_EQ(In("Info/Material/Sprite").Get<Sprite>()->SpriteName(), SpriteOf(material + "After/Sprite"));
    PressBack();

    Tap(In("Info/Effect/Change"));
    Tap(effect + "ButtonComplete");
    Tap(effect + "ButtonComplete3");
    EXPECT_EQ(Text("Info/Effect/Label"),
              TextOf(effect + "After/TitleLabel") + " " + TextOf(effect + "After/Label"));
    Screenshot("EffectChange");
    Tap(effect + "ButtonComplete2");
    Skip(TimeSpan::FromDays(1));
    PlayUntil([&] { return IsShown(effect + "ButtonComplete"); }, 5);
    SayYes();
    EXPECT_FALSE(IsShown(effect + "ButtonComplete")) << "the day's free change";
    Restart();
    EXPECT_EQ(Balance(Item::Dia), dia - 500 - 50);
    EXPECT_EQ(Balance(Item::HighElixir), elixir - 10 - 10);
}

TEST_F(HideOutTest, AnOpenPopupsButtonIsEnabledAsSoonAsItsPriceIsThere) {
    const auto expectEnabledFrom = [&](int price, const std::string& button) {
        for (const int balance : {price - 1, price}) {
            SetBalance(Item::HighElixir, balance);
            EXPECT_EQ(SpriteOf(button), balance < price ? "character_btn1_off" : "enhance_btn") << button;
        }
        PressBack();
    };
    Hire();
    Tap(In("ButtonEnhance"));
    expectEnabledFrom(10, raise);
    Build();
    Tap(In("Running/ButtonComplete"));
    expectEnabledFrom(1, atOnce + "ButtonComplete2");
}

TEST_F(HideOutTest, OneJobIsWaitedOutAndOnePaidForAndBothAddToTheStats) {
    ExpectDots(false);
    Hire();
    ExpectDots(true);
    const int attackUp = FindJob(mason, Model::JobPrepared)->effect_id = int(OPTION::FINAL_ATTACK_UP);
    ChangeAccount([=](Server::Account& account) { account["p_build_effect"][0]["effect_id"] = attackUp; });
    const BigInteger attack = Hero().attack;
    const Model::p_build_effect first = *FindJob(mason, Model::JobPrepared);
    const BigInteger stat = Stat(first.effect_id), wood = Balance(BuildRow(first)->cost);
    EXPECT_EQ(Text("Info/Material/Label"), "x73") << "75 less 2 %";
    EXPECT_EQ(Text("Info/Time/Label"), "01:27:45") << "90 minutes less 2.5 %";
    Screenshot("Builders");
    Build();
    EXPECT_EQ(Balance(BuildRow(first)->cost), wood - 73);
    EXPECT_FALSE(In("Running/ButtonAd").Showing()) << "not in this edition";
    ExpectDots(false);

    Tap(In("Running/ButtonComplete"));
    Skip(TimeSpan::FromMinutes(88));
    ExpectDots(true);
    EXPECT_FALSE(IsShown("NowBuildCompletePopup") || In("Running/ButtonComplete").Showing());
    Screenshot("BuilderFinished");
    Tap(In("ButtonConfirm"));
    EXPECT_EQ(Stat(first.effect_id), stat + 1'000'000);
    EXPECT_GT(Hero().attack, attack);

    const Model::p_build_effect second = *FindJob(mason, Model::JobPrepared);
    const BigInteger raised = Stat(second.effect_id) + second.effect_value * 1'000'000;
    Build();
    SetBalance(Item::Dia, 29);
    Tap(In("Running/ButtonComplete"));
    Tap(atOnce + "ButtonComplete");
    EXPECT_EQ(RequestCount(api + "NowCompleteBuildEX"), 0);
    Screenshot("BuildAtOnce");
    Tap(atOnce + "ButtonComplete2");
    Tap(In("ButtonConfirm"));
    EXPECT_EQ(RequestCount(api + "CompleteBuildEX"), 1) << "the server has counted this one";
    EXPECT_EQ(Stat(second.effect_id), raised);

    Build();
    Sync(); // otherwise the skipped time would count as offline time
    Restart();
    Enter();
    EXPECT_EQ(Stat(second.effect_id), raised);
    // The server picks the building at random: a third job on the same one takes more than two hours.
    EXPECT_THAT(TextIn(Slot(0), "Label"), testing::ContainsRegex("^0[12]:"));
    Screenshot("HideOut");
    Tap("HideOut/ButtonHelp");
    EXPECT_EQ(TextOf(info + "CurStep/LabelCount"), "2/3");
    Screenshot("HideOutInfo");
}

TEST_F(HideOutTest, ShorterTripsAndLongerFightsHaveAnEndHoweverManyJobsAreDone) {
    const std::pair<OPTION, int> ends[] = {{OPTION::EXPLORE_TIME_DOWN, 50},
                                           {OPTION::GOLEM_DUNGEON_TIME_UP, 30}};
    HireTwo();
    for (const auto& [effect, end] : ends) {
        ChangeAccount([id = int(effect), end = end](Server::Account& account) {
            account["p_build_effect_value"].push_back(
                {{"effect_id", id}, {"effect_value", end - 1}, {"build_count", 9}});
            for (Server::Json& job : account["p_build_effect"]) job["effect_id"] = id;
        });
        Restart();
        Enter();
        Tap(Slot(0));
        for (const int builder : {mason, carpenter}) {
            const int shown = FindJob(builder, Model::JobPrepared)->effect_id;
            TapAt(builder, "ButtonBuildStart");
            Tap("BuildStartPopup/ButtonStart");
            EXPECT_EQ(FindJob(builder, Model::JobRunning)->effect_id, shown);
        }
        EXPECT_NE(FindJob(carpenter, Model::JobRunning)->effect_id, int(effect)) << "nothing is left of it";
        for (const int builder : {mason, carpenter}) {
            TapAt(builder, "Running/ButtonComplete");
            Tap(atOnce + "ButtonComplete");
            TapAt(builder, "ButtonConfirm");
        }
        EXPECT_EQ(Stat(effect), end * 1'000'000);
    }
}

TEST_F(HideOutTest, AnEffectThatHadOutgrownItsEndComesBackToIt) {
    ChangeAccount([](Server::Account& account) {
        account["p_build_effect_value"].push_back(
            {{"effect_id", OPTION::EXPLORE_TIME_DOWN}, {"effect_value", 116}, {"build_count", 9}});
    });
    Restart();
    EXPECT_EQ(Stat(OPTION::EXPLORE_TIME_DOWN), 50'000'000);
}

TEST_F(HideOutTest, TwoBuildersAtOneBuildingRaiseItByTwoStepsWhicheverIsDoneFirst) {
    constexpr int watchtower = 531001;
    HireTwo();
    for (const int builder : {mason, carpenter}) FindJob(builder, Model::JobPrepared)->build_id = watchtower;
    ChangeAccount([=](Server::Account& account) {
        for (Server::Json& job : account["p_build_effect"]) job["build_id"] = watchtower;
    });

    SetFault(api + "StartBuildEX", late);
    Build();
    PressBack();
    EXPECT_FALSE(CanTap(*Row("BuilderPopup/ScrollView/Table", 1).Find("ButtonBuildStart")))
        << "the next step costs more";
    SetFault(api + "StartBuildEX", works);
    EXPECT_EQ(FindJob(carpenter, Model::JobPrepared)->step_id, 2);
    Screenshot("TwoAtOneBuilding");
    TapAt(carpenter, "ButtonBuildStart");
    Tap("BuildStartPopup/ButtonStart");
    for (const int builder : {carpenter, mason}) {
        TapAt(builder, "Running/ButtonComplete");
        Tap(atOnce + "ButtonComplete");
        TapAt(builder, "ButtonConfirm");
    }
    PressBack();
    Tap("HideOut/ButtonHelp");
    EXPECT_EQ(Row(info + "BuilderStep", 0).Get<Label>()->Text(), "Watchtower Lv.3");
}

TEST_F(HideOutTest, OnlyAWatchedAdvertShortensAJob) {
    Hire();
    OfferAdverts();
    Build();
    const DateTime end = FindJob(mason, Model::JobRunning)->complete_time;
    for (const char* answer : {R"({"advert": "closed"})", R"({"advert": "none"})"}) {
        SetPhoneAnswers(answer);
        WatchAdvert();
    }
    EXPECT_EQ(RequestCount(api + "ViewBuildAdsEX"), 0);
    SetPhoneAnswers("{}");
    for (const auto& outcome : {lost, Refused(), works}) {
        SetFault(api + "ViewBuildAdsEX", outcome);
        WatchAdvert();
    }
    EXPECT_EQ(FindJob(mason, Model::JobRunning)->complete_time, end.AddMinutes(-30));
    EXPECT_THAT(Text("Info/Time/Label"), testing::StartsWith("00:5"));
    EXPECT_THAT(TextIn(Slot(0), "Label"), testing::StartsWith("00:5"));
    Screenshot("BuilderRunning");
}

TEST_F(HideOutTest, FailedRequestsChangeNothingAndLeaveTheirButtonsAlive) {
    const auto thirdTime = [&](const std::string& call, Object& button) {
        const BigInteger dia = Balance(Item::Dia), elixir = Balance(Item::HighElixir);
        const int asked = RequestCount(api + call);
        for (const auto& failure : {lost, Refused()}) {
            SetFault(api + call, failure);
            Tap(button);
        }
        EXPECT_TRUE(Balance(Item::Dia) == dia && Balance(Item::HighElixir) == elixir) << call;
        SetFault(api + call, works);
        Tap(button);
        EXPECT_EQ(RequestCount(api + call), asked + tries + 2) << call;
    };
    Tap(Slot(0));
    Tap(In("ButtonBuy"));
    thirdTime("BuyBuilderEX", At("BuilderBuyPopup/ButtonBuy"));
    Tap(In("ButtonEnhance"));
    thirdTime("EnhanceBuilderEX", At(raise));
    PressBack();
    Tap(In("Info/Material/Change"));
    thirdTime("ChangeBuildMaterialEX", At(material + "ButtonComplete"));
    PressBack();
    Tap(In("Info/Effect/Change"));
    Tap(effect + "ButtonComplete");
    thirdTime("ChangeBuildGetEffectEX", At(effect + "ButtonComplete3"));
    PressBack();
    Tap(In("ButtonBuildStart"));
    thirdTime("StartBuildEX", At("BuildStartPopup/ButtonStart"));
    Tap(In("Running/ButtonComplete"));
    thirdTime("NowCompleteBuildEX", At(atOnce + "ButtonComplete"));
    Tap(In("ButtonConfirm"));
    Build();
    Skip(TimeSpan::FromHours(3));
    thirdTime("CompleteBuildEX", In("ButtonConfirm"));
    EXPECT_EQ(CurrentHideOutStep().built, 2);
    PressBack();

    SetFault(api + "GetBuildStepEX", lost);
    Tap("HideOut/ButtonHelp");
    EXPECT_EQ(TakeMessage(), Message::GetMessage("COMMON_REQUEST_FAILED"));
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(HideOutTest, ARefusedQuestionLeavesItsButtonAliveAndALateAnswerOpensNothing) {
    Hire();
    Tap(In("Info/Effect/Change"));
    Tap(effect + "ButtonComplete");
    ShowMessage("NO_BUFF");
    At(effect + "ButtonComplete2").Get<TouchArea>()->Click();
    TakeMessage();
    EXPECT_TRUE(CanTap(effect + "ButtonComplete2"));
    PressBack();

    TapAt(carpenter, "ButtonBuy");
    SetFault(api + "BuyBuilderEX", late);
    Tap("BuilderBuyPopup/ButtonBuy");
    EXPECT_FALSE(CanTap("BuilderBuyPopup/ButtonBuy"));
    PressBack();
    PressBack();
    Tap("OrvanInfo/Button/Level");
    SetFault(api + "BuyBuilderEX", works);
    EXPECT_FALSE(IsShown("OrvanInfo/HideOut"));
    Enter();
    EXPECT_TRUE(IsAllClosed());
    EXPECT_EQ(Slot(1).Get<Sprite>()->SpriteName(), "myroom_slot2");
}

TEST_F(HideOutTest, ALateAnswerLeavesTheQuestionAboutAnotherBuilderOpen) {
    const std::string hire = "BuilderBuyPopup/ButtonBuy";
    const auto answerLate = [&](const char* question, const std::string& yes, const std::string& call) {
        TapAt(mason, question);
        SetFault(api + call, late);
        Tap(yes);
        PressBack();
        TapAt(carpenter, question);
        SetFault(api + call, works);
    };
    Tap(Slot(0));
    answerLate("ButtonBuy", hire, "BuyBuilderEX");
    EXPECT_TRUE(IsShown(hire));
    Tap(hire);
    EXPECT_FALSE(IsShown(hire));
    EXPECT_EQ(RequestCount(api + "BuyBuilderEX"), 2);

    answerLate("ButtonEnhance", raise, "EnhanceBuilderEX");
    EXPECT_EQ(OwnedBuilder(mason)->enhance_lv, 2);
    EXPECT_TRUE(At("BuilderEnhancePopup").GetInChildren<Particles>().empty())
        << "no sparks for the other one";
    PressBack();
    PressBack();

    SetFault(api + "GetBuildStepEX", late);
    Tap("HideOut/ButtonHelp");
    Tap(Slot(2));
    SetFault(api + "GetBuildStepEX", works);
    EXPECT_TRUE(IsShown("BuilderPopup"));
    EXPECT_FALSE(IsShown("HideOutInfoPopup")) << "the player has gone on to the builders";
}

TEST_F(HideOutTest, EachReductionCountsItsOwnStatAndNothingFallsBelowZero) {
    Model::r_build build{};
    build.cost_count = 300;
    build.build_time = 60;
    Model::r_builder_effect level{};
    level.effect_1_value = 10;
    level.effect_2_value = 12.5;
    level.enhance_cost_count = 1000;
    EXPECT_EQ(BuildMaterial(build, level).count, 270);
    EXPECT_EQ(BuildSeconds(build, level), 3150);
    SetStat(OPTION::BUILDER_COST_REDUCE, 33);
    EXPECT_EQ(BuilderLevelPrice(level).count, 751);
    SetStat(OPTION::SHELTER_BUILDING_TIME_DOWN, 95);
    EXPECT_EQ(BuildSeconds(build, level), 0);

    Hire();
    SetStat(OPTION::SHELTER_BUILDING_MATERIAL_COST_DOWN, 99);
    PressBack();
    Tap(Slot(0));
    EXPECT_EQ(Text("Reduce/Label1"), "Building discount 101%");
    EXPECT_EQ(Text("Reduce/Label2"), "Building time cut 2.5%");
    EXPECT_EQ(Text("Info/Material/Label"), "x0");

    OwnedBuilder(mason)->enhance_lv = 20;
    Tap(In("ButtonEnhance"));
    EXPECT_EQ(TextOf("BuilderEnhancePopup/Next/Label2"), "Building time cut MAX");
    EXPECT_FALSE(IsShown(raise));
}

TEST_F(HideOutTest, TheRoomOpensAtItsLevelGrowsWithItsBuildingsAndTheSlotsSlideAway) {
    const auto total =
        Data().p_build_effect_value_list.emplace_back(std::make_shared<Model::p_build_effect_value>());
    for (const auto& [built, room] : {std::pair{2, "myroom1"}, {3, "myroom2"}, {90, "myroom8"}}) {
        total->build_count = built;
        Tap("BottomUI/Button/ButtonQuest");
        Tap("BottomUI/Button/ButtonOrvan");
        EXPECT_EQ(SpriteOf("HideOut/HideOut"), room);
    }
    for (int tap = 0; tap < 2; ++tap) At("HideOut/Tab/Sprite").Get<TouchArea>()->Click();
    Play(0.5);
    EXPECT_EQ(At("HideOut/Tab/Table").Position().x, 495);
    Screenshot("HideOutSlid");
    Tap("HideOut/Tab/Sprite");
    Play(0.5);
    EXPECT_TRUE(CanTap(Slot(0)));

    Data().p_account->player_level = 149;
    Tap("OrvanInfo/Button/Level");
    Enter();
    EXPECT_EQ(TextOf("HideOut/Lock/Label"), "From player level 150");
    EXPECT_FALSE(IsShown("HideOut/Tab"));
    Screenshot("HideOutLocked");
}

TEST_F(HideOutTest, ABuilderIsOfferedFromItsLevelOn) {
    Data().p_account->player_level = 170;
    Hire();
    EXPECT_TRUE(Row("BuilderPopup/ScrollView/Table", 1).Find("ButtonBuy")->Showing());
    EXPECT_FALSE(Row("BuilderPopup/ScrollView/Table", 2).Find("ButtonBuy")->Showing());
}
