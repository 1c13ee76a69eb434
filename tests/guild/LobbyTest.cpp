#include "GuildTest.h"
#include "core/state/EventManager.h"
#include "engine/Preferences.h"
#include "engine/Script.h"
#include "engine/ui/ProgressBar.h"
#include "guild/GuildRules.h"
#include "guild/attendance/AttendanceCheckPopupCtr.h"
#include "guild/members/GuildMemberItemCtr.h"
#include "guild/raid/RaidRules.h"
#include "net/DataUpdateManager.h"

using testing::ElementsAre;
using testing::Pair;

TEST_F(GuildMemberTest, TheLobbyShowsTheGuildAndItsHistoryOnce) {
    ChangeGuild([](Server::Account& guild) {
        guild.SingleRow("p_guild")["guild_exp"] = 38250; // a quarter of the way from level 9 to 10
        guild["p_guild_history"].clear();
        Server::AddHistory(guild, Data().p_account->player_uid, Model::GUILD_HISTORY_EVENT::GUILD_MISSION,
                           7303);
        guild["p_guild_history"][0]["time"] = "2021-03-05 09:07:03";
    });
    OpenGuild();
    EXPECT_EQ(TextOf(lobby + "Info/Level/Label"), "Lv.9");
    EXPECT_FLOAT_EQ(At(lobby + "Info/Level/ProgressBar").Get<ProgressBar>()->Value(), 0.25f);
    EXPECT_FALSE(IsShown(lobby + "Info/Master/MasterButton"));
    Data().serverTime->reset_time = ServerNow().AddHours(-1); // it doesn't know of summer time
    for (const Server::Fault& fault : {late, lost}) {
        SetFault(Api("GuildHistory"), fault);
        Tap("MainPanel/TabButton/LobbyButton");
        Tap("MainPanel/TabButton/LobbyButton");
        SetFault(Api("GuildHistory"), works);
        EXPECT_THAT(Column(feedRows, ""),
                    ElementsAre("[2021-3-5 10:7:3] Mira finished a mission: Collect waffles."));
    }

    const std::string effects = "GuildLevelEffectPopup/Panel/Main/";
    Tap(lobby + "Info/Bottom/Buttons/EffectButton");
    Tap(effects + "LevelSelecter/RightButton");
    Screenshot("Effects");
    EXPECT_EQ(TextOf(effects + "TargetEffect/Title"), "Effects of level 10");
    EXPECT_EQ(TextIn(*At(effects + "TargetEffect/Info/EffectText").Child(4), ""), "Check-in flags +100%");
    EXPECT_EQ(TextIn(*At(effects + "CurrentEffect/Info/EffectText").Child(4), ""), "Check-in flags +0%");
    for (int i = 0; i < 10; ++i) Tap(effects + "LevelSelecter/LeftButton");
    EXPECT_EQ(TextOf(effects + "LevelSelecter/LevelLabel"), "Lv.01");
}

TEST_F(GuildMemberTest, TheGuildKnowsItsMembersByTheirNewNames) {
    SetOwnTier(Model::GUILD_TIER::MASTER);
    DataUpdateManager::Ins().UpdateNickname(300, "Mirabel", {});
    Play(1);
    OpenGuild();
    EXPECT_EQ(TextOf(lobby + "Info/Master/MasterName/Label"), "Mirabel");
    OpenMembers();
    EXPECT_EQ(Column(memberRows, "Line/Top/NameLabel").front(), "Mirabel");

    ChangeGuild([](Server::Account& guild) {
        for (Server::Json& member : guild["p_guild_member"]) member["player_name"] = "Mira";
    });
    Restart();
    EXPECT_EQ(Guilds::OwnMember()->player_name, "Mirabel") << "also one that it had missed";
}

