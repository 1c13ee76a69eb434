#include "battle/HeroCtr.h"

#include "battle/BattleSceneManager.h"
#include "core/state/DataManager.h"
#include "net/DataUpdateManager.h"
#include "shell/MainSceneState.h"

COMPONENT(HeroCtr);

void HeroCtr::OnCreate() {
    UnitCtr::OnCreate();
    const Object& group = *object().Parent();
    friendAnimation1 = group.Find("Friend_0")->Get<Skeleton>();
    friendAnimation2 = group.Find("Friend_1")->Get<Skeleton>();
}

void HeroCtr::SetUnit() {
    battle_unit = std::make_shared<Model::battle_unit>();
    SetFriend();
    AttackEffectSet();
    const auto strengthen = [this] {
        StatCal(false, true);
        SaveStats();
    };
    strengthen();
    // The login brought the strength of the level that the server knew then. This asks for the present one's.
    DataUpdateManager::Ins().GetSaveStatInfo({this, strengthen});
}

void HeroCtr::SetFriend() { p_unit_list = BattleSceneManager::Ins().joinUnitList; }

std::vector<Skeleton*> HeroCtr::Partners() const {
    std::vector<Skeleton*> partners{friendAnimation1.Get()};
    if (mainScene.mode == Mode::GuildRaid || p_unit_list.size() > 1)
        partners.push_back(friendAnimation2.Get());
    return partners;
}

void HeroCtr::React(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    switch (type) {
    case ORVAN_DPS_ABLE:
        isORVAN_DPS = true;
        break;
    case ORVAN_DPS_ATTACK:
        isORVAN_DPS = false;
        OrvanDps();
        break;
    case ANIMARISE_READY:
        isAnimaRiseReady = !isAnimaRise;
        break;
    case ANIMARISE_USE:
        if (sender != this) break;
        BasicStatCal();
        Post(ORVAN_INFO_UPDATE_LEVELUP, this, {battle_unit});
        break;
    case ANIMARISE_END:
        isAnimaRise = false;
        animariseEffect->End();
        StatCal(false, false);
        break;
    case NEXT_CONTINENT:
    case NEXT_STAGE:
        NextStageEffect();
        break;

    case ORVAN_LEVEL_UP: // the reply has brought the new strength
        Data().AllOption();
        BasicStatCal();
        FillHp();
        Post(ORVAN_INFO_UPDATE_LEVELUP, this, {battle_unit});
        // The reply's strength lacks the levels from options that the server hasn't heard of yet.
        if (DataUpdateManager::Ins().IsReportingOptions()) StatCal(true, false);
        break;
    case ORVAN_ENHANCE_UP:
    case ORVAN_EVOLUTION:
        StatCal(false, true);
        SaveStats();
        break;
    case EQUIP_SKILL_CAL_COMPLETE_BUY:
    case GOLEMDUNGEON_JOIN:
    case GOLEMDUNGEON_END:
    case EXPEDITION_JOIN:
    case EXPEDITION_END:
    case GUILDRAID_BATTLE_END_MAP_CHANGE:
        StatCal(false, true);
        break;
    case UNIT_OPTION_CAL_COMPLETE:
    case COSTUME_CAL_COMPLETE:
    case ANCIENT_EQUIP_SET_CAL_COMPLETE:
    case EQUIP_REMODELING_CAL_COMPLETE:
        StatCal(true, true);
        break;
    case UNIT_OPTION_CAL_COMPLETE_LIST:
        UnitStatCal(parameters[0].List<State::OPTION>());
        break;
    case TREASURE_CAL_COMPLETE:
    case GUILD_TREASURE_UPDATE:
    case ORVAN_SKILL_CAL_COMPLETE:
    case EQUIP_SKILL_CAL_COMPLETE:
    case ARTIFACT_CAL_COMPLETE:
    case BUILD_NOW_COMPLETE_RESULT:
        StatCal(State::OPTION(parameters[0].Int()), true);
        break;

    case GUILDRAID_JOIN:
        CancelAnimaRise();
        StatCal(false, true);
        Post(GUILDRAID_ORVAN_HP_UPDATE, this, {battle_unit->hp, battle_unit->maxhp});
        break;
    case GUILDRAID_BATTLE_END:
        for (Skeleton* each : Side()) each->Play("Idle", true);
        break;
    default:
        break;
    }
    UnitCtr::React(type, sender, parameters);
}
