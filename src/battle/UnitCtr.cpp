#include "battle/UnitCtr.h"

#include "battle/BattleSceneManager.h"
#include "core/state/DataManager.h"
#include "engine/Random.h"
#include "shell/EffectManager.h"
#include "shell/LoadAssetBundle.h"
#include "shell/MainSceneState.h"
#include "shell/PrefabManager.h"

using enum State::PlAYER_TYPE;

COMPONENT(UnitCtr);

void UnitCtr::OnCreate() {
    skelAni = object().Get<Skeleton>();
    Bind(trnDmage, "Damage");
    Bind(animariseEffect, "Anima_rize");
    const Object& group = *object().Parent();
    friendAnimation1 = group.Find("Friend_0")->Get<Skeleton>();
    friendAnimation2 = group.Find("Friend_1")->Get<Skeleton>();

    // What falls off the fallen scrolls away with the ground.
    Bind(deadEffect, "PF_DeadEffect");
    const Ref<Object> ground = BattleSceneManager::Ins().object().Find("BackGroundCanvas/EffectPos");
    for (Particles* each : deadEffect->object().GetInChildren<Particles>()) each->SetSpace(ground);

    EventRegister();
}

void UnitCtr::EventRegister() {
    const auto listen = [this](std::initializer_list<EVENT_TYPE> types) {
        EventManager::Ins().AddListener(types, {this, &UnitCtr::OnEvent});
    };
    listen(
        {UNIT_ATTACK, UNIT_ATTACK_SKILL, ORVAN_DPS_ABLE, ORVAN_DPS_ATTACK, ANIMARISE_READY, ANIMARISE_END});
    listen({BOSS_KILL_CHANGE, NEXT_CONTINENT, NEXT_STAGE, MAP_CHANGE});
    listen({ORVAN_LEVEL_UP, ORVAN_ENHANCE_UP, ORVAN_EVOLUTION, UNIT_OPTION_CAL_COMPLETE});
    listen({UNIT_OPTION_CAL_COMPLETE_LIST, TREASURE_CAL_COMPLETE, GUILD_TREASURE_UPDATE,
            ORVAN_SKILL_CAL_COMPLETE});
    listen({COSTUME_CAL_COMPLETE, EQUIP_SKILL_CAL_COMPLETE, EQUIP_SKILL_CAL_COMPLETE_BUY});
    listen({ANCIENT_EQUIP_SET_CAL_COMPLETE, ARTIFACT_CAL_COMPLETE, BUILD_NOW_COMPLETE_RESULT});
    listen(
        {GOLEMDUNGEON_JOIN, GOLEMDUNGEON_BATTLE_END, GOLEMDUNGEON_END, ARENA_BATTLE_JOIN, ARENA_BATTLE_END});
    listen({EXPEDITION_JOIN, EXPEDITION_BATTLE_END, EXPEDITION_END});
    listen({GUILDRAID_JOIN, GUILDRAID_BATTLE_END, GUILDRAID_BATTLE_END_MAP_CHANGE});
}

bool UnitCtr::IsHero() const { return battle_unit->playerType == PLAYER; }
bool UnitCtr::IsDuelist() const {
    return battle_unit->playerType == ATTACKER || battle_unit->playerType == DEFFENDER;
}
bool UnitCtr::IsMonster() const { return !IsHero() && !IsDuelist(); }

/// Hits reach everybody else on the same battlefield: the arena has one of its own.
bool UnitCtr::IsOpponent(Component* sender) const {
    const auto* unit = dynamic_cast<const UnitCtr*>(sender);
    return unit && unit != this && unit->IsDuelist() == IsDuelist();
}

void UnitCtr::Post(EVENT_TYPE type, const Parameters& parameters) {
    EventManager::Ins().PostNotification(type, this, parameters);
}

// ---- set-up

void UnitCtr::SetUnit(const BigInteger& hp, State::PlAYER_TYPE playerType, int skeleton_id, bool _isDungeon) {
    if (skeleton_id >= 1) {
        if (!_isDungeon)
            skelAni->skin = "Char_1";
        else if (playerType == MONSTER)
            skelAni->skin = "Char_" + std::to_string(Random(1, 4));
        skelAni->data = LoadAssetBundle::Ins().GetSpine("Unit", std::to_string(skeleton_id));
        skelAni->data.scale = isExpedition ? 0.6f : 0.4f;
        skelAni->flip = isExpedition;
        skelAni->Restart();
        AddAnimationEvent();
    }
    battle_unit = std::make_shared<Model::battle_unit>(playerType, hp);
    if (IsMonster()) Post(MONSTER_HP_UPDATE, {battle_unit->hp, battle_unit->maxhp});
}

void UnitCtr::SetUnit() {
    battle_unit = std::make_shared<Model::battle_unit>();
    SetFriend();
    AttackEffectSet();
    StatCal(false, true);
    SaveStats();
}

void UnitCtr::SetFriend() { p_unit_list = BattleSceneManager::Ins().joinUnitList; }

void UnitCtr::AddAnimationEvent() {
    skelAni->OnEvent({this, &UnitCtr::AttackEvent});
    skelAni->OnComplete({this, &UnitCtr::EndEvent});
}

std::vector<Skeleton*> UnitCtr::Partners() const {
    std::vector<Skeleton*> partners{friendAnimation1.Get()};
    if (isGuildRaid || p_unit_list.size() > 1) partners.push_back(friendAnimation2.Get());
    return partners;
}

// ---- effects, made once

