#include "RaidTest.h"
#include "battle/raid/SkillInfoCtr.h"
#include "server/Formulas.h"
#include "shell/SceneManager.h"

static void PostToRaid(EVENT_TYPE type, const Parameters& parameters = {}) {
    ::Post(type, nullptr, parameters);
}

struct RaidJourneyTest : RaidTest {
    static inline const std::string felled = "You struck the final blow!",
                                    failed = "That did not work. Please try again.";
    static inline const BigInteger unbeatable = BigInteger::FromText("2" + std::string(30, '0'));

    explicit RaidJourneyTest(const std::string& start = "member")
        : RaidTest(start) {
        frameRate = 10;
    }

    /// Waits for the lobby after a battle, and expects the stage behind it to be as it was before.
    void AwaitLobby() {
        RaidTest::AwaitLobby();
        const BattleSceneManager& battle = BattleSceneManager::Ins();
        EXPECT_EQ(Battlefield(), battlefield);
        EXPECT_TRUE(battle.unitCtr_Player->battle_buff_list.empty());
        EXPECT_TRUE(battle.object().GetInChildren<SkillInfoCtr>().empty());
        PlayUntil([&] { return resumedStage.has_value(); }, 5);
        EXPECT_EQ(resumedStage, stage);
    }
    void BeginFight() {
        battlefield = Battlefield();
        RaidTest::BeginFight();
        stage = Data().p_stage->cur_stage;
        resumedStage.reset();
        const auto resumed = [this](EVENT_TYPE, Component*, const Parameters&) {
            if (!resumedStage) resumedStage = Data().p_stage->cur_stage;
        };
        EventManager::Ins().AddListener({MONSTER_APPEAR, BOSS_APPEAR}, {&Data(), resumed});
    }
    std::string battlefield;
    int stage = 0;
    std::optional<int> resumedStage; // at the first monster, since the hero may soon clear the stage

    void SetBoss(const BigInteger& hp, const BigInteger& attack) {
        ChangeGuild([&](Server::Account& guild) {
            guild.SingleRow("p_guild_raid_boss")
                .update({{"hp", hp.Text()}, {"maxHp", hp.Text()}, {"attack", attack.Text()}});
        });
    }
    size_t TicketsInMail() {
        size_t count = 0;
        ChangeAccount([&](Server::Account& player) {
            count = Server::RowsWith(player["p_mail"], "reward1_id", Item::RaidTicket).size();
        });
        return count;
    }
    void Expel() {
        ChangeAccount([](Server::Account& player) { Server::Leave(*Server::GuildOf(player), player); });
    }
    void AwaitNewsOfExpulsion() {
        WaitFor("PF_CommonMsg");
        Play(1.2);
        EXPECT_EQ(TakeMessage(), "You no longer belong to Tidewrights.");
        ExpectIdleBattle();
    }
    BigInteger Posted(const char* key) { return Server::Big(LastForm(resultCall), key); }
    /// Takes the reward in the result panel, and closes its popup.
    void TakeReward() {
        Tap(display + "Result/LockSprite");
        ASSERT_TRUE(IsShown("CenterUI/ItemGetPopUp"));
        PressBack();
    }
    /// The positions of the visible partners and of the camera, and the ids of the units in the battle.
    std::string Battlefield() {
        std::ostringstream text;
        for (const char* name : {"Unit/Friend_0", "Unit/Friend_1", "UI Root/Camera"})
            if (IsShown(name))
                text << name << " " << At(name).WorldPosition().x << " " << At(name).WorldPosition().y
                     << "; ";
        for (const auto& unit : BattleSceneManager::Ins().joinUnitList) text << unit->unit_id << "; ";
        return text.str();
    }
    /// Expects that every button of the lobby works, and that two presses of the back key lead to the idle
    /// battle.
    void ExpectWayOut() {
        ExpectLobbyAlive();
        EXPECT_FALSE(IsShown("UI/GuildRaid"));
        PressBack();
        EXPECT_TRUE(IsShown("UI/Guild"));
        PressBack();
        ExpectIdleBattle();
    }
};

struct RaidNewcomerTest : RaidJourneyTest {
    RaidNewcomerTest()
        : RaidJourneyTest("grown") {}

