#include "ShellTest.h"

#include "core/state/DataManager.h"
#include "net/Define.h"
#include "phone/Notifications.h"
#include "shell/MainSceneState.h"
#include "shell/services/AdjustManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/PushManager.h"

using State::ADJUST_STATE;
using State::ADS_TYPE;
using testing::HasSubstr;

/// A player on a live server: only there events are reported.
struct ServicesTest : ShellTest {
    DataManager& data = Data();

    ServicesTest() {
        Define::Ins().server_type = State::SERVER_TYPE::LIVE;
        data.serverTime = std::make_shared<Model::p_reset>(DateTime(2100, 5, 1, 12)); // no reminder is due
        data.p_buff = std::make_shared<Model::p_buff>();
        data.p_special_gift = std::make_shared<Model::p_special_gift>();
        data.p_info = std::make_shared<Model::p_info>();
    }
    ~ServicesTest() override { Define::Ins().server_type = State::SERVER_TYPE::DEV; }

    /// The number of events that an action reports.
    int Reported(const std::function<void()>& action) {
        testing::internal::CaptureStderr();
        action();
        const std::string log = testing::internal::GetCapturedStderr();
        int count = 0;
        for (size_t at = 0; (at = log.find("attribution: event", at)) != log.npos; ++at) ++count;
        return count;
    }
};

// ---- adverts

struct AdsTest : ServicesTest {
    AdsManager* ads;
    std::vector<bool> results;

    AdsTest() {
        auto object = Object::NewDetached("AdsManager");
        object->AddChild(SceneFile::Read("start/Loading"));
        object->Add<AdsManager>();
        World::Scene().AddChild(std::move(object));
        ads = &AdsManager::Ins();
        Frames(60); // an advert is loaded by then
    }
    int Watch(const std::string& answer) {
        Answer(R"({"advert": ")" + answer + "\"}");
        results.clear();
        return Reported([this] {
            ads->Ads_Play(ADS_TYPE::SHOP_DIA, {ads, [this](bool earned) { results.push_back(earned); }});
            Frames(6 * 60);
        });
    }
};

TEST_F(AdsTest, EachOutcomeOfAnAdvertReachesWhoeverAskedForIt) {
    EXPECT_EQ(Watch("none"), 2) << "when it shows, and when it is earned: one was loaded before";
    EXPECT_EQ(results, std::vector{true});
    EXPECT_EQ(ads->adsShow, 1);

    EXPECT_EQ(Watch("closed"), 1); // when it shows; it had to be loaded first
    EXPECT_TRUE(results.empty());

    EXPECT_EQ(Watch("none"), 0);
    EXPECT_EQ(results, std::vector{false});
    EXPECT_TRUE(Open().empty());

    data.p_buff->summon_dia_ad_buff = DateTime(2100, 5, 2); // a pass for a day
    EXPECT_EQ(Watch("none"), 1);
    EXPECT_EQ(results, std::vector{true});
}

TEST_F(AdsTest, WhileAnAdvertIsAwaitedNothingElseCanBeTapped) {
    Watch("earned");
    Answer(R"({"advert": "none"})");
    const WeakRef<Object> block = World::Find("ClickPrevention");
    ads->Ads_Gacha(ADJUST_STATE::CLICK_SUMMON_ANIMA_ATTACK_AD,
                   {ads, [this](bool earned) { results.push_back(earned); }});
    Frames(60);
    EXPECT_TRUE(block->Active());
    EXPECT_TRUE(World::Find("PF_CommonMsg"));
    Frames(4 * 60);
    EXPECT_FALSE(block->Active());
    EXPECT_FALSE(World::Find("PF_CommonMsg"));
}

TEST_F(AdsTest, ARequestThatTakesTheAdvertOfAnotherLeavesNothingBlocked) {
    Watch("earned");                               // uses up the advert that was loaded
    for (int frames = 16; frames < 21; ++frames) { // about when the next advert is loaded
        ads->Ads_Play(ADS_TYPE::SHOP_DIA, {});
        Frames(frames);
        ads->Ads_Play(ADS_TYPE::SHOP_DIA, {});
        Frames(5 * 60);
        EXPECT_FALSE(World::Find("ClickPrevention")->Active()) << frames;
        EXPECT_FALSE(World::Find("PF_CommonMsg")) << frames;
    }
}

TEST_F(AdsTest, TheSpinnerTurnsDuringLongWaitsForAServer) {
    const auto turnsAfter = [this](int frames) {
        Frames(frames);
        return ads->Find("Loading")->Get<Panel>()->Alpha() > 0;
    };
    auto wait = std::make_unique<ClickBlock>();
    EXPECT_FALSE(turnsAfter(55));
    EXPECT_TRUE(turnsAfter(10));
    const WeakRef<Object> message = ShowMessage("CONECT_ERROR");
    EXPECT_FALSE(turnsAfter(20)) << "the message says why it takes long";
    PopupManager::Ins().Close(message);
    EXPECT_FALSE(turnsAfter(55)) << "the wait begins anew";
    EXPECT_TRUE(turnsAfter(10));
    wait.reset();
    EXPECT_FALSE(turnsAfter(20));
    wait = std::make_unique<ClickBlock>(ClickBlock::Playing);
    EXPECT_FALSE(turnsAfter(90));

    ads->LoadEffect();
    wait = std::make_unique<ClickBlock>();
    EXPECT_TRUE(turnsAfter(90));
    wait.reset();
    EXPECT_TRUE(turnsAfter(20)) << "the start sequence's turns on";
    ads->EndLoadingEffect();
    EXPECT_FALSE(turnsAfter(20));
}