void UnitCtr::AttackEffectSet() {
    if (goAttackEffect) return;
    const PrefabManager& prefabs = PrefabManager::Ins();
    const int order = skelAni->SortingOrder().value_or(0) + 1;
    goAttackEffect = prefabs.PF_AttackEffect->CopyTo(object());
    if (battle_unit->playerType == DEFFENDER) goAttackEffect->SetScale({-1, 1});
    normalAttack = goAttackEffect->Child(0)->Get<Particles>();
    criticalAttack = goAttackEffect->Child(1)->Get<Particles>();
    criticalBlowAttack = goAttackEffect->Child(2)->Get<Particles>();
    EffectManager::Ins().EffectLayerSetting(*goAttackEffect, order);

    goStunEffect = StatusEffect(prefabs.PF_Stun);
    goFeverEffect = StatusEffect(prefabs.PF_Fever);
    goPoisonEffect = StatusEffect(prefabs.PF_Poison);
    goParalysisEffect = StatusEffect(prefabs.PF_Paralysis);
}

Ref<Object> UnitCtr::StatusEffect(const Object* prefab) {
    if (!prefab) return {};
    const Ref<Object> effect = prefab->CopyTo(object());
    EffectManager::Ins().EffectLayerSetting(*effect, skelAni->SortingOrder().value_or(0) + 1);
    effect->SetActive(false);
    return effect;
}

void UnitCtr::AttackEffectSpeed(float attackSpeed) {
    if (!goAttackEffect) return;
    for (Particles* each : goAttackEffect->GetInChildren<Particles>()) each->SetSpeed(attackSpeed);
}

// ---- events

void UnitCtr::OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    if (!battle_unit) return;
    switch (type) {
    // ---- hits
    case UNIT_ATTACK:
        if (IsOpponent(sender)) Damage(static_cast<UnitCtr&>(*sender), false);
        break;
    case UNIT_ATTACK_SKILL:
        if (IsOpponent(sender))
            SkillDamage(static_cast<UnitCtr&>(*sender), parameters[0].Big(), parameters[1].Int());
        break;
    case ORVAN_DPS_ABLE:
        isORVAN_DPS = true;
        break;
    case ORVAN_DPS_ATTACK:
        if (IsMonster())
            Damage(dynamic_cast<UnitCtr&>(*sender), true);
        else
            isORVAN_DPS = false;
        break;
    case ANIMARISE_READY:
        isAnimaRiseReady = !isAnimaRise;
        break;
    case ANIMARISE_END:
        EndAnimaRise();
        break;

    // ---- the way through the stages
    case BOSS_KILL_CHANGE:
        if (!mainScene.IsBattleMode()) Start(VectorInit(0.5f));
        break;
    case NEXT_CONTINENT:
    case NEXT_STAGE:
        if (IsHero()) NextStageEffect();
        break;
    case MAP_CHANGE:
    case ARENA_BATTLE_END:
        VectorInit();
        break;

    // ---- the hero has grown
    case ORVAN_LEVEL_UP: // the reply has brought the new strength
        if (!IsHero()) break;
        DataManager::Ins().AllOption();
        BasicStatCal();
        FillHp();
        Post(ORVAN_INFO_UPDATE_LEVELUP, {battle_unit});
        break;
    case ORVAN_ENHANCE_UP:
    case ORVAN_EVOLUTION:
    case EQUIP_SKILL_CAL_COMPLETE_BUY:
        if (IsHero()) StatCal(false, true);
        break;
    case UNIT_OPTION_CAL_COMPLETE:
    case COSTUME_CAL_COMPLETE:
    case ANCIENT_EQUIP_SET_CAL_COMPLETE:
        if (IsHero()) StatCal(true, true);
        Post(ORVAN_INFO_UPDATE2, {battle_unit});
        break;
    case UNIT_OPTION_CAL_COMPLETE_LIST:
        if (IsHero()) UnitStatCal(parameters[0].List<State::OPTION>());
        break;
    case TREASURE_CAL_COMPLETE:
    case GUILD_TREASURE_UPDATE:
    case ORVAN_SKILL_CAL_COMPLETE:
    case EQUIP_SKILL_CAL_COMPLETE:
    case ARTIFACT_CAL_COMPLETE:
    case BUILD_NOW_COMPLETE_RESULT:
        if (IsHero()) StatCal(State::OPTION(parameters[0].Int()), true);
        break;

    // ---- battle modes
    case GOLEMDUNGEON_JOIN:
    case GOLEMDUNGEON_END:
        VectorInit();
        if (IsHero()) StatCal(false, true);
        break;
    case GOLEMDUNGEON_BATTLE_END:
        DungeonEnd();
        break;
    case ARENA_BATTLE_JOIN:
        BreakOffAnimaRise();
        VectorInit();
        break;
    case EXPEDITION_JOIN:
    case EXPEDITION_END:
        VectorInit();
        isExpedition = type == EXPEDITION_JOIN;
        if (IsHero()) StatCal(false, true);
        break;
    case EXPEDITION_BATTLE_END:
        skelAni->Play("Idle", true);
        break;
    case GUILDRAID_JOIN:
        mainScene.isGuildRaid = isGuildRaid = true;
        isLastAttack = false;
        BreakOffAnimaRise();
        if (!IsHero()) break;
        StatCal(false, true);
        Post(GUILDRAID_ORVAN_HP_UPDATE, {battle_unit->hp, battle_unit->maxhp});
        break;
    case GUILDRAID_BATTLE_END:
        EndBuffs();
        BreakOffAnimaRise();
        if (!IsHero()) break;
        skelAni->Play("Idle", true);
        for (const auto& partner : {friendAnimation1, friendAnimation2}) partner->Play("Idle", true);
        break;
    case GUILDRAID_BATTLE_END_MAP_CHANGE:
        isGuildRaid = isLastAttack = false;
        if (IsHero()) StatCal(false, true);
        VectorInit();
        break;
    default:
        break;
    }
}
