#pragma once

#include "EventCount.h"
#include "FightTest.h"
#include "server/Guild.h"
#include "server/Seasons.h"

/// A member of a guild, with the steps through the raid's screens.
struct RaidTest : FightTest {
    static inline const std::string lobby = "RaidMainPopup/", choice = "RaidUnitSelectPopup/",
                                    cards = choice + "ScrollView/Grid", display = "UI/GuildRaid/";

    static inline const std::string joinCall = "api/GuildRaid/GuildRaidJoinEX",
                                    resultCall = "api/GuildRaid/GuildRaidBossResultEX",
                                    buyCall = "api/Guild/BuyGuildRaidTicketEX";

    explicit RaidTest(const std::string& start = "member")
        : FightTest(start) {}

    /// Closes the popups that a new day or the return has opened.
    void CloseReturnPopups() {
        if (IsShown("PF_OfflinePopup")) Tap("PF_OfflinePopup/Popup/GetButton");
        for (int presses = 0; presses < 3 && IsShown("CenterUI/ItemGetPopUp"); ++presses) PressBack();
    }
    void OpenLobby() {
        CloseReturnPopups();
        if (!IsShown("UI/Guild")) OpenMode("Guild");
        Tap("MainPanel/Lobby/Raid/Banner");
    }
    /// Chooses the first attacker and the first defender, from the lobby.
    void ChooseUnits() {
        Tap(lobby + "StartBtn");
        Tap(Row(cards, 0));
        Tap(choice + "OrvanInfo/DefUnit");
        Tap(Row(cards, 0));
    }
    void Join() {
        Tap(choice + "StartBtn");
        SayYes();
    }
    /// Starts a battle from the lobby, and plays until the boss's entrance is over.
    void BeginFight() {
        ChooseUnits();
        const EventCount begun{GUILDRAID_APPEAR_EFFECT_END};
        Join();
        PlayUntil([&] { return begun() > 0; }, 20);
    }
    static void SetBattleTime(int seconds) {
        for (const auto& raid : Data().r_guild_raid_list) raid->battle_time = seconds;
    }
    void AwaitResult() {
        PlayUntil([&] { return IsShown(display + "Result"); }, 150);
        Play(0.6);
    }
    void AwaitLobby() {
        PlayUntil([&] { return IsShown("RaidMainPopup"); }, 10);
        Play(0.7);
    }
    void ExpectLobbyAlive() {
        for (const char* button : {"Title/CloseButton", "RankBtn", "RewardBtn", "HelpBtn", "BossInfo/InfoBtn",
                                   "Ticket/BuyBtn", "StartBtn"})
            EXPECT_TRUE(CanTap(lobby + button)) << button;
    }

    void ChangeGuild(const std::function<void(Server::Account&)>& change) {
        ChangeAccount([&](Server::Account& player) { change(*Server::GuildOf(player)); });
    }
    void AnotherMemberKillsTheBoss() {
        ChangeGuild([](Server::Account& guild) {
            Server::HitRaidBoss(guild, Data().Guild->guild_master_uid,
                                Server::Big(guild.SingleRow("p_guild_raid_boss"), "hp"));
        });
    }
};
