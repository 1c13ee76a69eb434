/*
 * Walks through the arena, the dungeons, the expeditions, the explorations and the hideout, and
 * checks the screens on the way. Open and OpenTabs serve where a screen can be opened repeatedly,
 * and also look for leaks; TapAndCheck and WaitAndCheck check just once. Changed data, such as a
 * single hit point or a short battle time, and posted events bring the fights to their ends
 * quickly. The order of steps matters: later ones use what earlier ones have fought, bought or
 * started.
 */
#include "FightTest.h"
#include "Tour.h"
#include "battle/modes/ArenaFight.h"
#include "net/Define.h"

struct ModesTour : Tour<FightTest> {
    void OpenFromContents(const std::string& entry, const std::string& name) {
        Tap("BottomUI/Button/ButtonContents");
        Open("Contents/List/" + entry, name);
    }
    // Checks once, without the closing and reopening that Open does, as many of these taps spend
    // or start something. It hides the private TapAndCheck of ScreenChecker, which takes a path.
    void TapAndCheck(Object& button, const std::string& name) {
        Tap(button);
        CheckScreen(name);
    }
    void WaitAndCheck(const std::string& path, const std::string& name) {
        WaitFor(path);
        CheckScreen(name);
    }
    // Hides the global function of the same name, which is why the call needs its leading colons.
    static void Post(EVENT_TYPE type) { ::Post(type, nullptr); }
    // Looks the fight up at each call, so it can be used only while a duel is on.
    static ArenaFight& Duel() { return *BattleSceneManager::Ins().object().Get<ArenaFight>(); }
};
IN_EACH_LANGUAGE(ModesTour);

TEST_P(ModesTour, Arena) {
    OpenFromContents("Arena", "Arena");
    // The last tab leads back to the list of opponents, from which the next steps go on.
    OpenTabs({{"Arena/Button/ArenaRecord", "ArenaNoRecords"},
              {"Arena/Button/ArenaRanking", "ArenaRanking"},
              {"Arena/Button/ArenaBattle", "Arena"}});
    Open("ArenaList/SpriteInfo", "ArenaDailyRewards");
    TapAndCheck(At("ArenaInfo/TapButton/WeeklyButton"), "ArenaWeeklyRewards");
    PressBack();

    TapAndCheck(*Opponent("Bram").Find("ButtonBattle"), "ArenaOpponent");
    Tap("Popup/ArenaBattle/ButtonBattle");
    Play(3.5);
    CheckScreen("Duel");
    // With one hit point left the next hit decides the duel. Here the defender falls and the
    // player wins; below, the attacker gets the 1 and the player loses.
    Duel().unitCtr_ArenaDeffender->battle_unit->hp = 1;
    WaitAndCheck("ArenaWinResult", "DuelWon");
    PressBack();
    Challenge("Maren");
    Duel().unitCtr_ArenaAttacker->battle_unit->hp = 1;
    WaitAndCheck("ArenaLoseResult", "DuelLost");
    PressBack();
    TapAndCheck(At("Arena/Button/ArenaRecord"), "ArenaRecords");
}

TEST_P(ModesTour, Dungeon) {
    // Longer than the 2 seconds played below plus the 0.3 of CheckScreen, so that the picture
    // still shows the fight, but short enough to wait for the result.
    Data().r_dungeon_list.front()->battle_time = 3;
    Data().r_dungeon_list.at(2)->need_chapter_id = Data().r_stage_list.back()->chapter_id;
    OpenFromContents("Dungeon", "Dungeon");
    TapAndCheck(Level(0, "ButtonJoin"), "DungeonJoin");
    Tap("DungeonJoin/ButtonJoin");
    // Kills 0, 10, 20 and so on up to 110 are the crystal ones: 12 of them, and 108 others.
    for (int kill = 0; kill < 120; ++kill) Post(kill % 10 ? GOLEM_KILL : CRISTALGOLEM_KILL); // wide numbers
    Play(2);
    CheckScreen("DungeonFight");
    WaitAndCheck("DungeonResult", "DungeonResult");
    PressBack();
    TapAndCheck(Level(0, "ButtonSweep10"), "DungeonSweep");
    TapAndCheck(At("DungeonSweep/ButtonSweep"), "DungeonSwept");
    PressBack();
    CheckScreen("DungeonAdverts");
}

TEST_P(ModesTour, Expedition) {
    const std::string result = "ExpeditionBattle/Popup/ExpeditionResult";
    Data().r_expedition_list.at(0)->foe_hp = "1";
    // A 1 with 20 zeros is more than 64 bits hold, and no hit ends this fight before its picture.
    // The foe above, with 1, falls at once.
    Data().r_expedition_list.at(1)->foe_hp = "1" + std::string(20, '0');
    OpenFromContents("Expedition", "ExpeditionFirst");
    Open("CurExpedition/ButtonJoin", "ExpeditionJoin");
    Tap("ExpeditionJoin/ButtonJoin");
    WaitAndCheck(result, "ExpeditionCleared");
    PressBack();
    CheckScreen("Expedition");

    EnterExpedition();
    Play(2);
    CheckScreen("ExpeditionFight");
    // Ends the fight by its event instead of playing until the time is up.
    Post(EXPEDITION_TIMEOVER);
    WaitAndCheck(result, "ExpeditionTimeOver");
    PressBack();
    Open("BeforeExpedition/ButtonSweep10", "ExpeditionSweep");
    TapAndCheck(At("ExpeditionSweep/ButtonSweep"), "ExpeditionSwept");
    PressBack();
    CheckScreen("ExpeditionAdverts");
}

