#include "RaidTest.h"
#include "core/Lookup.h"
#include "guild/GuildCtr.h"
#include "shell/popups/PopupManager.h"

using testing::ElementsAre;

struct RaidLobbyTest : RaidTest {
    static inline const std::string buy = lobby + "BuyPopup/Popup/", ranks = lobby + "RankPopup/Popup/",
                                    prizes = lobby + "RewardPopup/Popup/", raidIsOver = "The raid is over.";

    RaidLobbyTest() { OpenLobby(); }

    /// Draws the lobby anew from the records that the test has changed.
    static void Refresh() { GuildScreen().guildRaidMainPopupCtr->Open(); }
    /// Lets the season end after this time, and puts off the next sync, which would bring the server's season
    /// back.
    static void CloseSeasonIn(TimeSpan time) {
        Data().updateTime = -1000;
        Data().b_guild_raid_data->close_time = ServerNow() + time;
        Refresh();
    }
    Color ColorOf(const std::string& label) { return At(label).Get<Label>()->GetColor(); }
    /// The text of each row, from the first of these labels that shows.
    std::vector<std::string> Column(const std::string& table, std::initializer_list<const char*> labels) {
        std::vector<std::string> texts;
        for (int i = 0; i < RowCount(table); ++i) {
            const auto shows = [&](const char* label) { return Row(table, i).Find(label)->Showing(); };
            texts.push_back(TextIn(Row(table, i), *std::ranges::find_if(labels, shows)));
        }
        return texts;
    }
};

TEST_F(RaidLobbyTest, ShowsTheBossItsSkillsAndTheRanks) {
    Model::p_guild_raid_boss& boss = *Data().p_guild_raid_boss;
    const struct {
        int id, hp, maxHp;
        const char* hpText;
        int effect, skills;
    } bosses[] = {{181241, 1234, 9999, "[000000]1234/9999[FF2626](12.34%)", 3, 3},
                  {181231, 1, 3, "[000000]1/3[FF2626](33.33%)", 1, 4},
                  {181221, 123, 1000, "[000000]123/1000[FF2626](12.30%)", 0, 3},
                  {181211, 50, 50, "[000000]50/50[FF2626](100.00%)", 2, 3}};
    for (const auto& each : bosses) {
        std::tie(boss.raid_boss_id, boss.hp, boss.maxHp, boss.number) =
            std::tie(each.id, each.hp, each.maxHp, each.skills);
        Refresh();
        Play(1);
        Screenshot("Lobby" + std::to_string(each.id));
        EXPECT_EQ(SpriteOf(lobby + "BgPanel/Boss"), std::to_string(each.id));
        EXPECT_EQ(TextOf(lobby + "BossInfo/Box/Hp"), each.hpText);
        EXPECT_NEAR(At(lobby + "BossInfo/Box/HpBar/Bar").Get<Sprite>()->Fill(), 1.0 * each.hp / each.maxHp,
                    1e-4);
        EXPECT_EQ(RowCount(lobby + "BgPanel/Raid"), 1);
        EXPECT_EQ(Row(lobby + "BgPanel/Raid", 0).SiblingIndex(), each.effect);
        Tap(lobby + "BossInfo/InfoBtn");
        EXPECT_EQ(RowCount("SkillPopup/Popup/Grid"), each.skills);
        PressBack();
    }
    EXPECT_EQ(TextOf(lobby + "BossInfo/Round"), "Round 3");
    EXPECT_THAT(TextOf(lobby + "GuildRank/Label"), testing::StartsWith("2 "));
    EXPECT_THAT(TextOf(lobby + "OwnRank/Label"), testing::StartsWith("- "));

    const auto skill = [](int id) {
        return FindOne(Data().r_guild_raid_skill_list, &Model::r_guild_raid_skill::raid_boss_skill_id, id);
    };
    skill(281001)->skill_type = 3;
    skill(281002)->buff_1_rate = 12.5f;
    Tap(lobby + "BossInfo/InfoBtn");
    EXPECT_THAT(Column("SkillPopup/Popup/Grid", {"CoolTime"}),
                ElementsAre("Cooldown -", "Cooldown 20 s", "Passive"));
    EXPECT_THAT(Column("SkillPopup/Popup/Grid", {"Text"})[1], testing::ContainsRegex("12.5% .* 2 s"));

    GuildScreen().CloseGuildPanel();
    EXPECT_TRUE(IsAllClosed());
    OpenMode("Guild");
    EXPECT_FALSE(IsShown("RaidMainPopup"));
    OpenLobby();
    ExpectLobbyAlive();
}