TEST_F(GuildMemberTest, TheBestOfTheRaidStandInTheYardAndWhoeverHasLeftLeavesAGap) {
    const std::string plates = lobby + "Room/Member/MemberName/";
    OpenGuild();
    Screenshot("Lobby");
    const auto other = Data().p_guild_member_list.at(0);
    Data().p_guild_raid_attack_all_list.clear();
    for (const auto& [player, damage] : {std::pair(other->player_uid, "900"), std::pair(-7, "5000"),
                                         std::pair(Data().p_account->player_uid, "1200")})
        Data().p_guild_raid_attack_all_list.push_back(
            std::make_shared<Model::p_guild_raid_attack_all>(player, other->guild_uid, damage, 1));
    EventManager::Ins().RemoveEvent(GUILDRAID_BATTLE_END_MAP_CHANGE); // it would open the raid's lobby
    ::Post(GUILDRAID_END, nullptr);
    EXPECT_FALSE(IsShown(plates + "Plate1"));
    EXPECT_EQ(TextOf(plates + "Plate2/Nickname"), "Mira");
    EXPECT_EQ(TextOf(plates + "Plate2/Sprite/Rank"), "2nd");
    EXPECT_EQ(TextOf(plates + "Plate3/Nickname"), other->player_name);
    EXPECT_FALSE(IsShown(plates + "Plate4"));

    for (const auto& total : Data().p_guild_raid_attack_all_list) ++total->guild_uid; // another guild's
    Tap("MainPanel/TabButton/LobbyButton");
    EXPECT_EQ(TextOf(plates + "Plate1/Sprite/Rank"), "Unranked");
}

TEST_F(GuildMemberTest, TheServerIsAskedAboutAMasterWhoHasBeenAwayForMoreThanAWeek) {
    OpenGuild();
    DateTime& seen = Guilds::FindMember(Data().Guild->guild_master_uid)->memberAccount->connect_datetime;
    seen = ServerNow().AddDays(-7);
    EXPECT_FALSE(Guilds::IsMasterOverdue());
    seen = seen.AddSeconds(-1);
    SetFault(Api("GuildMasterValidityCheck"), lost);
    Tap("MainPanel/TabButton/LobbyButton");
    EXPECT_EQ(RequestCount(Api("GuildMasterValidityCheck")), tries);
    EXPECT_TRUE(IsShown("MainPanel/Lobby"));
}

TEST_F(GuildMemberTest, TheBannerFollowsTheSeason) {
    const std::string banner = lobby + "Raid/Banner";
    OpenGuild();
    const std::pair<int, const char*> minutesLeft[] = {{36 * 60, "[Time left] 1 d"},
                                                       {23 * 60 + 30, "[Time left] 23 h"},
                                                       {60, "[Time left] 1 min"},
                                                       {45, "[Time left] 45 min"}};
    for (const auto& [minutes, text] : minutesLeft)
        EXPECT_EQ(Raid::TimeLeftText(TimeSpan::FromMinutes(minutes)), text);

    Data().b_guild_raid_data = std::make_shared<Model::b_guild_raid>(1, 181221, ServerNow().AddHours(-1),
                                                                     ServerNow().AddSeconds(20));
    Data().updateTime = -1000; // no sync brings the server's season back
    Tap("MainPanel/TabButton/LobbyButton");
    EXPECT_EQ(SpriteOf(banner + "/Boss"), "181221_guild_laid");
    EXPECT_EQ(IsShown(banner + "/RedDot"), Balance(Item::RaidTicket) > 0);
    const int asked = RequestCount("api/GuildRaid/GetGuildRaidBossDataEX");
    frameRate = 3;
    Play(31);
    EXPECT_EQ(TextOf(banner + "/Status"), "Bosses at rest");
    EXPECT_EQ(SpriteOf(banner), "guild_laid_banner_b");
    Screenshot("BannerResting");

    Data().contents_open_check->guild_raid_open = 0;
    Tap("MainPanel/TabButton/LobbyButton");
    EXPECT_FALSE(IsShown(banner));
    Data().contents_open_check->guild_raid_open = 1;
    Tap("MainPanel/TabButton/LobbyButton");
    Tap(banner);
    EXPECT_EQ(RequestCount("api/GuildRaid/GetGuildRaidBossDataEX"), asked + 1);
}

TEST_F(GuildMemberTest, TheRaidsDotsGoOutWithTheLastTicket) {
    for (const int tickets : {1, 0}) {
        SetBalance(Item::RaidTicket, tickets);
        OpenGuild();
        EXPECT_EQ(IsShown(lobby + "Raid/Banner/RedDot"), tickets > 0);
        CloseGuild();
        EXPECT_EQ(IsShown("Contents/List/Guild/RedDot"), tickets > 0);
    }
}

