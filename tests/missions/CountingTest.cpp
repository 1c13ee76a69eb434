#include "RaidTest.h"

#include "engine/Preferences.h"
#include "growth/quest/QuestCtr.h"
#include "server/Calls.h"

/// An ordinary guild member who does, on the game's own screens, each thing that a mission asks for once.
struct CountingTest : RaidTest {
    CountingTest() {
        frameRate = 10;
        Preferences::SetInt("SETTING_DIRECT_ANIMA", 0);
    }

    void CloseAll() {
        for (int left = 40; left > 0 && !IsAllClosed(); --left) PressBack();
        ASSERT_TRUE(IsAllClosed());
    }
    void Summon(const std::string& tab, const std::string& panel) {
        Tap("TopRightInfo/ButtonGacha");
        Tap("Gacha/Button/" + tab);
        Tap("Gacha/" + panel + "/Summon/One/ButtonTicket");
        Play(4.5);
        CloseAll();
    }
    void UseFromBag(int item) {
        constexpr auto grid = "Inventory/Popup/ScrollView/Grid";
        Tap("TopRightInfo/ButtonInventory");
        int index = 0;
        while (Row(grid, index).Find("Background/Icon")->Get<Sprite>()->SpriteName() != std::to_string(item))
            ++index;
        Tap(*Row(grid, index).Find("Background"));
        Tap("Inventory/Detail/Button/OKButton");
        CloseAll();
    }
    void ReceiveMail(const Model::Rewards& rewards) {
        ChangeAccount([&](Server::Account& account) { SendMail(account, {"MAIL_TITLE_EVENT"}, rewards); });
        Tap("TopRightInfo/ButtonMenu");
        Tap("Menu/Popup/Mail");
        Tap("Mail/Popup/AllButton");
        CloseAll();
    }
    void VisitCommunity() {
        Tap("TopRightInfo/ButtonMenu");
        Tap("Menu/Popup/Mission");
        Tap("TabButton/AchievementsButton");
        Tap(*Row("Achievements/Scrollview/Grid", 0).Find("GoCafeButton"));
        CloseAll();
    }
    void RaiseQuest() {
        Tap("BottomUI/Button/ButtonQuest");
        Tap(*At("UI/Quest").GetInChildren<QuestCtr>().front()->object().Find("ButtonLevelUp"));
    }
    void ClearDungeon() {
        Data().r_dungeon_list.front()->battle_time = 5;
        OpenMode("Dungeon");
        EnterDungeon();
        WaitFor("DungeonResult");
        Tap("DungeonResult/ButtonConfirm");
        Play(2);
        CloseAll();
    }
    void WorkForGuild() {
        OpenMode("Guild");
        Tap("MainPanel/Lobby/Info/Bottom/Buttons/AttendanceButton");
        Tap("AttendanceCheckPopup/Panel/Main/Buttons/NormalAttendance");
        while (!CanTap("MainPanel/TabButton/FoodGatheringButton")) PressBack();
        Tap("MainPanel/TabButton/FoodGatheringButton");
        Play(0.8);
        Tap(*Row("FoodGatheringPanel/Expedition/Scrollview/Grid", 0).Find("Buttons/FoodGatheringButton"));
        PressBack();
        Tap("MainPanel/TabButton/MissionButton");
        Tap(*Row("MainPanel/Mission/Scrollview/Grid", 1).Find("GetButton"));
        CloseAll();
    }
    void Raid() {
        SetBattleTime(1);
        OpenLobby();
        BeginFight();
        AwaitResult();
        PressBack();
        PressBack();
        AwaitLobby();
        CloseAll();
    }

    /// The ids of the missions and the names of the events' quests whose count is still 0.
    std::set<std::string> Uncounted() {
        std::set<std::string> left;
        ChangeAccount([&](Server::Account& account) {
            for (const auto& mission : account["p_mission"])
                if (Server::Big(mission, "current_count") == 0) left.insert(mission.at("mission_id").dump());
            const auto& quests = account.content["r_event"];
            const auto nameOf = [&](const Server::Json& quest) {
                const int id = Server::Int(quest, "event_quest_id");
                return Server::Text(Server::GetRow(quests, "event_quest_id", id), "event_quest_name_tk");
            };
            for (const auto& quest : account["p_event"]) left.insert(nameOf(quest));
            for (const auto& quest : account["p_event"])
                if (Server::Int(quest, "cur_cnt") > 0) left.erase(nameOf(quest));
        });
        return left;
    }
};

TEST_F(CountingTest, EveryMissionIsCountedBySomethingThatThePlayerDoes) {
    constexpr int attackerTicket = 710201, defenderTicket = 710208;
    Skip(TimeSpan::FromDays(1)); // the second day has the kinds of quests that the first lacks
    PlayUntil([] { return Data().p_reset->reset_time > ServerNow(); }, 90);
    Play(1);
    for (const int item : {Item::MemoryChest, attackerTicket, defenderTicket}) UseFromBag(item);
    Summon("ButtonAttacker", "AttackerSummon");
    Summon("ButtonDeffender", "DeffenderSummon");
    Summon("ButtonAncient", "AcientSummon");
    ReceiveMail({{attackerTicket, 1}, {defenderTicket, 1}, {Item::FrogCoin, 5}, {Item::Dia, 1}});
    VisitCommunity();
    RaiseQuest();
    for (const int item : {Item::Gold, Item::Elixir}) SetBalance(item, 0); // large balances hold back gains
    PlayUntil([&] { return Balance(Item::Elixir) > 0; });
    ClearDungeon();
    WorkForGuild();
    Raid();
    OpenMode("Arena");
    Challenge("Linnet");
    Sync();

    // This one counts at a claim, which the events' tests play.
    EXPECT_THAT(Uncounted(), testing::ElementsAre("r_event_day_all"));
}