TEST_F(RaidLobbyTest, AReplyWithoutABossIsNoExpulsion) {
    PressBack();
    SetFault("api/GuildRaid/GetGuildRaidBossDataEX",
             {.lists = {{"p_guild_raid_boss", Server::Json::array()}}});
    OpenLobby();
    EXPECT_EQ(TakeMessage(), "");
    ExpectLobbyAlive();
}

TEST_F(RaidLobbyTest, TheFirstReasonAgainstABattleIsTold) {
    const auto answer = [&] {
        Tap(lobby + "StartBtn");
        return TakeMessage();
    };
    SetBalance(Item::RaidTicket, 0);
    Guilds::OwnMember()->join_time = ServerNow();
    auto& battles = Data().p_guild_raid_attack_list;
    battles.assign(4, std::make_shared<Model::p_guild_raid_attack>());
    CloseSeasonIn(TimeSpan::FromSeconds(-1));
    EXPECT_EQ(TakeMessage(), "") << "it was over before the lobby opened";
    EXPECT_TRUE(IsShown(lobby + "StartBtn/NotJoin"));
    EXPECT_EQ(answer(), raidIsOver);

    CloseSeasonIn(TimeSpan::FromDays(1));
    EXPECT_EQ(SpriteOf(lobby + "StartBtn"), "laid_start_btn_b");
    EXPECT_EQ(ColorOf(lobby + "StartBtn/Join/Cost"), Color::Hex(0xdf4242));
    EXPECT_EQ(answer(), "You have fought as often as you may today.");
    battles.pop_back();
    EXPECT_EQ(answer(), "You can't fight on the day you joined the guild.");
    Guilds::OwnMember()->join_time = ServerNow().AddDays(-1);
    EXPECT_EQ(answer(), "");
    EXPECT_TRUE(IsShown(buy + "BuyBtn"));
    EXPECT_FALSE(IsShown("RaidUnitSelectPopup"));
}

TEST_F(RaidLobbyTest, TheSeasonPaysByTheGuildsPlaceAndByThatWithinIt) {
    ChangeGuild([](Server::Account& guild) { HitRaidBoss(guild, Data().p_account->player_uid, 1); });
    Skip(TimeSpan::FromDays(7));
    std::vector<int> coins;
    ChangeAccount([&](Server::Account& player) {
        Server::EndDueSeasons(player);
        for (const Server::Json& mail : player["p_mail"])
            if (mail["mail_title"] == "MAIL_TITLE_RAID") coins.push_back(Server::Int(mail, "reward1_amount"));
    });
    EXPECT_THAT(coins, ElementsAre(1000, 200));
}

