// The hero's numbers after whatever they depend on has changed.

#include "battle/HeroStats.h"
#include "battle/UnitCtr.h"
#include "core/state/DataManager.h"
#include "core/state/OptionSums.h"
#include "net/DataUpdateManager.h"

#include <algorithm>

using enum State::BUFF;

using State::OPTION;

void UnitCtr::BasicStatCal() {
    const auto strength = [this](State::BUFF buff) {
        const Model::battle_buff* found = BuffExistCheck(buff);
        return found ? found->value1 : 0;
    };
    CalculateHeroStats(*battle_unit, {.isAnimaRise = isAnimaRise,
                                      .isExpedition = isExpedition,
                                      .isGuildRaid = isGuildRaid,
                                      .paralysis = strength(PARALYSIS),
                                      .fever = strength(FEVER)});
    AttackEffectSpeed(battle_unit->battle_attackSpeed);
}

void UnitCtr::FillHp() { battle_unit->hp = battle_unit->maxhp; }

void UnitCtr::SaveStats() { DataUpdateManager::Ins().SaveOptionInfo(battle_unit->attack + battle_unit->hp); }

void UnitCtr::GetStats(Call<> end) { DataUpdateManager::Ins().GetSaveStatInfo(LevelWithOptions(), end); }

void UnitCtr::StatCal(bool isLevelUp, bool isHpUpdate) {
    DataManager::Ins().AllOption();
    const auto refresh = [this, isHpUpdate] {
        BasicStatCal();
        if (isHpUpdate) FillHp();
    };
    if (isLevelUp)
        GetStats({this, [this, refresh] {
                      refresh();
                      SaveStats();
                      Post(ORVAN_INFO_UPDATE, {battle_unit});
                  }});
    refresh(); // with the strength held so far
    Post(ORVAN_INFO_UPDATE, {battle_unit});
}

void UnitCtr::StatCal(OPTION option, bool dataSave) {
    DataManager::Ins().AllOption();
    const auto tell = [this, option, dataSave] {
        if (dataSave) SaveStats();
        Post(ORVAN_INFO_UPDATE_OPTION, {battle_unit, option});
    };
    if (option == OPTION::ORVAN_LEVEL_UP) {
        GetStats({this, [this, tell] {
                      BasicStatCal();
                      FillHp();
                      tell();
                  }});
    } else if (Common::isOptionBattleStat(option)) {
        BasicStatCal();
        FillHp();
    }
    tell();
}

void UnitCtr::UnitStatCal(const std::vector<OPTION>& optionlist) {
    DataManager::Ins().AllOption();
    const Call<> refresh{this, [this, optionlist] {
                             BasicStatCal();
                             FillHp();
                             SaveStats();
                             for (OPTION option : optionlist)
                                 Post(ORVAN_INFO_UPDATE_OPTION, {battle_unit, option});
                         }};
    if (std::ranges::find(optionlist, OPTION::ORVAN_LEVEL_UP) == optionlist.end())
        refresh();
    else
        GetStats(refresh);
}