TEST_P(ModesTour, Exploration) {
    const auto in = [&](int slot, std::string_view path) -> Object& {
        return *Row("Explore/List/Table", slot).Find(path);
    };
    // Takes the first unit of the list and the given row of times, but doesn't start: slot 0 is
    // later pictured ready beside the running slot 1.
    const auto choose = [&](int slot, int time) {
        TapAndCheck(in(slot, "Open/UnitSelect"), "ExploreUnits");
        Tap(Row("Explore/UnitList/ScrollView/Table", 0));
        TapAndCheck(in(slot, "Open/TimeSelect"), "ExploreTimes");
        Tap(Row("Popup/TimeSelect/Time", time));
    };
    SetBalance(Item::Dia, 3100);
    // Still lasts 12.5 hours after the 12 hours that are skipped below.
    Data().p_buff->explore_buff = ServerNow().AddDays(1).AddMinutes(30);
    OpenFromContents("Explore", "Explore");
    TapAndCheck(in(0, "Open/GetReward/ButtonHelp"), "ExploreHelp");
    PressBack();
    // Slot 1 shows its lock until it is bought, so this must come before choose(1, 2).
    Tap(in(1, "Lock/ButtonBuy"));
    choose(1, 2);
    Tap(in(1, "Open/ButtonStart"));
    choose(0, 0);
    CheckScreen("ExploreRunning");
    TapAndCheck(in(1, "Explore/ButtonStop"), "ExploreCancel");
    PressBack();

    // Marks both units as taken, so that the choice for slot 0 has none to offer.
    for (const int unit : {111001, 112001}) Data().p_unit_list.Find(unit)->is_join = 1;
    TapAndCheck(in(0, "Open/UnitSelect/PF_Unit"), "ExploreNoUnit");
    PressBack();
    Skip(TimeSpan::FromHours(12));
    Play(3);
    CheckScreen("ExploreComplete");
    Give(State::OPTION::EXPLORE_TIME_ADDREWARD_APPEAR, 100);
    TapAndCheck(in(1, "Explore/ButtonReward"), "ExploreReward");
}

TEST_P(ModesTour, HideOut) {
    const auto in = [&](std::string_view path) -> Object& {
        return *Row("BuilderPopup/ScrollView/Table", 0).Find(path);
    };
    // One test for either side of the required level: 149 is still refused, 170 gets in.
    Data().p_account->player_level = 149;
    TapAndCheck(At("OrvanInfo/Button/Expedition"), "HideOutLocked");
    Data().p_account->player_level = 170;
    Tap("OrvanInfo/Button/Level");
    TapAndCheck(At("OrvanInfo/Button/Expedition"), "HideOutEmpty");
    Open("HideOut/ButtonHelp", "HideOutInfo");
    PressBack();

    Tap(Row("HideOut/Tab/Table", 0));
    Open("BuilderPopup/ScrollView/Table/Builder/ButtonBuy", "BuilderBuy");
    TapAndCheck(At("BuilderBuyPopup/ButtonBuy"), "Builders");
    TapAndCheck(in("ButtonEnhance"), "BuilderEnhance");
    PressBack();
    TapAndCheck(in("Info/Material/Change"), "MaterialChange");
    TapAndCheck(At("ConsumMaterialChangePopup/ButtonComplete"), "MaterialChanged");
    PressBack();
    TapAndCheck(in("Info/Effect/Change"), "EffectChange");
    TapAndCheck(At("GetEffectChangePopup/ButtonComplete"), "EffectChanged");
    // No closes just the question; the popup beneath it needs the back key.
    TapAndCheck(At("GetEffectChangePopup/ButtonComplete2"), "EffectChangeQuestion");
    SayNo();
    PressBack();

    Define::Ins().server_type = State::SERVER_TYPE::GLOBAL_DEV; // the edition with the builders' adverts
    TapAndCheck(in("ButtonBuildStart"), "BuildStart");
    TapAndCheck(At("BuildStartPopup/ButtonStart"), "BuilderRunning");
    SetBalance(Item::Dia, 1);
    TapAndCheck(in("Running/ButtonComplete"), "BuildAtOnce");
    TapAndCheck(At("NowBuildCompletePopup/ButtonComplete2"), "BuilderFinished");
    Tap(in("ButtonConfirm"));
    PressBack();
    CheckScreen("HideOut");
}
