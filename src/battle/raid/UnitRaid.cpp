// Fighters in the guild raid: the boss with its skills, the way onto the field, and the finishing blow.

#include "battle/BattleSceneManager.h"
#include "battle/HeroCtr.h"
#include "battle/raid/RaidFight.h"
#include "battle/raid/RaidShake.h"
#include "battle/raid/SkillInfoCtr.h"
#include "core/Lookup.h"
#include "core/model/RaidBossIds.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "shell/MainSceneState.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/PrefabManager.h"
#include "shell/services/SoundManager.h"

#include <algorithm>

static constexpr Vec2 heroPlace{-100, -550}, partner1Place{-280, -650}, partner2Place{-280, -450};
static constexpr Vec2 wayIn{1000, 0}; // how far they run to their positions
static constexpr Vec2 heroAtTheBoss{100, -550}, bossPlace{400, -600};

// The shifts keep damage numbers apart: three fighters strike at the boss, and the boss strikes up to ten
// times a second. The boss's numbers stand above the hero's.
static constexpr Vec2 bossNumbers[] = {{-75, 500}, {-305, 440}, {155, 440}};
static constexpr Vec2 heroNumbers[] = {{0, 0}, {-170, 56}, {170, 0}, {0, 56}, {-170, 0}, {170, 56}};

// ---- coming and going

void UnitCtr::JoinRaid() {
    isLastAttack = false;
    CancelAnimaRise();
    KillMoves();
    GuildRaidVectorInit();
}

void UnitCtr::EndRaidBattle() {
    isLastAttack = true; // nobody strikes any more, and no finishing blow can begin
    EndBuffs();
    CancelAnimaRise();
    cSkillCoolTimeCheck.Stop();
    for (const auto& skill : skillInfoCtrList) skill->Cancel();
    if (battle_unit->hp > 0) skelAni->Play("Idle", true);
    SceneManager::Ins().CameraReset();
}

void UnitCtr::LeaveRaid() {
    isLastAttack = false;
    cSkillCoolTimeCheck.Stop();
    cLastAttack.Stop();
    if (goLastAttackEffect) goLastAttackEffect->SetActive(false);
    for (const auto& skill : skillInfoCtrList) skill->object().Destroy();
    skillInfoCtrList.clear();
    trnDmage->SpreadOver({});
    VectorInit();
}

// ---- the hero and its partners

void HeroCtr::GuildRaidVectorInit() {
    skelAni->SetAlpha(1);
    ShowIdleAt(*skelAni, heroPlace - wayIn);
    ShowIdleAt(*friendAnimation1, partner1Place - wayIn);
    ShowIdleAt(*friendAnimation2, partner2Place - wayIn);
    trnDmage->SpreadOver(heroNumbers);
    EndBuffs();
}

void HeroCtr::GuildRaidAppearEffect() {
    const auto runIn = [](Skeleton& who, Vec2 position) {
        const Callback<> arrived{&who, [&who] { who.Play("Idle", true); }};
        who.Play("Run", true);
        return MoveTo(who.object(), position, 1).Easing(Ease::Linear).OnEnd(arrived);
    };
    KillMoves();
    tweenerMove = runIn(*skelAni, heroPlace);
    tweenerMove1 = runIn(*friendAnimation1, partner1Place);
    tweenerMove2 = runIn(*friendAnimation2, partner2Place);
}

/// The share of the hero's full blow that each hit of a partner's figure deals. However long its swing is,
/// the hits of one second add up to what this unit's level and rarity are worth.
static float PartnerAttackRate(const Skeleton& figure, int unit_id) {
    const SkeletonAnimation* attack = figure.data.Find("Attack");
    if (!attack) return 0; // its art is missing
    const DataManager& data = Data();
    const Model::r_guild_boss_anima_damage& weights = *data.r_guild_boss_anima_damage;
    const auto unit = FindOne(data.r_unit_list, &Model::r_unit::unit_id, unit_id);
    const float perSecond = weights.lv_weight * float(data.p_unit_list.Find(unit_id)->enhance_lv) *
                            weights.rare_weight[unit->rare_type - 1];
    return perSecond * (attack->length / float(UnitCtr::AnimationEventCount(figure, "Attack")));
}

void HeroCtr::GuildRaidStart(float _moveSpeed, float _moveSpeed2) {
    skelAni->SetSpeed(_moveSpeed2);
    skelAni->Play("Run", true).mix = 0.2f;
    tweenerMove.Kill();
    tweenerMove = MoveTo(object(), heroAtTheBoss, _moveSpeed)
                      .Easing(Ease::Linear)
                      .InRealTime()
                      .OnEnd({this, &UnitCtr::Attack});

    // Crossed on purpose: each figure shows one of the two units, and strikes with the level and rarity
    // of the other one.
    const RaidFight& raid = RaidFight::Ins();
    LetPartnersStrike(PartnerAttackRate(*friendAnimation1, raid.Attack_unit_id),
                      PartnerAttackRate(*friendAnimation2, raid.Deffender_unit_id));
    for (Skeleton* partner : Partners()) partner->Play("Attack", true);
    Skeleton::Track& swing = friendAnimation2->Current();
    swing.time = swing.end / 2; // the partners strike alternately, or their numbers would hide each other
}

// ---- the boss