    void JoinGuild(const std::string& name) {
        constexpr auto guilds = "GuildListPanel/Scrollview/Grid";
        OpenMode("Guild");
        Tap("JoinSelect/GuildJoinButton");
        int row = 0;
        while (TextIn(Row(guilds, row), "Line/GuildName") != name) ++row;
        Tap(*Row(guilds, row).Find("JoinButton"));
        Tap("GuildInfoPopup/Panel/Main/JoinButton");
        Tap("GuildJoinConfirmPopup/Panel/Main/ConfirmButton");
        TakeMessage();
    }
};

TEST_F(RaidNewcomerTest, WaitsADayFightsTwiceAndIsRankedAsTheResultsSay) {
    JoinGuild("Reedwalkers");
    SetBoss(unbeatable, 1);
    OpenLobby();
    Tap(lobby + "StartBtn");
    EXPECT_EQ(TakeMessage(), "You can't fight on the day you joined the guild.");
    Skip(TimeSpan::FromHours(17));
    CloseReturnPopups();

    const BigInteger coins = Balance(Item::RaidCoin);
    BigInteger total;
    const auto fight = [&] {
        BeginFight();
        const BigInteger stones = Balance(Item::MemoryStone); // the stage's monsters drop them, too
        ExpectNoWayOut();
        AwaitResult();
        EXPECT_EQ(Balance(Item::MemoryStone), stones + 1000);
        EXPECT_GT(Posted("playerDamage"), 0);
        EXPECT_EQ(TextOf(display + "Result/LabelDamage"), Num::MarkNum(Posted("playerDamage")));
        total += Posted("playerDamage");
        const std::string rank = TextOf(display + "Result/LabelRank");
        TakeReward();
        AwaitLobby();
        return rank;
    };
    const std::string firstRank = fight();
    EXPECT_THAT(firstRank, testing::EndsWith("(new)"));
    EXPECT_EQ(TextOf(lobby + "Ticket/Label"), "0");
    Tap(lobby + "StartBtn");
    Tap(lobby + "BuyPopup/Popup/BuyBtn");
    SayYes();
    SetBattleTime(5);
    const int rank = std::stoi(fight());

    for (const bool isRestarted : {false, true}) {
        SCOPED_TRACE(isRestarted);
        if (isRestarted) {
            Restart();
            OpenLobby();
        }
        EXPECT_EQ(Data().p_guild_raid_boss->hp, unbeatable - total - unbeatable / 200 * 2);
        EXPECT_EQ(Balance(Item::RaidCoin), coins + 40);
        Tap(lobby + "RankBtn");
        Tap("RankPopup/Popup/MenuTap/Inner");
        Object& row = Row("RankPopup/Popup/Rank/ScrollView/Grid", rank - 1);
        EXPECT_EQ(TextIn(row, "LabelNickName"), "Mira");
        EXPECT_EQ(TextIn(row, "StageBG/Label"), Num::MarkNum(total));
        Tap("RankPopup/Popup/MenuTap/User");
        EXPECT_EQ(TextOf("RankPopup/Popup/Rank/Own/Row/StageBG/Label"), Num::MarkNum(total));
        EXPECT_GT(std::atoi(TextOf(lobby + "OwnRank/Label").c_str()), 0);
        PressBack();
        ExpectWayOut();
    }
}

TEST_F(RaidJourneyTest, TheSampleMembersDamageIsWhatTheBossesLostAndAMemberCanRivalIt) {
    OpenLobby();
    const Model::p_guild_raid_boss boss = *Data().p_guild_raid_boss;
    BigInteger dealt, lostByBosses = boss.maxHp - boss.hp;
    for (const auto& member : Data().p_guild_raid_attack_all_list)
        dealt += BigInteger::FromText(member->damage);
    ChangeGuild([&](Server::Account& guild) {
        for (const auto& row :
             Server::RowsWith(guild.content["r_guild_raid_boss"], "raid_boss_id", boss.raid_boss_id))
            if (Server::Int(row, "number") < boss.number)
                lostByBosses += Server::Scaled(Server::Float(row, "hp"), Server::Int(row, "hp_mark"));
    });
    EXPECT_EQ(dealt, lostByBosses);

    BeginFight();
    AwaitResult();
    EXPECT_GT(Posted("playerDamage"), boss.maxHp / 20);
    EXPECT_LE(std::stoi(TextOf(display + "Result/LabelRank")), 2) << "of six";
}