TEST_F(RaidLobbyTest, TheDamageOfThoseWhoLeaveCountsForTheGuildUntilTheSeasonEnds) {
    ChangeGuild([](Server::Account& guild) {
        const auto total = [&] {
            const Server::Json ranking = Server::RaidGuilds(guild);
            return Server::Big(Server::GetRow(ranking, "guild_uid", -guild.uid), "damage");
        };
        Server::Json& fighters = guild["p_guild_raid_attack_all"];
        const BigInteger before = total();
        Server::Account& first = guild.accounts.Get(Server::Int(fighters[0], "player_uid"));
        while (fighters.size() > 1)
            Server::Leave(guild, guild.accounts.Get(Server::Int(fighters[0], "player_uid")));
        EXPECT_EQ(total(), before);
        Server::Join(guild, first);
        EXPECT_EQ(fighters.size(), 2u) << "whoever comes back has the place in the ranking again";
        EXPECT_EQ(total(), before);
        Server::Leave(guild, first);
        Server::StartRaid(guild);
        EXPECT_EQ(total(), Server::Big(fighters.at(0), "damage"));
    });
}

TEST_F(RaidLobbyTest, ANewSeasonGoesOnNearTheRoundThatTheGuildHasReached) {
    for (const auto& [reached, next] : {std::pair(9, 8), {1, 1}}) {
        ChangeGuild([&](Server::Account& guild) {
            guild.SingleRow("p_guild_raid_boss")["number"] = reached;
            StartRaid(guild);
            EXPECT_EQ(Server::Int(guild.SingleRow("p_guild_raid_boss"), "number"), next);
        });
    }
}

TEST_F(RaidLobbyTest, TheSeasonClosesWhileItIsOpen) {
    const std::pair<int, const char*> secondsLeft[] = {
        {77 * 3600, "3 d"}, {24 * 3600, "24 h"}, {90 * 60, "1 h"}, {3570, "59 min"}, {3, "1 min"}};
    for (const auto& [seconds, text] : secondsLeft) {
        CloseSeasonIn(TimeSpan::FromSeconds(seconds));
        EXPECT_EQ(TextOf(lobby + "Time/Label"), std::string("[FB4A4A][Time left][-] ") + text);
    }
    EXPECT_EQ(SpriteOf(lobby + "StartBtn"), "laid_start_btn");
    Play(5.5);
    EXPECT_EQ(TakeMessage(), raidIsOver);
    Play(2);
    EXPECT_EQ(TakeMessage(), "") << "once";
    EXPECT_EQ(TextOf(lobby + "Time/Label"), "Bosses at rest");
    EXPECT_EQ(SpriteOf(lobby + "StartBtn"), "laid_start_btn_b");
    EXPECT_FALSE(IsShown(lobby + "StartBtn/Join"));
}

TEST_F(RaidLobbyTest, ANewDayAndASeasonsBeginAreNoticedWhileItIsOpen) {
    SetBalance(Item::RaidTicket, 0);
    Refresh();
    Data().p_guild_raid_attack_list.assign(4, std::make_shared<Model::p_guild_raid_attack>());
    SetBalance(Item::Dia, 500);
    Tap(lobby + "Ticket/BuyBtn");
    Tap(buy + "BuyBtn");
    Skip(TimeSpan::FromDays(1));
    PlayUntil([&] { return TextOf(lobby + "Ticket/Label") != "0"; }, 20);
    SayYes();
    EXPECT_EQ(Balance(Item::Dia), 500) << "for a ticket that the day has brought";
    EXPECT_EQ(SpriteOf(buy + "BuyBtn"), "ok_btn3");
    PressBack();
    EXPECT_EQ(SpriteOf(lobby + "StartBtn"), "laid_start_btn");
    EXPECT_TRUE(Data().p_guild_raid_attack_list.empty());

    CloseSeasonIn(TimeSpan::FromSeconds(-1));
    Play(1);
    EXPECT_FALSE(IsShown(lobby + "StartBtn/Join"));
    Data().b_guild_raid_data->close_time = ServerNow().AddDays(2);
    Play(2);
    EXPECT_TRUE(IsShown(lobby + "StartBtn/Join"));
    EXPECT_EQ(TextOf(lobby + "Time/Label"), "[FB4A4A][Time left][-] 1 d");
}

