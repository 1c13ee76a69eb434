#include "RaidTest.h"
#include "Tour.h"

using RaidTour = Tour<RaidTest>;
IN_EACH_LANGUAGE(RaidTour);

TEST_P(RaidTour, Lobby) {
    OpenMode("Guild");
    Open("MainPanel/Lobby/Raid/Banner", "RaidLobby");
    for (const auto& [button, sight] : {std::pair("HelpBtn", "RaidHelp"),
                                        {"BossInfo/InfoBtn", "RaidSkills"},
                                        {"Ticket/BuyBtn", "RaidTicket"}}) {
        Open(lobby + button, sight);
        PressBack();
    }
    Open(lobby + "RewardBtn", "RaidGuildPrizes");
    OpenTabs({{"RewardPopup/Popup/MenuTap/GuildIn", "RaidPlayerPrizes"},
              {"RewardPopup/Popup/MenuTap/Reward", "RaidBossPrizes"}});
    PressBack();
    Open(lobby + "RankBtn", "RaidGuilds");
    OpenTabs({{"RankPopup/Popup/MenuTap/Inner", "RaidMembers"},
              {"RankPopup/Popup/MenuTap/User", "RaidPlayers"},
              {"RankPopup/Popup/MenuTap/Before", "RaidNoChampions"}});
    Data().before_guild_ranking_list = Data().guild_ranking_list;
    Tap("RankPopup/Popup/MenuTap/Before");
    See("RaidChampions");
    PressBack();

    Open(lobby + "StartBtn", "RaidChoiceEmpty");
    PressBack();
    ChooseUnits();
    See("RaidChoice");
    PressBack();
    PressBack();
    Skip(Data().b_guild_raid_data->close_time - ServerNow());
    OpenLobby();
    See("RaidResting");
}