void UnitCtr::GuildRaidVectorInit() {
    skelAni->SetAlpha(0);
    object().SetPosition(bossPlace);
    trnDmage->SpreadOver(bossNumbers);
    if (goLastAttackEffect) return;
    goLastAttackEffect = PrefabManager::Ins().GetSkillPrefabs("Skill_0000", object());
    goLastAttackEffect->SetActive(false);
    goLastAttackEffect->SetPosition({-50, 500});
    goLastAttackEffect->SetScale(1.5f);
    bossHitEffect = PrefabManager::Ins().GetSkillPrefabs("Skill_Hit", object())->Get<Particles>();
    bossHitEffect->object().SetPosition({0, 500});
}

static const char* RaidSkin(int boss_id) {
    switch (RaidBoss::Id(boss_id)) {
    case RaidBoss::Wyrm:
    case RaidBoss::Newt:
        break;
    case RaidBoss::Colossus:
    case RaidBoss::Ogre:
        return "Char_3";
    }
    return "Char_1";
}

void UnitCtr::SetGuildRaidBoss(const Model::r_guild_raid_boss& row) {
    skelAni->skin = RaidSkin(row.raid_boss_id);
    skelAni->data = LoadAssetBundle::Ins().GetSpine("Unit", std::to_string(row.raid_boss_id));
    skelAni->data.scale = 0.4f;
    skelAni->flip = false;
    skelAni->Rebuild();
    skelAni->SetAlpha(0); // until its entrance
    AddAnimationEvent();

    const Model::p_guild_raid_boss& boss = *Data().p_guild_raid_boss;
    const BigInteger attack = Num::ReduceValue(
        boss.attack, Num::Percent(Common::OptionValueSum(State::OPTION::GUILDRADE_DAMAGE_REDUCE)));
    battle_unit = std::make_shared<Model::battle_unit>(attack, boss.defense, boss.hp, boss.maxHp);
    battle_unit->playerType = State::PlAYER_TYPE::BOSS;
    EndBuffs();
    for (int skill_id : {row.skill_1, row.skill_2, row.skill_3, row.skill_4}) SetGuildBossSkill(skill_id);
    Post(MONSTER_HP_UPDATE, this, {battle_unit->hp, battle_unit->maxhp});
}

void UnitCtr::SetGuildBossSkill(int skill_id) {
    if (skill_id <= 0) return;
    const auto row =
        FindOne(Data().r_guild_raid_skill_list, &Model::r_guild_raid_skill::raid_boss_skill_id, skill_id);
    const std::string name = "Skill_" + std::to_string(skill_id);
    const WeakRef<Object> effects = PrefabManager::Ins().GetSkillPrefabs(name, object());
    if (!effects || !effects->Add(name)) throw std::runtime_error("the raid has no " + name);

    skillInfoCtrList.push_back(effects->Get<SkillInfoCtr>());
    skillInfoCtrList.back()->SetSkill(row, *this, *BattleSceneManager::Ins().unitCtr_Player);
    // When two skills are ready the first one strikes, so the rarer one goes first.
    std::ranges::stable_sort(skillInfoCtrList, std::greater(),
                             [](const auto& skill) { return skill->curCoolTime; });
}

void UnitCtr::GuildRaidBossCoolTimeCheck() {
    battle_unit->playerType = State::PlAYER_TYPE::GUILDRAID_BOSS;
    cSkillCoolTimeCheck.Stop();
    cSkillCoolTimeCheck = Start(GuildRaidBossCoolTimeCheck2());
}

Routine UnitCtr::GuildRaidBossCoolTimeCheck2() {
    while (true) {
        for (const auto& skill : skillInfoCtrList) skill->OnSecondPassed();
        co_await Seconds(1);
    }
}

// ---- the last attack, when the time is over or the hero has fallen

Routine UnitCtr::LastAttack() {
    isLastAttack = true;
    cSkillCoolTimeCheck.Stop();
    if (skelAni->Playing() != "Die") skelAni->Play("Idle", true);
    co_return;
}

Routine HeroCtr::LastAttack() {
    isLastAttack = true;
    skelAni->Play("Idle", true);
    // A fallen boss ends the raid by itself. With exactly 0 hit points it still gets the finishing blow.
    if (BattleSceneManager::Ins().unitCtr_Monster->battle_unit->hp < 0) co_return;

    for (Skeleton* partner : Partners()) partner->Play("Idle", true);
    Post(GUILDRAID_BOSS_LASTATTACK_CUTIN, this);
    co_await Seconds(1.8);
    Post(UNIT_ATTACK_LAST, this);
}

void HeroCtr::LastAttackAnimation() {
    skelAni->SetSpeed(1);
    skelAni->Play("Attack_Critical", false);
    skelAni->Queue("Idle", true);
}

Routine UnitCtr::LastAttackEffect(WeakRef<HeroCtr> attacker, BigInteger BigDamage, int isCritical) {
    constexpr int finishingBlowSound = 922019;
    SoundManager::Instance().PlaySFX(finishingBlowSound);
    attacker->LastAttackAnimation();
    co_await Seconds(0.2);
    goLastAttackEffect->SetActive(true);
    co_await Seconds(1.7);

    RaidShake(45, 0.7f, 0.88f);
    if (battle_unit->hp > 0) {
        skelAni->Play("Stagger", false).mix = 0;
        skelAni->Queue("Idle", true);
    }
    DamageResult(BigDamage, isCritical);
    co_await Seconds(1);
    if (battle_unit->hp > 0) Post(GUILDRAID_BATTLE_END, this); // a fallen boss has ended it already
    co_await Seconds(2);
    goLastAttackEffect->SetActive(false);
}
