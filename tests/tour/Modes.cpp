#include "FightTest.h"
#include "Tour.h"
#include "battle/modes/ArenaFight.h"
#include "net/Define.h"

struct ModesTour : Tour<FightTest> {
    void OpenFromContents(const std::string& entry, const std::string& sight) {
        Tap("BottomUI/Button/ButtonContents");
        Open("Contents/List/" + entry, sight);
    }
    void TapAndSee(Object& button, const std::string& sight) {
        Tap(button);
        See(sight);
    }
    void WaitAndSee(const std::string& path, const std::string& sight) {
        WaitFor(path);
        See(sight);
    }
    static void Post(EVENT_TYPE type) { ::Post(type, nullptr); }
    static ArenaFight& Duel() { return *BattleSceneManager::Ins().object().Get<ArenaFight>(); }
};
IN_EACH_LANGUAGE(ModesTour);

TEST_P(ModesTour, Arena) {
    OpenFromContents("Arena", "Arena");
    OpenTabs({{"Arena/Button/ArenaRecord", "ArenaNoRecords"},
              {"Arena/Button/ArenaRanking", "ArenaRanking"},
              {"Arena/Button/ArenaBattle", "Arena"}});
    Open("ArenaList/SpriteInfo", "ArenaDailyRewards");
    TapAndSee(At("ArenaInfo/TapButton/WeeklyButton"), "ArenaWeeklyRewards");
    PressBack();

    TapAndSee(*Opponent("Bram").Find("ButtonBattle"), "ArenaOpponent");
    Tap("Popup/ArenaBattle/ButtonBattle");
    Play(3.5);
    See("Duel");
    Duel().unitCtr_ArenaDeffender->battle_unit->hp = 1;
    WaitAndSee("ArenaWinResult", "DuelWon");
    PressBack();
    Challenge("Maren");
    Duel().unitCtr_ArenaAttacker->battle_unit->hp = 1;
    WaitAndSee("ArenaLoseResult", "DuelLost");
    PressBack();
    TapAndSee(At("Arena/Button/ArenaRecord"), "ArenaRecords");
}

TEST_P(ModesTour, Dungeon) {
    Data().r_dungeon_list.front()->battle_time = 3;
    Data().r_dungeon_list.at(2)->need_chapter_id = Data().r_stage_list.back()->chapter_id;
    OpenFromContents("Dungeon", "Dungeon");
    TapAndSee(Level(0, "ButtonJoin"), "DungeonJoin");
    Tap("DungeonJoin/ButtonJoin");
    for (int kill = 0; kill < 120; ++kill) Post(kill % 10 ? GOLEM_KILL : CRISTALGOLEM_KILL); // wide numbers
    Play(2);
    See("DungeonFight");
    WaitAndSee("DungeonResult", "DungeonResult");
    PressBack();
    TapAndSee(Level(0, "ButtonSweep10"), "DungeonSweep");
    TapAndSee(At("DungeonSweep/ButtonSweep"), "DungeonSwept");
    PressBack();
    See("DungeonAdverts");
}

TEST_P(ModesTour, Expedition) {
    const std::string result = "ExpeditionBattle/Popup/ExpeditionResult";
    Data().r_expedition_list.at(0)->foe_hp = "1";
    Data().r_expedition_list.at(1)->foe_hp = "1" + std::string(20, '0');
    OpenFromContents("Expedition", "ExpeditionFirst");
    Open("CurExpedition/ButtonJoin", "ExpeditionJoin");
    Tap("ExpeditionJoin/ButtonJoin");
    WaitAndSee(result, "ExpeditionCleared");
    PressBack();
    See("Expedition");

    EnterExpedition();
    Play(2);
    See("ExpeditionFight");
    Post(EXPEDITION_TIMEOVER);
    WaitAndSee(result, "ExpeditionTimeOver");
    PressBack();
    Open("BeforeExpedition/ButtonSweep10", "ExpeditionSweep");
    TapAndSee(At("ExpeditionSweep/ButtonSweep"), "ExpeditionSwept");
    PressBack();
    See("ExpeditionAdverts");
}

