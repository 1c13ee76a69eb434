#pragma once

#include "growth/skill/SkillRules.h"
#include "shell/widgets/LabelTranslationCtr.h"
#include "shell/widgets/PayButton.h"

/// One skill of the hero: locked, still to be learned, at some level or at its highest. Its list tells it
/// when to look again.
class OrvanSkillInfoCtr : public Component {
public:
    void init(std::shared_ptr<Model::r_orvan_skill> skill);
    /// Shows the skill as it is now.
    void Refresh();
    /// Offers as many levels of the batch as the player can pay, one at least.
    void CostInfoUpdate();
    /// How many levels a tap may buy.
    void LevelUpInfoUpdate(int batch);
    /// Hides it at its highest level, if those aren't wanted.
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
    bool isBuy = false; // its condition is met

    Ref<Sprite> icon;
    Ref<Object> goLock;
    Ref<Object> goUnlock;
    Ref<Label> labelLevel;
    Ref<Label> labelValue;
    Ref<LabelTranslationCtr> labelDuration;
    Ref<LabelTranslationCtr> labelCoolTime;
    Ref<PayButton> upButton;
    Ref<Object> labelGain;
    Ref<LabelTranslationCtr> labelCondition;
    Ref<Object> goLevelMax;
    Ref<Object> effect;
};
