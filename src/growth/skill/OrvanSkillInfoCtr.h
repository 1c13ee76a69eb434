#pragma once

#include "growth/skill/SkillRules.h"
#include "shell/widgets/LabelTranslationCtr.h"
#include "shell/widgets/PayButton.h"

/// The row of one skill of the hero: locked, ready to be learned, learned, or at its highest level. Its list
/// calls Refresh when something has changed.
class OrvanSkillInfoCtr : public Component {
public:
    void init(std::shared_ptr<Model::r_orvan_skill> skill);
    /// Shows the skill as it is now.
    void Refresh();
    /// Offers as many levels of the batch as the player can pay for, one at least.
    void CostInfoUpdate();
    /// Sets how many levels a tap buys at most.
    void LevelUpInfoUpdate(int batch);
    /// Hides the skill if it is at its highest level and `showsMaxed` is false.
    void MaxOnOff(bool showsMaxed);

private:
    int LevelsLeft() const { return r_orvan_skill->skill_effect_max_level - SkillLevel(*r_orvan_skill); }
    BigInteger Balance() const;
    SkillPrices::Offer Offer();

    void RefInfoUpdate();
    void PlayerInfoUpdate();
    void SkillLevelUp(Object* button);
    void LevelUpEnd(int result);

    std::shared_ptr<Model::r_orvan_skill> r_orvan_skill;
    SkillPrices prices;
    int levelUp = 1;
    bool isBuy = false; // the condition for learning it is met

    WeakRef<Sprite> icon;
    WeakRef<Object> goLock;
    WeakRef<Object> goUnlock;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelValue;
    WeakRef<LabelTranslationCtr> labelDuration;
    WeakRef<LabelTranslationCtr> labelCoolTime;
    WeakRef<PayButton> upButton;
    WeakRef<Object> labelGain;
    WeakRef<LabelTranslationCtr> labelCondition;
    WeakRef<Object> goLevelMax;
    WeakRef<Object> effect;
};
