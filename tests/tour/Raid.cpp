/*
 * Pictures the guild raid in two tests: the lobby with its popups, rankings and choice of units,
 * then the battle up to its rewards. Both edit the game's data between steps to reach states that
 * play would bring about slowly or by chance.
 */
#include "RaidTest.h"
#include "Tour.h"

using RaidTour = Tour<RaidTest>;
IN_EACH_LANGUAGE(RaidTour);

TEST_P(RaidTour, Lobby) {
    Tap("BottomUI/Button/ButtonContents");
    CheckScreen("ContentsInRaid");
    OpenMode("Guild");
    Open("MainPanel/Lobby/Raid/Banner", "RaidLobby");
    // Only the first entry names std::pair; the element type is deduced from it, and the braced
    // ones follow.
    for (const auto& [button, name] : {std::pair("HelpBtn", "RaidHelp"),
                                       {"BossInfo/InfoBtn", "RaidSkills"},
                                       {"Ticket/BuyBtn", "RaidTicket"}}) {
        Open(lobby + button, name);
        PressBack();
    }
    Open(lobby + "RewardBtn", "RaidGuildPrizes");
    OpenTabs({{"RewardPopup/Popup/MenuTap/GuildIn", "RaidPlayerPrizes"},
              {"RewardPopup/Popup/MenuTap/Reward", "RaidBossPrizes"}});
    PressBack();
    // Emptied before the popup opens, to picture the tab without champions. Below, the current
    // ranking stands in, and a second tap on the tab shows it.
    Data().before_guild_ranking_list.clear();
    Open(lobby + "RankBtn", "RaidGuilds");
    OpenTabs({{"RankPopup/Popup/MenuTap/Inner", "RaidMembers"},
              {"RankPopup/Popup/MenuTap/User", "RaidPlayers"},
              {"RankPopup/Popup/MenuTap/Before", "RaidNoChampions"}});
    Data().before_guild_ranking_list = Data().guild_ranking_list;
    Tap("RankPopup/Popup/MenuTap/Before");
    CheckScreen("RaidChampions");
    PressBack();

    Open(lobby + "StartBtn", "RaidChoiceEmpty");
    PressBack();
    ChooseUnits();
    CheckScreen("RaidChoice");
    PressBack();
    PressBack();
    // Skips exactly the time left until the raid closes; the lobby must be opened anew to show
    // that.
    Skip(Data().b_guild_raid_data->close_time - ServerNow());
    OpenLobby();
    CheckScreen("RaidResting");
}

TEST_P(RaidTour, Battle) {
    OpenLobby();
    SetBattleTime(3);
    ChooseUnits();
    Join();
    WaitFor("RaidStart/DungeonBoss");
    CheckScreen("RaidWarning");
    // Waits for the clock's text rather than a fixed time, so that the picture shows the same
    // second in each run.
    PlayUntil([&] { return TextOf("GuildRaid/Time/Label") == "00:01"; }, 20);
    CheckScreen("RaidBattle");
    Data().p_guild_raid_boss->hp = 1; // so that the display shows the boss as beaten
    PlayUntil([&] { return IsShown(display + "LastCutIn"); });
    Play(0.7);
    CheckScreen("RaidCutIn");
    AwaitResult();
    CheckScreen("RaidResult");
    PressBack();
    CheckScreen("RaidReward");
    PressBack();
    CheckScreen("RaidBossFelled");
    PressBack();
    AwaitLobby();

    SetBalance(Item::RaidTicket, 1);
    BeginFight();
    // Must happen during the fight, as it is this that leads to the other result.
    AnotherMemberKillsTheBoss();
    WaitFor(display + "Result2");
    CheckScreen("RaidTooLate");
}