TEST_F(RaidLobbyTest, TheSeasonClosesWhileTheUnitsAreChosen) {
    ChooseUnits();
    Tap(choice + "StartBtn");
    Skip(Data().b_guild_raid_data->close_time - ServerNow());
    SayYes();
    EXPECT_EQ(TakeMessage(), raidIsOver);
    Tap(choice + "StartBtn");
    EXPECT_EQ(TakeMessage(), raidIsOver);
    EXPECT_EQ(RequestCount(joinCall), 0);
    PressBack();
    ExpectLobbyAlive();
}

TEST_F(RaidLobbyTest, WhoeverJoinsInTheLastSecondFightsWithoutTheNewsOfTheEnd) {
    ChooseUnits();
    SetFault(joinCall, late);
    CloseSeasonIn(TimeSpan::FromSeconds(2));
    Join();
    Play(3);
    SetFault(joinCall, works);
    EXPECT_EQ(TakeMessage(), "");
    EXPECT_TRUE(mainScene.IsFighting(Mode::GuildRaid));
}

TEST_F(RaidLobbyTest, ATicketIsSoldOnlyToWhoeverHasNoneAndCanPay) {
    const struct {
        int purchases, diamonds, tickets;
        uint32_t letters;
    } cases[] = {{0, 499, 0, 0x343434}, {1, 499, 1, 0xdf4242}, {1, 500, 1, 0x343434}};
    for (const auto& each : cases) {
        Data().p_info->guild_raid_ticket = each.purchases;
        SetBalance(Item::Dia, each.diamonds);
        SetBalance(Item::RaidTicket, each.tickets);
        Tap(lobby + "Ticket/BuyBtn");
        EXPECT_EQ(SpriteOf(buy + "BuyBtn"), "ok_btn3");
        EXPECT_EQ(ColorOf(buy + "BuyBtn/Label"), Color::Hex(each.letters));
        EXPECT_EQ(TextOf(buy + "Amount"), "Left today (" + std::to_string(each.purchases) + "/1)");
        Tap(buy + "BuyBtn");
        EXPECT_FALSE(IsShown("PF_CommonYesNo"));
        PressBack();
    }
}

TEST_F(RaidLobbyTest, TheBuyButtonOutlastsARefusedQuestionANoALossAndARefusal) {
    SetBalance(Item::Dia, 500);
    SetBalance(Item::RaidTicket, 0);
    Refresh();
    Tap(lobby + "StartBtn");
    EXPECT_EQ(SpriteOf(buy + "BuyBtn"), "ok_btn2");
    ShowMessage("COMMON_REQUEST_FAILED");
    At(buy + "BuyBtn").Get<TouchArea>()->Click();
    TakeMessage();
    Tap(buy + "BuyBtn");
    EXPECT_EQ(TextOf("PF_CommonYesNo/Panel/Label"), "Buy Guild raid ticket for 500 diamonds?");
    SayNo();
    for (const Server::Fault& fault : {lost, Refused()}) {
        SetFault(buyCall, fault);
        Tap(buy + "BuyBtn");
        SayYes();
    }
    EXPECT_FALSE(IsShown(buy + "BuyBtn"));
    EXPECT_EQ(TextOf(lobby + "Ticket/Label"), "0");
    EXPECT_EQ(Balance(Item::Dia), 500);
    ExpectLobbyAlive();

    SetFault(buyCall, works);
    Tap(lobby + "Ticket/BuyBtn");
    Tap(buy + "BuyBtn");
    SayYes();
    EXPECT_EQ(RequestCount(buyCall), tries + 2);
    EXPECT_EQ(TextOf(lobby + "Ticket/Label"), "1");
    EXPECT_EQ(SpriteOf(lobby + "StartBtn"), "laid_start_btn");
    EXPECT_EQ(TextOf("ResourceInfo/Dia/Label"), "0");
    PressBack();
    EXPECT_TRUE(IsShown("MainPanel/Lobby/Raid/Banner/RedDot"));
}

