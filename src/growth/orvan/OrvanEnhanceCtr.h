#pragma once

#include "battle/BattleUnit.h"
#include "engine/motion/Skeleton.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/LabelTranslationCtr.h"
#include "shell/widgets/LitButton.h"

/// The tab of the hero's enhancements. Whenever an evolution is due, it shows that instead.
class OrvanEnhanceCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;
    void Refresh() override;

private:
    void BindEnhancePanel();
    void BindEvolutionPanel();
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    void StepUpdate();
    void LevelUpdate();
    void ConditionUpdate();
    void EvolutionUpdate();
    void AttackUpdate(const Model::battle_unit& hero);
    void ButtonsUpdate();

    bool CanEnhance() const;
    bool CanEvolve() const;
    void ClickEnhance(Object* button);
    void ClickEvolution(Object* button);
    void EnhanceEnd(int result);
    void EvolutionEnd(int result);
    void PlayEffect(AimedSparks& effect, const LitButton& button, int sparks);

    BigInteger enhanceNeedSoulStone;
    BigInteger evolutionNeedSoulStone;
    BigInteger evolutionNeedEssence;

    Ref<Skeleton> skeAni;
    Ref<Sprite> spriteEvolutionCard;
    Ref<Label> labelCurEnhacneLevel;
    Ref<Object> gauge;   // a block for each enhancement from one evolution to the next, both included
    Ref<Object> objDeco; // the arrow between the two attacks

    Ref<Object> goEnhance;
    Ref<LitButton> buttonEnhance;
    Ref<Label> labelEnhanceCost;
    Ref<Label> labelMinEnhanceLevel;
    Ref<Label> labelMaxEnhanceLevel;
    Ref<Label> labelEnhanceLevel;
    Ref<Label> labelEnhanceLevelNext;
    Ref<Object> trnArrow;
    Ref<Object> goInfoBG;
    Ref<LabelTranslationCtr> labelAbleEvolutionTranslationCtr;
    Ref<Label> labelEnhanceBeforeAttackLevel;
    Ref<Label> labelEnhanceAfterAttackLevel;
    Ref<Object> goEnhanceMax;
    AimedSparks enhanceEffect;

    Ref<Object> goEvolution;
    Ref<LitButton> buttonEvolution;
    Ref<Label> labelEvolutionCost1;
    Ref<Label> labelEvolutionCost2;
    Ref<Sprite> spriteCurEvolution;
    Ref<Sprite> spriteNextEvolution;
    Ref<Label> labelEvolutionBeforeAttackLevel;
    Ref<Label> labelEvolutionAfterAttackLevel;
    Ref<Label> labelEvolutionMaxAttackLevel;
    std::vector<Ref<Object>> beforeLastEvolution; // shown while an evolution is left
    std::vector<Ref<Object>> afterLastEvolution;  // shown instead when none is left
    AimedSparks evolutionEffect;
};
