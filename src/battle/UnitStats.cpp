// Works out the hero's numbers anew, reports them to the server and tells the screens.

#include "battle/HeroCtr.h"
#include "battle/HeroStats.h"
#include "core/state/DataManager.h"
#include "core/state/OptionSums.h"
#include "net/DataUpdateManager.h"

#include <algorithm>

using enum State::BUFF;

using State::OPTION;

// Changes battle_unit in place. A buff that the hero doesn't have counts as strength 0.
// AttackEffectSpeed comes last because it takes the attack speed that has just been worked out.
void HeroCtr::BasicStatCal() {
    const auto strength = [this](State::BUFF buff) {
        const Model::battle_buff* found = BuffExistCheck(buff);
        return found ? found->value1 : 0;
    };
    CalculateHeroStats(*battle_unit, {.isAnimaRise = isAnimaRise,
                                      .mode = mainScene.mode,
                                      .paralysis = strength(PARALYSIS),
                                      .fever = strength(FEVER)});
    AttackEffectSpeed(battle_unit->battle_attackSpeed);
}

void HeroCtr::SaveStats() { DataUpdateManager::Ins().SaveOptionInfo(AttackPower()); }

void HeroCtr::StatCal(bool isLevelUp, bool isHpUpdate) {
    Data().AllOption();
    OrvanDps(); // the equipment may be new
    const auto refresh = [this, isHpUpdate](bool dataSave) {
        BasicStatCal();
        if (isHpUpdate) FillHp();
        if (dataSave) SaveStats();
        Post(ORVAN_INFO_UPDATE, this, {battle_unit});
    };
    // The callback holds its own copy of refresh, since the local one is gone when the reply
    // comes. That later pass is the one that saves; the immediate pass below recalculates and
    // posts without saving.
    if (isLevelUp) DataUpdateManager::Ins().GetSaveStatInfo({this, [refresh] { refresh(true); }});
    refresh(false); // until then with the strength known so far
}

void HeroCtr::StatCal(OPTION option, bool dataSave) {
    Data().AllOption();
    const auto refresh = [this, option, dataSave](bool hasChanged) {
        if (hasChanged) {
            BasicStatCal();
            FillHp();
        }
        if (dataSave) SaveStats();
        Post(ORVAN_INFO_UPDATE_OPTION, this, {battle_unit, option});
    };
    const bool isLevelUp = option == OPTION::ORVAN_LEVEL_UP;
    if (isLevelUp) DataUpdateManager::Ins().GetSaveStatInfo({this, [refresh] { refresh(true); }});
    // For ORVAN_LEVEL_UP this first pass leaves numbers and hit points alone, and the pass after
    // the reply recalculates them, so listeners get the event twice. Other options recalculate
    // here if they are battle stats.
    refresh(!isLevelUp && Common::isOptionBattleStat(option));
}

void HeroCtr::UnitStatCal(const std::vector<OPTION>& optionlist) {
    Data().AllOption();
    const auto refresh = [this, optionlist] {
        BasicStatCal();
        FillHp();
        SaveStats();
        for (OPTION option : optionlist) Post(ORVAN_INFO_UPDATE_OPTION, this, {battle_unit, option});
    };
    // Unlike in StatCal, a level-up in the list holds everything back until the reply. The whole
    // list costs one recalculation, followed by one event per entry.
    if (std::ranges::find(optionlist, OPTION::ORVAN_LEVEL_UP) == optionlist.end()) return refresh();
    DataUpdateManager::Ins().GetSaveStatInfo({this, refresh});
}