TEST_F(RaidLobbyTest, RankingsShowTheOwnPlaceAndItsShare) {
    const std::string rows = ranks + "Rank/ScrollView/Grid", own = ranks + "Rank/Own/";
    const int me = Data().p_account->player_uid, maren = 900001; // she joined after the list had been loaded
    Data().guild_total_count = 7;
    Data().guild_raid_user_total_count = 8;
    Data().guild_raid_ranking_user = std::make_shared<Model::b_guild_raid_ranking_user>(3, me);
    Data().before_guild_ranking_list = {Data().guild_ranking_list.back()};
    Tap(lobby + "RankBtn");
    EXPECT_THAT(Column(rows, {"LabelNickName"}),
                ElementsAre("Lantern Watch", "Tidewrights", "Emberfold", "Reedwalkers"));
    EXPECT_EQ(TextOf(own + "Row/LabelNickName"), "Tidewrights");
    EXPECT_EQ(TextOf(own + "Percentage"), "Top 28.57143%");
    Tap(ranks + "MenuTap/User");
    EXPECT_EQ(TextOf(own + "Percentage"), "Top -%") << "not without a battle for this guild";
    EXPECT_TRUE(IsShown(own + "None"));
    Tap(ranks + "MenuTap/Before");
    EXPECT_THAT(Column(ranks + "Before/Podium/Places", {"Name"}), ElementsAre("Reedwalkers"));

    auto& members = Data().p_guild_raid_attack_all_list;
    members.clear();
    Tap(ranks + "MenuTap/Inner");
    EXPECT_TRUE(IsShown(ranks + "Rank/None"));
    for (const auto& [uid, damage] : {std::pair(1001, "909"), {me, "999"}, {1002, "990"}, {maren, "1000"}})
        members.push_back(std::make_shared<Model::p_guild_raid_attack_all>(uid, 0, damage, 1));
    Tap(ranks + "MenuTap/Inner");
    EXPECT_THAT(Column(rows, {"StageBG/Label"}), ElementsAre("1000", "999", "990", "909"));
    EXPECT_EQ(Column(rows, {"LabelNickName"})[0], "Maren");
    EXPECT_EQ(TextOf(own + "Percentage"), "Top 25%");
    Tap(ranks + "MenuTap/User");
    EXPECT_EQ(RowCount(rows), int(Data().guild_raid_ranking_user_list.size()));
    EXPECT_EQ(TextOf(own + "Percentage"), "Top 25%");

    PressBack();
    Tap(lobby + "RankBtn");
    EXPECT_EQ(TextOf(own + "Title"), "My guild");
}

TEST_F(RaidLobbyTest, PrizesAreListedBandByBand) {
    const std::string rows = prizes + "ScrollView/Grid";
    const auto bands = [&] { return Column(rows, {"LabelPercent", "RankBGTop/RankIcon/Label"}); };
    Tap(lobby + "RewardBtn");
    EXPECT_THAT(bands(), ElementsAre("1~3", "4~10", "11~20", "21~50", "51~"));
    EXPECT_THAT(Column(rows, {"ItemBox_02/LabelAmount"}), ElementsAre("500", "350", "250", "150", "100"));
    Tap(prizes + "MenuTap/GuildIn");
    EXPECT_THAT(bands(), ElementsAre("1~3", "4~10", "11~30", "0%~10%", "10%~30%", "30%~60%", "60%~100%"));
    Data().r_guild_raid_reward_list.back()->reward1_id = Item::Dia;
    Tap(prizes + "MenuTap/GuildIn");
    EXPECT_EQ(bands().front(), "60%~100%") << "in the order of their first items";
    Tap(prizes + "MenuTap/Reward");
    EXPECT_EQ(bands()[1], "Round 3~Round 4");
    EXPECT_EQ(TextOf(prizes + "Forward"), "Round");
}

// ---- the choice of units