TEST_F(GuildMemberTest, TheMemberListIsSortedAsChosenAndOutlastsALostCheck) {
    OpenGuild();
    SetFault(Api("GuildMasterValidityCheck"), lost);
    OpenMembers();
    EXPECT_EQ(TakeMessage(), "");
    EXPECT_EQ(RowCount(memberRows), Data().Guild->current_member_count);
    EXPECT_EQ(TextIn(Row(memberRows, 0), "Line/Top/State"), "Master");
    Screenshot("Members");

    const auto chooseLevel = [&] {
        Tap(members + "SortButton");
        Tap("GuildSortPopup/Panel/Main/SortBy/Buttons/RankButton");
        EXPECT_FALSE(MakesSound("GuildSortPopup/Panel/Main/SortBy/Buttons/RankButton")) << "it is chosen";
        Tap("GuildSortPopup/Panel/Main/OrderBy/Buttons/DecendingButton");
    };
    chooseLevel();
    Screenshot("Sort");
    PressBack();
    EXPECT_EQ(Preferences::GetInt("GUILD_SORT", 1), 1);
    chooseLevel();
    Confirm("GuildSortPopup");
    EXPECT_EQ(Preferences::GetInt("GUILD_SORT"), 2);
    EXPECT_EQ(Preferences::GetInt("GUILD_ORDER"), 2);
    std::vector<int> levels;
    for (const std::string& level : Column(memberRows, "Line/Top/LevelLabel"))
        levels.push_back(std::stoi(level.substr(3)));
    EXPECT_TRUE(std::ranges::is_sorted(levels, std::greater()));
    EXPECT_GT(levels.front(), levels.back());

    const std::pair<int, const char*> minutesAway[] = {
        {30 * 60, "1 d ago"}, {24 * 60, "24 h ago"}, {90, "1 h ago"}, {50, "Within the hour"}, {4, "Online"}};
    for (const auto& [minutes, text] : minutesAway)
        EXPECT_EQ(LastConnectionText(TimeSpan::FromMinutes(minutes)), text);
}

TEST_F(GuildMemberTest, ACheckInThatFailsShowsNoRewardAndTheNextOneWorks) {
    OpenGuild();
    SetFault(Api("GuildAttendance"), lost);
    for (const char* way : {"Normal", "Special"}) {
        CheckIn(way);
        EXPECT_EQ(TakeMessage(), failed);
    }
    SetFault(Api("GuildAttendance"), works);
    SetBalance(Item::Dia, 99);
    CheckIn("Special");
    EXPECT_EQ(TakeMessage(), "You don't have enough diamonds.");
    ChangeGuild([](Server::Account& guild) { // on another device
        Server::MemberOf(guild, Data().p_account->player_uid)["attendance_normal"] = 1;
    });
    CheckIn("Normal");
    EXPECT_EQ(TakeMessage(), "");
    EXPECT_THAT(TakeRewards(), ElementsAre());

    const std::string buttons = "AttendanceCheckPopup/Panel/Main/Buttons/";
    Tap(lobby + "Info/Bottom/Buttons/AttendanceButton");
    EXPECT_EQ(At(buttons + "SpecialAttendance/Price/Label").Get<Label>()->GetColor(), Color::Hex(0xcd3333));
    PressBack();
    SetBalance(Item::Dia, 100);
    Tap(lobby + "Info/Bottom/Buttons/AttendanceButton");
    Tap(buttons + "SpecialAttendance");
    const Vec2 ok = Script::ScrollToTouchPoint(At("SpecialAttendancePopup/Panel/Main/ConfirmButton")).value();
    PressBack();
    for (int i = 0; i < 2; ++i) Touch(ok, 0.1), Play(0.3);
    EXPECT_TRUE(IsShown("SpecialAttendancePopup")) << "a double click doesn't answer it";
    Confirm("SpecialAttendancePopup");
    EXPECT_THAT(TakeRewards(), ElementsAre(Pair(Item::GuildFlag, 3), Pair(Item::GuildCoin, 30)));
    EXPECT_EQ(Balance(Item::Dia), 0);

    SetPhoneAnswers(R"({"advert": "closed"})");
    Tap(lobby + "Info/Bottom/Buttons/AttendanceButton");
    Screenshot("Attendance");
    EXPECT_FALSE(CanTap(buttons + "NormalAttendance"));
    Tap(buttons + "AdAttendance");
    Play(6);
    EXPECT_THAT(TakeRewards(), ElementsAre());
    SetPhoneAnswers("{}");
    Tap(buttons + "AdAttendance");
    PlayUntil([&] { return !TakeRewards().empty(); }, 60);
    const auto look = [&] { return SpriteOf(lobby + "Info/Bottom/Buttons/AttendanceButton"); };
    EXPECT_EQ(look(), "guild_btn2");
    Skip(TimeSpan::FromDays(1));
    PlayUntil([&] { return look() != "guild_btn2"; }, 2);

    Data().GuildSystem->attendance_normal_item_id_1_count = 7;
    for (const auto& [percent, flags] : {std::pair(10, 7), std::pair(20, 8), std::pair(100, 14)}) {
        Guilds::Level(10)->guild_coin_ratio_bonus = percent;
        const auto rewards = GuildAttendanceRewards(Model::NormalCheckIn, 10);
        EXPECT_EQ(rewards[0].item_count, flags) << "whole flags only";
        EXPECT_EQ(rewards[1].item_count, 10) << "no flags";
    }
}