TEST_P(ModesTour, Exploration) {
    const auto in = [&](int slot, std::string_view path) -> Object& {
        return *Row("Explore/List/Table", slot).Find(path);
    };
    const auto choose = [&](int slot, int time) {
        TapAndSee(in(slot, "Open/UnitSelect"), "ExploreUnits");
        Tap(Row("Explore/UnitList/ScrollView/Table", 0));
        TapAndSee(in(slot, "Open/TimeSelect"), "ExploreTimes");
        Tap(Row("Popup/TimeSelect/Time", time));
    };
    SetBalance(Item::Dia, 3100);
    Data().p_buff->explore_buff = ServerNow().AddDays(1).AddMinutes(30);
    OpenFromContents("Explore", "Explore");
    TapAndSee(in(0, "Open/GetReward/ButtonHelp"), "ExploreHelp");
    PressBack();
    Tap(in(1, "Lock/ButtonBuy"));
    choose(1, 2);
    Tap(in(1, "Open/ButtonStart"));
    choose(0, 0);
    See("ExploreRunning");
    TapAndSee(in(1, "Explore/ButtonStop"), "ExploreCancel");
    PressBack();

    for (const int unit : {111001, 112001}) Data().p_unit_list.Find(unit)->is_join = 1;
    TapAndSee(in(0, "Open/UnitSelect/PF_Unit"), "ExploreNoUnit");
    PressBack();
    Skip(TimeSpan::FromHours(12));
    Play(3);
    See("ExploreComplete");
    Give(State::OPTION::EXPLORE_TIME_ADDREWARD_APPEAR, 100);
    TapAndSee(in(1, "Explore/ButtonReward"), "ExploreReward");
}

TEST_P(ModesTour, HideOut) {
    const auto in = [&](std::string_view path) -> Object& {
        return *Row("BuilderPopup/ScrollView/Table", 0).Find(path);
    };
    Data().p_account->player_level = 149;
    TapAndSee(At("OrvanInfo/Button/Expedition"), "HideOutLocked");
    Data().p_account->player_level = 170;
    Tap("OrvanInfo/Button/Level");
    TapAndSee(At("OrvanInfo/Button/Expedition"), "HideOutEmpty");
    Open("HideOut/ButtonHelp", "HideOutInfo");
    PressBack();

    Tap(Row("HideOut/Tab/Table", 0));
    Open("BuilderPopup/ScrollView/Table/Builder/ButtonBuy", "BuilderBuy");
    TapAndSee(At("BuilderBuyPopup/ButtonBuy"), "Builders");
    TapAndSee(in("ButtonEnhance"), "BuilderEnhance");
    PressBack();
    TapAndSee(in("Info/Material/Change"), "MaterialChange");
    TapAndSee(At("ConsumMaterialChangePopup/ButtonComplete"), "MaterialChanged");
    PressBack();
    TapAndSee(in("Info/Effect/Change"), "EffectChange");
    TapAndSee(At("GetEffectChangePopup/ButtonComplete"), "EffectChanged");
    TapAndSee(At("GetEffectChangePopup/ButtonComplete2"), "EffectChangeQuestion");
    SayNo();
    PressBack();

    Define::Ins().server_type = State::SERVER_TYPE::GLOBAL_DEV; // the edition with the builders' adverts
    TapAndSee(in("ButtonBuildStart"), "BuildStart");
    TapAndSee(At("BuildStartPopup/ButtonStart"), "BuilderRunning");
    SetBalance(Item::Dia, 1);
    TapAndSee(in("Running/ButtonComplete"), "BuildAtOnce");
    TapAndSee(At("NowBuildCompletePopup/ButtonComplete2"), "BuilderFinished");
    Tap(in("ButtonConfirm"));
    PressBack();
    See("HideOut");
}
