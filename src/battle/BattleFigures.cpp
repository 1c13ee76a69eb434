// Who stands on the hero's side of the battlefield, and what they look like.

#include "battle/BattleSceneManager.h"
#include "core/state/DataManager.h"
#include "shell/MainSceneState.h"
#include "shell/widgets/HeroFigure.h"

// ---- the hero

void BattleSceneManager::SetPlayer() {
    Skeleton& hero = *unitCtr_Player->skelAni;
    const std::string before = hero.Playing();
    const bool isLooping = hero.Looping();
    hero.data = HeroFigure();
    hero.data.scale = 0.53f;
    hero.Rebuild();
    if (before == "Run" || before == "Level_Up")
        hero.Play(before, isLooping);
    else
        hero.Play("Idle", true);
    unitCtr_Player->AddAnimationEvent();

    if (!before.starts_with("Attack")) return;
    // The change has cut a swing short, so no event will report its end.
    if (unitCtr_Monster->battle_unit->hp > 0) return Battle();
    isPlayerEnd = true;
    BattleEnd();
}

// ---- partners

void BattleSceneManager::SetJoinUnits() {
    joinUnitList.clear();
    for (const auto& [id, unit] : Data().p_unit_list)
        if (unit->is_join == Model::UnitJoined && joinUnitList.size() < 2) joinUnitList.push_back(unit);
    goFriend1->SetActive(false);
    goFriend2->SetActive(false);
    for (size_t i = 0; i < joinUnitList.size(); ++i) SetPartner(i, *joinUnitList[i]);
    unitCtr_Player->SetFriend();
}

void BattleSceneManager::SetPartner(size_t index, const Model::p_unit& unit) {
    Object& partner = index == 0 ? *goFriend1 : *goFriend2;
    partner.SetActive(true);
    SetFriend(partner, unit);
    (index == 0 ? friendCtr1 : friendCtr2)->Init(unit.unit_id);
}

void BattleSceneManager::SetFriend(Object& friendObject, const Model::p_unit& unit) {
    Skeleton& figure = *friendObject.Get<Skeleton>();
    const Skeleton& hero = *unitCtr_Player->skelAni;
    UnitCtr::SetPartnerFigure(figure, unit);
    figure.Rebuild();
    // A partner does what the hero does, except for striking.
    const bool isIdle = hero.Playing().empty() || hero.Playing().starts_with("Attack");
    figure.Play(isIdle ? "Idle" : hero.Playing(), isIdle || hero.Looping());
}

void BattleSceneManager::Speak(size_t partner) {
    (partner == 0 ? friendCtr1 : friendCtr2)->PlayVoice(SoundManager::FRIEND);
    if (mainScene.mode != Mode::GuildRaid && partner < joinUnitList.size())
        goSpeakBox->UnitSpeak(*joinUnitList[partner]);
}

// ---- who shows

void BattleSceneManager::ShowFighters(bool isShown) {
    goUnit->SetActive(isShown);
    goSpeakBox->Hide(); // hiding ends the routine that would close it
}

void BattleSceneManager::ShowStageEffects(bool isShown) {
    goldEffect->object().Parent()->SetActive(isShown);
    if (!isShown) goSpeakBox->Hide();
}