TEST_F(RaidLobbyTest, EachSlotTakesOneUnitOfItsClassAndAUsedOneIsOnlyGreyed) {
    const auto marked = [&](const char* mark) {
        std::string units;
        for (int i = 0; i < RowCount(cards); ++i)
            if (Row(cards, i).Find(mark)->Active())
                units += Row(cards, i).Find("SpriteUnit")->Get<Sprite>()->SpriteName().substr(0, 6) + " ";
        return units;
    };
    Data().p_guild_raid_attack_list = {std::make_shared<Model::p_guild_raid_attack>(1, 0, 0, 113001, 121001)};
    Tap(lobby + "StartBtn");
    EXPECT_EQ(marked("SpriteFrameBG"), "114001 113001 112001 111001 ");
    EXPECT_EQ(marked("DisabledBG"), "113001 ");
    Tap(Row(cards, 0));
    Tap(Row(cards, 1));
    EXPECT_EQ(marked("SpriteSelect"), "113001 ");

    Tap(choice + "OrvanInfo/DefUnit");
    EXPECT_EQ(marked("SpriteFrameBG"), "124001 122001 121001 ");
    EXPECT_EQ(marked("DisabledBG"), "121001 ");
    Tap(Row(cards, 1));
    Tap(Row(cards, 1));
    EXPECT_EQ(marked("SpriteSelect"), "");
    EXPECT_TRUE(IsShown(choice + "OrvanInfo/DefUnit/Empty"));
    Tap(choice + "StartBtn");
    EXPECT_EQ(TakeMessage(), "Choose an attack and a defence partner.");
    Tap(Row(cards, 2));
    Tap(choice + "OrvanInfo/AtkUnit");
    EXPECT_EQ(marked("SpriteSelect"), "113001 ");
    Screenshot("ChoiceWithUsedUnit");

    SetFault(joinCall, {.missingTable = "rt_type", .isDryRun = true});
    Join();
    ExpectErrors(2);
    EXPECT_EQ(LastForm(joinCall).at("attack_unit_id"), 113001);
    EXPECT_EQ(LastForm(joinCall).at("defender_unit_id"), 121001);
    EXPECT_TRUE(CanTap(choice + "StartBtn")) << "for another try";
    EXPECT_FALSE(BackMakesSound());
    Tap(lobby + "StartBtn");
    EXPECT_EQ(marked("SpriteSelect"), "");
    EXPECT_FALSE(IsShown(choice + "OrvanInfo/DefUnit/Unit"));
}

TEST_F(RaidLobbyTest, AJoinThatIsRefusedLeadsBackToTheLobby) {
    const auto answer = [&] {
        Join();
        const std::string message = TakeMessage();
        EXPECT_FALSE(mainScene.IsFighting(Mode::GuildRaid));
        ExpectLobbyAlive();
        return message;
    };
    const int round = Data().p_guild_raid_boss->number;
    ChooseUnits();
    AnotherMemberKillsTheBoss();
    EXPECT_EQ(answer(), "The boss has already fallen.");
    EXPECT_EQ(TextOf(lobby + "BossInfo/Round"), "Round " + std::to_string(round + 1));

    ChooseUnits();
    SetFault(joinCall, lost);
    Join();
    SetFault(joinCall, works);
    ChangeAccount([](Server::Account& player) { player.SetItem(Item::RaidTicket, 0); });
    EXPECT_EQ(answer(), "You need a guild raid ticket.");

    SetBalance(Item::RaidTicket, 1);
    ChooseUnits();
    SetFault(joinCall, Refused(0));
    EXPECT_EQ(answer(), "");
    SetFault(joinCall, works);

    SetBalance(Item::RaidTicket, 1);
    ChooseUnits();
    ChangeAccount([](Server::Account& player) { Server::Leave(*Server::GuildOf(player), player); });
    EXPECT_EQ(answer(), "You no longer belong to this guild.");
}