TEST_F(RaidJourneyTest, OnlyTheAnimaRiseShowsAmongTheBuffsAndItComesAtOnce) {
    static constexpr int animaRise = 261001;
    const std::string buffs = "TopLeftUI/Buff/";
    ChangeAccount([](Server::Account& player) {
        player.FindOrAddRow("p_orvan_skill", {{"skill_id", animaRise}, {"skill_level", 1}});
    });
    Restart();
    OpenLobby();
    SetBattleTime(5);
    const EventCount rises{ANIMARISE_USE};
    BeginFight();
    Play(3);
    Screenshot("AnimaRise");
    EXPECT_EQ(rises(), 1);
    EXPECT_TRUE(IsShown(buffs + "AddAttack/Label"));
    for (const char* bought : {"AttackUp", "MoveSpeedUp", "GetGoldUp"}) EXPECT_FALSE(IsShown(buffs + bought));
    AwaitResult();
    TakeReward();
    AwaitLobby();
    EXPECT_FALSE(IsShown(buffs + "AddAttack"));
    const double end = Clock::RealTime();
    ExpectWayOut();
    PlayUntil([&] { return rises() > 1; }, 70); // the hero uses it in the stage again
    EXPECT_GT(Clock::RealTime() - end, 50) << "the raid's end broke it off, and it had to cool down";
}

TEST_F(RaidJourneyTest, WhoeverLearnsTheAnimaRiseAfterARaidHasItAtOnce) {
    OpenLobby();
    SetBattleTime(5);
    BeginFight();
    AwaitResult();
    TakeReward();
    AwaitLobby();
    ExpectWayOut();
    SetBalance(Item::Elixir, 1'000'000);
    const EventCount rises{ANIMARISE_USE};
    Tap("BottomUI/Button/ButtonOrvan");
    Tap("OrvanInfo/Button/Skill");
    Tap(*Row("OrvanInfo/Skill/Bottom/ScrollView/Grid", 0).Find("UpButton"));
    PlayUntil([&] { return rises() == 1; }, 10);
}

TEST_F(RaidJourneyTest, ARaidComesToItsEndWithoutArt) {
    SetFault("api/Start/GetClientVersionEX", {.lists = {{"bl_assetbundle", Server::Json::array()}}});
    Restart();
    OpenLobby();
    SetBattleTime(5);
    BeginFight();
    AwaitResult();
}

TEST_F(RaidJourneyTest, AStageThatBeginsAnewWhileTheCurtainOpensLeavesTheRaidsEndWhole) {
    SetBattleTime(5);
    OpenLobby();
    const Rect curtain = At("StagetInfoCtr/CurtainSprite").Get<Sprite>()->Bounds();
    BeginFight();
    AwaitResult();
    const EventCount mapChanges{GUILDRAID_BATTLE_END_MAP_CHANGE};
    frameRate = 100;
    TakeReward();
    PlayUntil([&] { return mapChanges() > 0; }, 2);
    PostToRaid(BOSS_KILL_CHANGE);
    frameRate = 10;
    AwaitLobby(); // with the stage's partners in the battle
    Play(2);
    EXPECT_EQ(At("StagetInfoCtr/CurtainSprite").Get<Sprite>()->Bounds(), curtain);
    ExpectWayOut();
}

TEST_F(RaidJourneyTest, TheDisplayCountsTheHitsAndReportsOnce) {
    const auto hit = [](int damage) {
        PostToRaid(GUILDRAIDBOSS_HP_UPDATE, {unbeatable, unbeatable, damage});
    };
    SetBoss(unbeatable, 1);
    OpenLobby();
    BeginFight();
    const std::pair<int, float> fills[] = {{995, 0.995f}, {1200, 1}, {-5, 0}};
    for (const auto& [hp, fill] : fills) {
        PostToRaid(GUILDRAID_ORVAN_HP_UPDATE, {hp, 1000});
        EXPECT_EQ(TextOf(display + "LabelHp"), std::to_string(std::max(hp, 0)));
        EXPECT_FLOAT_EQ(At(display + "ProgressBar/ForeSprite").Get<Sprite>()->Fill(), fill);
    }
    for (const int damage : {100, 250, 650, 7000}) hit(damage);
    PostToRaid(GUILDRAID_BOSS_LASTATTACK_CUTIN);
    hit(500);
    PostToRaid(GUILDRAID_BATTLE_END);
    hit(9);
    PostToRaid(GUILDRAID_BATTLE_END);
    AwaitResult();
    EXPECT_EQ(TextOf(display + "Damage/Label"), "Damage 8500");
    EXPECT_EQ(TextOf(display + "Result/LabelDamage"), "8000");
    EXPECT_EQ(Posted("damage"), 8500);
    EXPECT_EQ(RequestCount(resultCall), 1);
}

