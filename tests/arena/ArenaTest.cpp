#include "EventCount.h"
#include "FightTest.h"
#include "battle/modes/ArenaFight.h"
#include "core/Lookup.h"
#include "core/state/Hooks.h"
#include "modes/arena/ArenaPlayer.h"
#include "server/Seasons.h"
#include "shell/widgets/Countdown.h"

using State::OPTION;
using testing::ElementsAre;

static const std::string dataCall = "api/Arena/GetArenaDataEX", recordCall = "api/Arena/GetArenaRecordDataEX",
                         joinCall = "api/Arena/ArenaJoinEX", resultCall = "api/Arena/ArenaResultEX";
static const std::string failure = "That did not work. Please try again.";
constexpr int bram = 900006, linnet = 900007; // sixth and seventh of 24; Linnet has the anima rise

struct ArenaTest : FightTest {
    static ArenaUnitCtr& Own() {
        return *BattleSceneManager::Ins().object().Get<ArenaFight>()->unitCtr_ArenaAttacker;
    }
    static ArenaUnitCtr& Other() {
        return *BattleSceneManager::Ins().object().Get<ArenaFight>()->unitCtr_ArenaDeffender;
    }
    void ChangePlayer(int uid, const std::function<void(Server::Account&)>& change) {
        server.host->Change(uid, change);
    }
    std::string RecordAt(int index) {
        Object& row = Row("ArenaRecord/ScrollView/Table", index);
        const auto sprite = [&](const char* path) { return row.Find(path)->Get<Sprite>()->SpriteName(); };
        return TextIn(row, "LabelName") + " " + sprite("Rank/Sprite") + " " + sprite("SpriteBattleResult") +
               " " + TextIn(row, "LabelChangeRank");
    }
};

