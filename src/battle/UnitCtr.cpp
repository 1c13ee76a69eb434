/*
 * Sets a fighter up: binds its parts, gives an opponent its skeleton and hit points, and makes its
 * effects. OnCreate comes first, as SetUnit and the effects need the bound skeleton. Each SetUnit
 * makes a new battle_unit, so nothing of the opponent before carries over in it. The animation
 * listeners set here lead to AttackEvent and EndEvent, which drive the fight.
 */
#include "battle/UnitCtr.h"

#include "battle/BattleSceneManager.h"
#include "engine/Random.h"
#include "shell/MainSceneState.h"
#include "shell/services/EffectManager.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/PrefabManager.h"

#include <algorithm>

using enum State::PlAYER_TYPE;

COMPONENT(UnitCtr);

void UnitCtr::OnCreate() {
    BindBody();
    EventRegister();
}

void UnitCtr::BindBody() {
    skelAni = object().Get<Skeleton>();
    Bind(trnDmage, "Damage");
    Bind(animariseEffect, "Anima_rize");

    // The particles of a fallen fighter scroll away with the ground.
    Bind(deadEffect, "PF_DeadEffect");
    const WeakRef<Object> ground = BattleSceneManager::Ins().object().Find("BackGroundCanvas/EffectPos");
    for (Particles* each : deadEffect->object().GetInChildren<Particles>()) each->SetSpace(ground);
}

bool UnitCtr::IsDuelist() const {
    return battle_unit->playerType == ATTACKER || battle_unit->playerType == DEFFENDER;
}

/// Whether the sender is an opponent: any other fighter on the same battlefield. The arena has one of its
/// own.
bool UnitCtr::IsOpponent(Component* sender) const {
    // The cast gives null for a sender that isn't a fighter, so such events count as no
    // opponent's. Otherwise both must be duelists or both not: an ATTACKER and a DEFFENDER oppose
    // each other, a DEFFENDER and a MONSTER don't.
    const auto* unit = dynamic_cast<const UnitCtr*>(sender);
    return unit && unit != this && unit->IsDuelist() == IsDuelist();
}

// ---- set-up

void UnitCtr::SetUnit(const BigInteger& hp, State::PlAYER_TYPE playerType, int skeleton_id, bool _isDungeon) {
    // With an id below 1 the fighter keeps its present figure and only gets new hit points.
    if (skeleton_id >= 1) {
        if (!_isDungeon)
            skelAni->skin = "Char_1";
        else if (playerType == MONSTER)
            skelAni->skin = "Char_" + std::to_string(Random(1, 4));
        // Scale belongs to the skeleton's data, so it is set after the data is replaced. Rebuild
        // comes once skin, scale and flip are in place, and the listeners are attached last, to
        // the new skeleton.
        skelAni->data = LoadAssetBundle::Ins().GetSpine("Unit", std::to_string(skeleton_id));
        skelAni->data.scale = mainScene.mode == Mode::Expedition ? 0.6f : 0.4f;
        skelAni->flip = mainScene.mode == Mode::Expedition;
        skelAni->Rebuild();
        AddAnimationEvent();
    }
    cDeadEffect.Stop(); // the routine belongs to the opponent before
    // An opponent without hit points could neither be hurt nor fall.
    battle_unit = std::make_shared<Model::battle_unit>(playerType, std::max<BigInteger>(hp, 1));
    Post(MONSTER_HP_UPDATE, this, {battle_unit->hp, battle_unit->maxhp});
}

void UnitCtr::SetPartnerFigure(Skeleton& figure, const Model::p_unit& unit) {
    figure.data = LoadAssetBundle::Ins().GetSpine("Unit", std::to_string(unit.unit_id));
    figure.data.scale = 0.4f;
    figure.skin = unit.link == 1 ? "Char_2" : "Char_1";
}

void UnitCtr::AddAnimationEvent() {
    skelAni->OnEvent({this, &UnitCtr::AttackEvent});
    skelAni->OnComplete({this, &UnitCtr::EndEvent});
}

std::vector<Skeleton*> UnitCtr::Partners() const {
    std::vector<Skeleton*> partners{friendAnimation1.Get(), friendAnimation2.Get()};
    // Cut to the partners really present: one entry in p_unit_list leaves just the first figure,
    // none leaves an empty list, and a third entry adds nothing. Figures that stand for nobody are
    // thus never touched.
    partners.resize(std::min(partners.size(), p_unit_list.size()));
    return partners;
}

std::vector<Skeleton*> UnitCtr::Side() const {
    std::vector<Skeleton*> side = Partners();
    // The fighter itself comes first, ahead of its partners.
    side.insert(side.begin(), skelAni.Get());
    return side;
}

std::vector<Object*> UnitCtr::HitEffectPos() {
    std::vector<Object*> objects;
    for (Skeleton* each : Side()) objects.push_back(&each->object());
    return objects;
}

int UnitCtr::AnimationEventCount(const Skeleton& skeletonAni, std::string_view aniName) {
    const SkeletonAnimation* animation = skeletonAni.data.Find(aniName);
    if (!animation) return 0;
    // Smoke and Ready events only accompany the motion and aren't hits: Ready, Attack, Attack,
    // Smoke count as 2. A skeleton without the animation has 0.
    return int(std::ranges::count_if(animation->events, [](const SkeletonAnimation::Event& event) {
        return !event.name.starts_with("Smoke") && !event.name.starts_with("Ready");
    }));
}

// ---- effects, made once

void UnitCtr::AttackEffectSet() {
    // A second call would hang another set of copies on the fighter.
    if (goAttackEffect) return;
    const PrefabManager& prefabs = PrefabManager::Ins();
    // One above the figure, so that the effects are drawn in front of it.
    const int order = skelAni->SortingOrder().value_or(0) + 1;
    goAttackEffect = prefabs.PF_AttackEffect->CopyTo(object());
    // The prefab's first three children must stand in the order of the kinds of hit, because
    // Attack picks the effect by that number.
    for (int kind = 0; kind < 3; ++kind) attackEffects[kind] = goAttackEffect->Child(kind)->Get<Particles>();
    EffectManager::Ins().EffectLayerSetting(*goAttackEffect, order);

    // Buffs without an entry here, or whose prefab is missing, work without a visible effect, as
    // AddBuff checks for one.
    statusEffects = {{State::BUFF::STUN, CreateStatusEffect(prefabs.PF_Stun)},
                     {State::BUFF::FEVER, CreateStatusEffect(prefabs.PF_Fever)},
                     {State::BUFF::POISION, CreateStatusEffect(prefabs.PF_Poison)},
                     {State::BUFF::PARALYSIS, CreateStatusEffect(prefabs.PF_Paralysis)}};
}

WeakRef<Object> UnitCtr::CreateStatusEffect(const Object* prefab) {
    if (!prefab) return {};
    const WeakRef<Object> effect = prefab->CopyTo(object());
    effect->SetPosition(prefab->Position());
    EffectManager::Ins().EffectLayerSetting(*effect, skelAni->SortingOrder().value_or(0) + 1);
    // Made hidden: AddBuff shows it, and Expire or EndBuffs hides it again, so one copy serves all
    // buffs of its kind.
    effect->SetActive(false);
    return effect;
}

void UnitCtr::AttackEffectSpeed(float attackSpeed) {
    if (!goAttackEffect) return;
    for (Particles* each : goAttackEffect->GetInChildren<Particles>()) each->SetSpeed(attackSpeed);
}