TEST_F(RaidJourneyTest, AStrongHeroFellsTheBossAndFindsTheNextRound) {
    OpenLobby();
    const EventCount ends{GUILDRAID_END};
    for (const bool byBackKey : {true, false}) {
        SCOPED_TRACE(byBackKey);
        const int round = Data().p_guild_raid_boss->number, endsBefore = ends();
        SetBalance(Item::RaidTicket, 1);
        SetBoss(10, 1);
        BeginFight();
        AwaitResult();
        EXPECT_EQ(Posted("damage"), 10) << "no more than it had left";
        EXPECT_EQ(TextOf(display + "Result/LabelDamage"), "10");
        PressBack();
        PressBack();
        EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), felled);
        EXPECT_FALSE(IsShown("PF_CommonMsg/Panel/CloseButton"));
        byBackKey ? PressBack() : Tap("PF_CommonMsg/BG");
        EXPECT_FALSE(IsShown("PF_CommonMsg"));
        AwaitLobby();
        EXPECT_EQ(ends(), endsBefore + 1);
        EXPECT_EQ(TextOf(lobby + "BossInfo/Round"), "Round " + std::to_string(round + 1));
    }
    ExpectWayOut();
}

TEST_F(RaidJourneyTest, AWeakHeroFallsAndStrikesOnceEvenAcrossTheDaysEnd) {
    Skip(TimeSpan::FromHours(17) - TimeSpan::FromMinutes(5));
    SetBoss(unbeatable, unbeatable);
    ChangeGuild([](Server::Account& guild) {
        Server::MemberOf(guild, Data().p_account->player_uid)
            .update({{"attendance_normal", 1}, {"attendance_special", 1}, {"attendance_ad", 1}});
    });
    const std::string checkIn = "MainPanel/Lobby/Info/Bottom/Buttons/AttendanceButton";
    OpenLobby();
    const std::string grey = SpriteOf(checkIn);
    const EventCount cutIns{GUILDRAID_BOSS_LASTATTACK_CUTIN};
    BeginFight();
    Skip(TimeSpan::FromMinutes(6));
    AwaitResult();
    EXPECT_EQ(TextOf(display + "LabelHp"), "0");
    EXPECT_EQ(cutIns(), 1);
    EXPECT_EQ(Posted("damage") - Posted("playerDamage"), unbeatable / 200);
    TakeReward();
    AwaitLobby();
    EXPECT_EQ(TextOf(lobby + "Ticket/Label"), "1") << "the new day's";
    EXPECT_NE(SpriteOf(checkIn), grey);
    ExpectWayOut();
    Data().p_account->player_level = 1;
    Play(1.1);
    EXPECT_TRUE(IsShown("List/Guild/Lock"));
}

TEST_F(RaidJourneyTest, AResultThatIsLostOrRefusedShowsNothingAsWon) {
    const BigInteger coins = Balance(Item::RaidCoin);
    for (const Server::Fault& fault :
         {lost,
          Server::Fault{.lists = {{"rt_type", {0}}, {"p_item", Server::Json::array()}}, .isDryRun = true}}) {
        SetBalance(Item::RaidTicket, 1);
        SetBoss(10, 1);
        OpenLobby();
        SetFault(resultCall, fault);
        BeginFight();
        AwaitLobby();
        EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), failed);
        PressBack();
        EXPECT_FALSE(IsShown("PF_CommonMsg"));
        EXPECT_EQ(Balance(Item::RaidCoin), coins);
        ExpectWayOut();
    }
}

TEST_F(RaidJourneyTest, WhoeverIsExpelledMeanwhileComesBackToTheIdleBattleWithTheTicket) {
    SetBoss(10, 1);
    OpenLobby();
    BeginFight();
    Expel();
    AwaitNewsOfExpulsion();
    EXPECT_EQ(TicketsInMail(), 1u);
}