TEST_F(ArenaTest, ADuelIsWonByAFallAndOneLostOnTimeAndBothAreOnRecord) {
    ChangePlayer(bram, [](Server::Account& player) {
        player.SingleRow("p_orvan").update({{"orvan_level", 1200}, {"hp", 100'000}});
    });
    const BigInteger coins = Balance(Item::ArenaCoin);
    OpenMode("Arena");
    Screenshot("Arena");
    EXPECT_EQ(RowCount("ArenaList/ScrollView/Table"), 24);
    EXPECT_EQ(TextOf("ArenaBattle/UserInfo/Rank/Label"), "25");
    Tap(*Opponent("Linnet").Find("ButtonBattle"));
    Screenshot("ArenaOpponent");
    Tap("Popup/ArenaBattle/ButtonBattle");
    ExpectNoWayOut();
    Screenshot("DuelCountIn");
    EXPECT_FALSE(IsShown("ResourceInfo/Gold"));
    EXPECT_FALSE(IsAllClosed()) << "the arena is only hidden";
    PlayUntil([&] { return Other().battle_unit->hp * 2 < Other().battle_unit->maxhp; }, 40);
    Play(0.2);
    Screenshot("Duel");
    WaitFor("ArenaWinResult");
    Screenshot("DuelWon");
    EXPECT_LE(Other().battle_unit->hp, 0);
    EXPECT_EQ(TextOf("ArenaWinResult/BattleInfo/Info/BeforeRankLabel"), "25");
    EXPECT_EQ(TextOf("ArenaWinResult/BattleInfo/Info/AfterRankLabel"), "[ffffff]7([8cfe39]+18[ffffff])");
    EXPECT_EQ(RewardsIn("ArenaWinResult/Reward").at(0),
              "710111 " + (Balance(Item::ArenaCoin) - coins).Text());
    Tap("ArenaWinResult/ButtonConfirm");

    Challenge("Bram");
    EXPECT_EQ(Other().skelAni->Alpha(), 1);
    WaitFor("ArenaLoseResult");
    Screenshot("DuelLost");
    EXPECT_GT(Own().battle_unit->hp, 0);
    EXPECT_EQ(TextOf("ArenaTopInfo/Time/Label"), "0");
    EXPECT_EQ(RequestCount(resultCall), 2);
    PressBack();
    EXPECT_EQ(TextIn(Row("Arena/Balances", 1), "Label"), "3");

    Tap("Arena/Button/ArenaRanking");
    Screenshot("ArenaRanking");
    EXPECT_EQ(TextIn(Row("ArenaRanking/ScrollView/Table", 6), "LabelName"), "Mira");
    Tap("Arena/Button/ArenaRecord");
    EXPECT_EQ(RecordAt(0), "Bram attack_icon lose 7");
    EXPECT_EQ(RecordAt(1), "Linnet attack_icon win 7([7fff29]+18)");

    ChangePlayer(linnet, [](Server::Account& player) {
        player.SingleRow("p_account")["attack_power"] = std::string(30, '9');
    });
    Skip(TimeSpan::FromSeconds(11 * 60));
    Data().serverTime->reset_time = ServerNow().AddHours(-1); // it doesn't know of summer time
    Tap("Arena/Button/ArenaBattle");
    Tap("Arena/Button/ArenaRecord");
    Screenshot("ArenaRecords");
    EXPECT_EQ(RecordAt(0), "Linnet defense_icon lose 8([e2282d]-1)");
    EXPECT_EQ(TextIn(Row("ArenaRecord/ScrollView/Table", 0), "LabelTime"),
              Data().p_arena_record_list.front()->battle_time.AddHours(1).Text("yyyy-MM-dd HH:mm"));
    PressBack();
    ExpectIdleBattle();
}

TEST_F(ArenaTest, TheStrengthByWhichPlayersCompareLeavesOutTheAnimaRise) {
    const std::string strength = "ArenaBattle/UserInfo/AttackPower/Label";
    const EventCount begun{ANIMARISE_USE}, ended{ANIMARISE_END};
    const auto buySkillLevel = [this] {
        Tap(*Row("OrvanInfo/Skill/Bottom/ScrollView/Grid", 0).Find("UpButton"));
    };
    Tap("OrvanInfo/Button/Skill");
    buySkillLevel();
    PlayUntil([&] { return begun() == 1; }, 80);
    buySkillLevel(); // reports the strength
    OpenMode("Arena");
    const std::string risen = TextOf(strength);
    PlayUntil([&] { return ended() == 1; }, 20);
    Tap("Arena/Button/ArenaRecord");
    Tap("Arena/Button/ArenaBattle");
    EXPECT_EQ(risen, TextOf(strength));
    const BigInteger reported = Server::Big(LastForm("api/Common/SaveOptionInfoEX"), "attack_power");
    EXPECT_EQ(Num::MarkNum(reported), TextOf(strength));
}

TEST_F(ArenaTest, EachBlowLandsOnceAndTheAnimaRiseEndsAndComesAgainInTheNextDuel) {
    Data().r_orvan_skill_list.front()->maintain_time = 3;
    ChangePlayer(linnet, [](Server::Account& player) {
        player.SingleRow("p_orvan").update({{"hp", 100'000}, {"critical_rate", -100}});
        player.SingleRow("p_buff")["attack_up_unlimit"] = 1;
    });
    OpenMode("Arena");
    for (int duel = 0; duel < 2; ++duel) {
        Challenge("Linnet");
        const Model::battle_unit &own = *Own().battle_unit, &other = *Other().battle_unit;
        const BigInteger usual = other.attack;
        EXPECT_TRUE(Other().skelAni->flip);
        PlayUntil([&] { return own.hp < own.maxhp; }, 10);
        EXPECT_EQ(other.attack, usual * 160 / 100);
        EXPECT_EQ(own.maxhp - own.hp, other.attack * 2) << "doubled by the buff";
        if (duel == 1) {
            PlayUntil([&] { return other.attack == usual; }, 4);
            EXPECT_LT(other.hp, other.maxhp) << "the end of the rise doesn't heal";
        }
        Other().battle_unit->hp = own.hp;
        ::Post(ARENA_BATTLE_RESULT, nullptr);
        ::Post(ARENA_BATTLE_RESULT, nullptr);
        WaitFor("ArenaWinResult"); // a tie wins
        EXPECT_EQ(RequestCount(resultCall), duel + 1);
        PressBack();
    }
}

TEST_F(ArenaTest, OnlyWhoHasLearnedTheAnimaRiseReleasesIt) {
    ChangePlayer(linnet, [](Server::Account& player) {
        player["p_orvan_skill"].clear();
        player.FindOrAddRow("p_orvan_skill", {{"skill_id", 261003}, {"skill_level", 1}});
    });
    OpenMode("Arena");
    Challenge("Linnet");
    const Model::battle_unit& own = *Own().battle_unit;
    const BigInteger usual = Other().battle_unit->attack;
    PlayUntil([&] { return own.hp < own.maxhp; }, 10);
    EXPECT_EQ(Other().battle_unit->attack, usual);
}

TEST_F(ArenaTest, ALostLoadIsToldAndLeavesWhatWasShown) {
    SetFault(dataCall, lost);
    OpenMode("Arena");
    EXPECT_FALSE(IsShown("UI/Arena"));
    EXPECT_EQ(TakeMessage(), failure);
    EXPECT_TRUE(IsAllClosed());
    SetFault(dataCall, works);
    OpenMode("Arena");
    for (const std::string& call : {recordCall, std::string("api/Arena/GetArenaRankingDataEX")})
        SetFault(call, lost);
    for (const std::string tab : {"ArenaRecord", "ArenaRanking"}) {
        Tap("Arena/Button/" + tab);
        EXPECT_EQ(TakeMessage(), failure);
        EXPECT_TRUE(IsShown("ArenaList"));
        EXPECT_EQ(SpriteOf("Arena/Button/ArenaBattle"), "btn_head_on_L");
    }

    Challenge("Ada");
    WaitFor("ArenaWinResult");
    SetFault(dataCall, lost);
    PressBack();
    EXPECT_EQ(TakeMessage(), failure);
    ExpectIdleBattle();
}

TEST_F(ArenaTest, AFailedJoinOrResultShowsNothingAsWon) {
    const BigInteger coins = Balance(Item::ArenaCoin);
    OpenMode("Arena");
    for (const auto& fault : {lost, Refused()}) {
        SetFault(joinCall, fault);
        Challenge("Ada");
        EXPECT_EQ(TakeMessage(), failure);
        EXPECT_FALSE(mainScene.IsFighting(Mode::Arena));
        SetFault(joinCall, {.missingTable = "p_orvan", .isDryRun = true});
        Tap("Popup/ArenaBattle/ButtonBattle");
        EXPECT_EQ(TakeMessage(), failure);
        EXPECT_FALSE(mainScene.IsFighting(Mode::Arena));
        ExpectErrors(2);
        SetFault(joinCall, late);
        Tap("Popup/ArenaBattle/ButtonBattle");
        ExpectNoWayOut();
        SetFault(joinCall, works);
        SetFault(resultCall, fault.refusal ? Refused(7) : lost); // the refusal's code isn't a rank
        WaitFor("PF_CommonMsg");
        EXPECT_FALSE(IsShown("ArenaWinResult"));
        EXPECT_EQ(TextOf("PF_CommonMsg/Panel/Label"), failure);
        PressBack();
        EXPECT_TRUE(IsShown("UI/Arena")) << "the message is in front, and goes first";
        EXPECT_EQ(TextOf("ArenaBattle/UserInfo/Rank/Label"), "25");
    }
    EXPECT_EQ(Balance(Item::ArenaCoin), coins);
    PressBack();
    ExpectIdleBattle();
}

TEST_F(ArenaTest, WhoeverHasLeftTheGameIsNoOpponentAnyMore) {
    constexpr auto list = "ArenaList/ScrollView/Table";
    OpenMode("Arena");
    const int opponents = RowCount(list);
    ChangePlayer(linnet, Server::LeaveRankings);
    Challenge("Linnet");
    EXPECT_EQ(TakeMessage(), failure);
    EXPECT_FALSE(IsShown("Popup/ArenaBattle"));
    EXPECT_EQ(RowCount(list), opponents - 1);

    SetBalance(Item::ArenaTicket, 0);
    Challenge("Ada");
    EXPECT_EQ(TakeMessage(), "") << "the price tells";
    EXPECT_TRUE(IsShown("Popup/ArenaBattle"));
}

TEST_F(ArenaTest, TheRankingFollowsEachLoadInItsTierAndReopensAsItWasLeft) {
    constexpr auto list = "ArenaRanking/ScrollView/Table";
    OpenMode("Arena");
    Tap("Arena/Button/ArenaRecord");
    Screenshot("ArenaNoRecords");
    EXPECT_TRUE(IsShown("ArenaRecord/Empty"));
    Tap("Arena/Button/ArenaRanking");
    EXPECT_EQ(RowCount(list), 9);
    EXPECT_FALSE(Row(list, 2).Find("Rank/Label")->Showing()) << "a medal";
    EXPECT_FALSE(MakesSound("ArenaRanking/Button/ButtonTier3"));
    EXPECT_EQ(RowCount(list), 8);
    PressBack();
    ChangePlayer(900018,
                 [](Server::Account& player) { player.SingleRow("p_account")["nickname"] = "[ff0000]Jo"; });
    OpenMode("Arena");
    EXPECT_EQ(TextIn(Row(list, 0), "LabelName"), "[ff0000]Jo");
    EXPECT_EQ(RequestCount(dataCall), 1);

    const std::tuple<int, int, const char*> shares[] = {{5, 1000, "Top 0.50%"},  {50, 1000, "Top 5%"},
                                                        {10, 1000, "Top 1.00%"}, {1, 1000, "Top 0.10%"},
                                                        {5, 10000, "Rank 5"},    {1, 0, "Rank 1"}};
    for (const auto& [rank, all, text] : shares) EXPECT_EQ(RankText(rank, all), text);
}

TEST_F(ArenaTest, TheRewardsShowByTierAndPeriodAndTheSeasonsEndReloads) {
    constexpr auto list = "ArenaInfo/Contents/ScrollView/Grid";
    Data().r_arena_reward_list.pop_back();
    OpenMode("Arena");
    Tap("ArenaList/SpriteInfo");
    Screenshot("ArenaRewards");
    EXPECT_EQ(TextIn(Row(list, 0), "Reward1/Label"), "400");
    EXPECT_EQ(TextIn(Row(list, 4), "OutRank/Label"), "10–30%");
    Tap("ArenaInfo/TapButton/WeeklyButton");
    EXPECT_EQ(TextIn(Row(list, 0), "Reward2/Label"), "4000");
    Tap("ArenaInfo/Contents/TierTab/Three");
    EXPECT_EQ(RowCount(list), 6);
    PressBack();
    Tap("ArenaList/SpriteInfo");
    EXPECT_EQ(TextIn(Row(list, 0), "Reward1/Label"), "400");
    PressBack();

    SetBalance(Item::ArenaTicket, 0);
    Tap(*Opponent("Linnet").Find("ButtonBattle"));
    const std::string duel = "Popup/ArenaBattle/ButtonBattle", grey = SpriteOf(duel);
    const int season = Data().b_arena_season->season;
    for (const int ended : {1, 2}) {
        Skip(TimeLeft(Data().b_arena_season->close_time));
        Play(2);
        EXPECT_EQ(RequestCount(dataCall), 1 + ended);
        EXPECT_THAT(TextOf("LabelSeasonEnd"),
                    testing::StartsWith("Season " + std::to_string(season + ended) + " ends in 167:59"));
    }
    EXPECT_NE(SpriteOf(duel), grey) << "the day has brought tickets";
}

TEST_F(ArenaTest, EveryDayAwayPaysThePlaceWithinTheTier) {
    OpenMode("Arena");
    PressBack();
    server.host->Change(0, [](Server::Account& shared) { // as the best of the second tier
        Server::Json& arena = shared["arena"];
        std::rotate(arena.begin() + 9, arena.end() - 1, arena.end());
    });
    OpenMode("Arena");
    EXPECT_EQ(TextOf("ArenaBattle/UserInfo/Rank/Label"), "10");
    Tap("Arena/Button/ArenaRanking");
    Tap("ArenaRanking/Button/ButtonTier2");
    Object& best = Row("ArenaRanking/ScrollView/Table", 0);
    EXPECT_EQ(TextIn(best, "LabelName"), "Mira");
    EXPECT_EQ(best.Find("Rank/Sprite")->Get<Sprite>()->SpriteName(), "rank1_icon");
    Screenshot("ArenaSecondTier");

    const auto prizes = [&](TimeSpan away) {
        Restart(away);
        std::vector<int> diamonds;
        ChangeAccount([&](Server::Account& player) {
            for (const Server::Json& mail : player["p_mail"])
                if (mail["mail_title"] == "MAIL_TITLE_ARENA")
                    diamonds.push_back(int(Server::Big(mail, "reward1_amount")));
            player["p_mail"].clear();
        });
        return diamonds;
    };
    EXPECT_THAT(prizes(TimeSpan::FromDays(3)), ElementsAre(200, 200, 200));
    EXPECT_THAT(prizes(TimeSpan::FromDays(11)), ElementsAre(200, 200, 200, 200, 200, 1000, 200, 200))
        << "the last week's, with the season's end on Monday";
}

TEST_F(ArenaTest, AllThreeModesInARowEachLeaveAStageBossWhichComesBack) {
    Data().r_dungeon_list.front()->battle_time = 2;
    Data().r_expedition_list.front()->battle_time = 2;
    CurrentChapter()->field = 2;
    const int stage = Data().p_stage->cur_stage;
    Data().r_stage_hp->hp = BattleSceneManager::Ins().unitCtr_Player->battle_unit->attack * 60;
    BattleSceneManager::Ins().unitCtr_Player->StatCal(false, true);
    const struct {
        const char *entry, *result;
        std::function<void()> enter;
    } modes[] = {{"Dungeon", "DungeonResult", [&] { EnterDungeon(); }},
                 {"Expedition", "ExpeditionBattle/Popup/ExpeditionResult", [&] { EnterExpedition(); }},
                 {"Arena", "ArenaWinResult", [&] { Challenge("Ada"); }}};
    for (const auto& mode : modes) {
        WaitFor("BossInfoCtr/BossTime");
        OpenMode(mode.entry);
        EXPECT_TRUE(IsShown("BossInfoCtr/BossTime"));
        mode.enter();
        WaitFor(mode.result);
        PressBack();
        PressBack();
    }
    WaitFor("BossInfoCtr/BossTime");
    EXPECT_EQ(Data().p_stage->cur_stage, stage);
    EXPECT_EQ(Data().p_stage->boss_kill, 1);
    BattleSceneManager::Ins().unitCtr_Monster->battle_unit->hp = 1;
    ExpectIdleBattle();
}

TEST_F(ArenaTest, AnOpponentWearsItsCostumeForItsGenderOrElseTheLastOrTheFirstOfAll) {
    const auto costume = [](int gender, bool isFirstOfAll) {
        return FindFirst(Data().r_costume_list,
                         [=](const Model::r_costume& each) {
                             return each.gender == gender && (each.origin_id == 1000011) == isFirstOfAll;
                         })
            ->costume_id;
    };
    Model::p_account_arena account;
    account.player_uid = bram;
    account.gender = Data().p_account->gender;
    const int otherGender = FindFirst(Data().r_costume_list, [&](const auto& each) {
                                return each.gender != account.gender;
                            })->gender;
    const int fitting = costume(account.gender, false), other = costume(otherGender, false);
    const std::pair<std::vector<int>, int> cases[] = {
        {{other, fitting, other}, fitting}, {{other}, other}, {{}, costume(account.gender, true)}};
    for (const auto& [owned, worn] : cases) {
        Data().p_arena_costume_list.clear();
        for (const int id : owned) {
            const auto row = Data().p_arena_costume_list.emplace_back(std::make_shared<Model::p_costume>());
            row->player_uid = bram;
            row->costume_id = id;
        }
        EXPECT_EQ(Face(DuelistFigure(account)), Face("Costume", worn));
    }
}