// ---- reports

TEST_F(ServicesTest, OnlyWhatHasATokenIsReported) {
    const std::tuple<ADJUST_STATE, int, int> events[] = {
        {ADJUST_STATE::CLICK_ADS_SHOP_DIA, 0, 1},   {ADJUST_STATE::CLICK_ADS_EPI, 0, 0},
        {ADJUST_STATE::BUY_SHOP_ITEM, 7823009, 1},  {ADJUST_STATE::BUY_SHOP_ITEM, 7823010, 0},
        {ADJUST_STATE::REWARD_SUMMON_DIA, 9002, 1}, {ADJUST_STATE::REWARD_SUMMON_DIA, 9004, 0},
        {ADJUST_STATE::REWARD_SUMMON_ETC, 9004, 1}};
    AdjustManager& adjust = AdjustManager::Ins();
    for (const auto& [state, id, count] : events)
        EXPECT_EQ(Reported([&] { adjust.AdjustEventSend(state, id); }), count) << state << " " << id;

    const std::tuple<int, int, int> stages[] = {{31010101, 7, 0},  {31010101, 10, 1}, {31010102, 15, 0},
                                                {31010102, 90, 1}, {31010205, 1, 1},  {31010205, 2, 0}};
    for (const auto& [chapter, stage, count] : stages) {
        data.p_info->last_chapter_id = chapter;
        data.p_info->stage = stage;
        EXPECT_EQ(Reported([&] { adjust.AdjustStageProgress(); }), count) << chapter << " " << stage;
    }
    Define::Ins().server_type = State::SERVER_TYPE::BALANCE;
    EXPECT_EQ(Reported([&] { adjust.AdjustEventSend(ADJUST_STATE::CLICK_ADS_SHOP_DIA); }), 0);
}

// ---- push messages and reminders

TEST_F(ServicesTest, APushMessageIsShownInThePlayersLanguage) {
    PushManager::Ins().init();
    PushManager::Ins().init(); // the main scene does this again: still one popup opens
    Preferences::SetText("GameLang", "en");
    struct Case {
        const char* data;
        const char* text;  // none: nothing is shown
        const char* scene; // the one in which the message arrives
    };
    const Case cases[] = {
        {R"({"OrvanRise_Notice_TW": "tw", "OrvanRise_Notice_JP": "jp"})", "jp", "MainScene"},
        {R"({"OrvanRise_Clear": "", "OrvanRise_Notice_JP": "jp"})", nullptr, "MainScene"},
        {R"({"OrvanRise_Notice_CN": "cn"})", nullptr, "MainScene"},
        {R"({"OrvanRise_Notice_JP": "not here"})", nullptr, "StartScene"},
    };
    for (const Case& each : cases) {
        Scenes::Load(each.scene);
        Answer(std::string(R"({"push": {"data": )") + each.data + "}}");
        Frames(90);
        const WeakRef<Object> popup = World::Find("PF_CommonMsg");
        EXPECT_EQ(bool(popup), each.text != nullptr) << each.data;
        if (popup) {
            EXPECT_EQ(popup->Find("Panel/Label")->Get<Label>()->Text(), each.text);
            PopupManager::Ins().Close(popup);
        }
    }
}

TEST_F(ServicesTest, ANoticeComesOnceThoughItsFileIsHalfWrittenAndAfterOneThatIsFaulty) {
    PushManager::Ins().init();
    const auto comes = [this](const std::string& json) {
        Answer(json);
        Frames(90);
        const WeakRef<Object> popup = World::Find("PF_CommonMsg");
        const bool isOpen = bool(popup);
        PopupManager::Ins().Close(popup);
        return isOpen;
    };
    const std::string notice = R"({"push": {"data": {"OrvanRise_Notice_JP": "hello"}}})";
    comes(R"({"push": {"from": 5}})");
    EXPECT_TRUE(comes(notice));
    EXPECT_FALSE(comes(notice.substr(0, 20)));
    EXPECT_FALSE(comes(notice));
}

TEST_F(ServicesTest, RemindersAreLeftForWhatIsStillToCome) {
    PushManager& push = PushManager::Ins();
    push.init();
    const auto left = [&] {
        push.AllCancelNotificationScedule();
        push.TimeRewardPush();
        push.OfflineRewardPush();
        return Notifications::ScheduledCount();
    };
    data.p_special_gift->reward_time = DateTime(2100, 5, 1, 13);
    EXPECT_EQ(left(), 2);
    data.p_special_gift->reward_time = DateTime(2100, 5, 1, 11);
    EXPECT_EQ(left(), 1);
    data.optionOfflineReward = false;
    EXPECT_EQ(left(), 0);
}