TEST_F(RaidJourneyTest, ABattleThatCountsStaysPaidThoughItsFighterIsExpelledBeforeTheAnswer) {
    SetBoss(unbeatable, 1);
    SetBattleTime(5);
    OpenLobby();
    BeginFight();
    SetFault(resultCall, late);
    PlayUntil([&] { return server.host->HeldAnswerCount() > 0; }, 60);
    Expel();
    SetFault(resultCall, works);
    AwaitResult();
    TakeReward();
    AwaitNewsOfExpulsion();
    EXPECT_EQ(TicketsInMail(), 0u);
}

TEST_F(RaidJourneyTest, ABossThatAnotherMemberFellsMeanwhileIsNotThePlayers) {
    const BigInteger coins = Balance(Item::RaidCoin);
    OpenLobby();
    for (const bool byBackKey : {true, false}) {
        const int round = Data().p_guild_raid_boss->number;
        SetBalance(Item::RaidTicket, 1);
        SetBoss(10, 1);
        BeginFight();
        AnotherMemberKillsTheBoss();
        WaitFor(display + "Result2");
        byBackKey ? PressBack() : Tap(display + "Result2/ButtonConfirm");
        AwaitLobby();
        EXPECT_EQ(TakeMessage(), "");
        EXPECT_EQ(TextOf(lobby + "BossInfo/Round"), "Round " + std::to_string(round + 1));
        EXPECT_TRUE(Data().p_guild_raid_attack_list.empty()) << "the day's battles";
    }
    EXPECT_EQ(TicketsInMail(), 2u);
    EXPECT_EQ(Balance(Item::RaidCoin), coins);
    ExpectWayOut();
}

TEST_F(RaidJourneyTest, TheTicketOfABattleThatDoesntCountComesBackHoweverLateItsResultIs) {
    const std::string networkCheck = "api/Common/verifyNetworkStateEX";
    OpenLobby();
    BeginFight();
    SetFault(networkCheck, lost);
    PostToRaid(GUILDRAID_BATTLE_END);
    Play(10);
    Skip(TimeSpan::FromHours(1));
    AnotherMemberKillsTheBoss();
    SetFault(networkCheck, works);
    WaitFor(display + "Result2");
    EXPECT_EQ(TicketsInMail(), 1u);
}

TEST_F(RaidJourneyTest, ABattleThatWasLeftStaysPaid) {
    for (const TimeSpan away : {TimeSpan::FromMinutes(3), TimeSpan::FromDays(7)}) {
        OpenLobby();
        SetBalance(Item::RaidTicket, 1);
        BeginFight();
        Restart(away);
        AnotherMemberKillsTheBoss();
    }
    EXPECT_EQ(TicketsInMail(), 0u);
}

TEST_F(RaidJourneyTest, WhoeverFellsABossThatOthersHaveWeakenedMeanwhileIsToldSo) {
    SetBoss(unbeatable, 1);
    SetBattleTime(5);
    OpenLobby();
    BeginFight();
    SetBoss(10, 1);
    AwaitResult();
    TakeReward();
    EXPECT_EQ(TakeMessage(), felled);
    AwaitLobby();
}

static int ObjectsBelow(const Object& parent) {
    int count = 1;
    for (int i = 0; i < parent.ChildCount(); ++i) count += ObjectsBelow(*parent.Child(i));
    return count;
}

TEST_F(RaidJourneyTest, TenRaidsInFourWeeksMeetEachBossAndLeaveNoMoreBehindThanOne) {
    frameRate = 5;
    SetBattleTime(1);
    std::set<int> bosses;
    std::vector<int> objects;
    for (const int days : {0, 0, 1, 6, 0, 1, 6, 0, 1, 6}) {
        if (days > 0) Skip(TimeSpan::FromDays(days));
        Sync();
        SetBalance(Item::RaidTicket, 1);
        OpenLobby();
        if (days == 6)
            EXPECT_THAT(TextOf(lobby + "OwnRank/Label"), testing::StartsWith("-")) << "a new season";
        SetBoss(unbeatable, 1);
        BeginFight();
        bosses.insert(Data().p_guild_raid_boss->raid_boss_id);
        AwaitResult();
        TakeReward();
        AwaitLobby();
        PressBack();
        objects.push_back(ObjectsBelow(At("UI Root")));
    }
    EXPECT_THAT(bosses, testing::ElementsAre(181211, 181221, 181231, 181241));
    EXPECT_THAT(objects, testing::Each(testing::Le(objects.front())));
    PressBack();
    ExpectIdleBattle();
}