TEST_F(GuildMemberTest, TreasuresAreRaisedByThoseWhoLeadAndCanPay) {
    ChangeGuild([](Server::Account& guild) {
        guild.SingleRow("p_guild")["guild_flag"] = 100;
        const std::pair<int, int> levelsAndCosts[] = {{3, 100}, {0, 101}, {2, 30}, {50, 1}, {3, 60}};
        for (int i = 0; const auto& [level, cost] : levelsAndCosts)
            guild["p_guild_treasure"][i++].update({{"treasure_level", level}, {"next_level_cost", cost}});
    });
    const auto open = [&] {
        OpenGuild();
        Tap(lobby + "Info/Bottom/Buttons/TreasureButton");
    };
    const auto shows = [&](int row, const char* button) {
        return Row(treasureRows, row).Find(button)->Showing();
    };
    open();
    const auto disabledPrice = [&](int row) {
        return Row(treasureRows, row).Find("DisableButton/Price/Label")->Get<Label>()->GetColor();
    };
    EXPECT_TRUE(shows(0, "DisableButton")) << "a plain member";
    EXPECT_EQ(disabledPrice(0), Color::Hex(0x343434));
    EXPECT_EQ(disabledPrice(1), Color::Hex(0xd83d45)) << "which the guild can't pay";
    CloseGuild();
    SetOwnTier(Model::GUILD_TIER::VICE_MASTER);
    open();
    Screenshot("Treasures");
    EXPECT_TRUE(shows(0, "UseableButton") && shows(1, "DisableButton") && shows(3, "MaxLevelButton"));
    const auto effects = Column(treasureRows, "Line/Bottom/Effect2");
    EXPECT_THAT(std::span(effects).first(3),
                ElementsAre("Attack + 6%", "Quest gold + 0%", "Member limit + 2"));
    EXPECT_EQ(Data().p_guild_treasure_list[0]->treasure_value, 6) << "whatever was saved with the treasure";
    EXPECT_EQ(effects[4], "Experience saved per level + 30") << "points, as the account level reckons";
    EXPECT_EQ(TextIn(Row(treasureRows, 0), "UseableButton/EffectLabel"), "+2(1)");

    Tap(*Row(treasureRows, 2).Find("UseableButton"));
    EXPECT_EQ(TextOf("PF_CommonYesNo/Panel/Label"), "Raise Long Table by 1?");
    PressBack();
    for (const bool isLost : {true, false}) {
        SetFault(Api("GuildTreasureLevelUp"), isLost ? lost : works);
        Tap(*Row(treasureRows, 0).Find("UseableButton"));
        EXPECT_EQ(TextOf("PF_CommonYesNo/Panel/Label"), "Raise Banner of Valour by 2%?");
        SayYes();
        EXPECT_EQ(TakeMessage(), isLost ? failed : "");
        EXPECT_EQ(TextIn(Row(treasureRows, 0), "Box/LevelLabel"), isLost ? "Lv.3" : "Lv.4");
    }
    EXPECT_EQ(TextOf("GuildTreasurePopup/Panel/Main/FlagCount/Label"), "0");
}

TEST_F(GuildMemberTest, AllReadsWellInJapanese) {
    SetOwnTier(Model::GUILD_TIER::MASTER);
    Preferences::SetText("GameLang", "ja");
    Restart();
    OpenGuild();
    EXPECT_EQ(TextOf("MainPanel/TabButton/LobbyButton/Label"), "ロビー");
    Screenshot("LobbyJa");
    OpenManagement();
    Screenshot("ManagementJa");
    Tap(options + "MemberManagement/SettingButton");
    Screenshot("MembersJa");
    PressBack();
    OpenFood();
    Screenshot("FoodJa");
}
