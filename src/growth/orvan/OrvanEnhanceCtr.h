/*
 * Holds the state of a tab made of two panels that take turns, one for enhancements and one for
 * evolutions. Its references fall into the parts both panels share and a group for each panel.
 * Init must bind them before any other method runs, and the cached prices link the redrawing
 * methods to the checks made at a tap.
 */
#pragma once

#include "battle/BattleUnit.h"
#include "engine/motion/Skeleton.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/LabelTranslationCtr.h"
#include "shell/widgets/TwoStateButton.h"

/// The tab of the hero's enhancements. Whenever an evolution is due, it shows that instead.
class OrvanEnhanceCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;
    void Refresh() override;

private:
    void BindEnhancePanel();
    void BindEvolutionPanel();
    // Takes all the events Init subscribes to and sorts them by type.
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    // The entry point after any change to the hero's steps; it calls the Update methods below
    // except AttackUpdate.
    void StepUpdate();
    void LevelUpdate();
    void ConditionUpdate();
    void EvolutionUpdate();
    // Needs a battle unit, so it runs from OnEvent and not from StepUpdate.
    void AttackUpdate(const Model::battle_unit& hero);
    void ButtonsUpdate();

    // Both checks compare current balances with cached prices, so they're only as recent as the
    // last StepUpdate.
    bool CanEnhance() const;
    bool CanEvolve() const;
    void ClickEnhance(Object* button);
    void ClickEvolution(Object* button);
    // A result of 1 means that the step was made.
    void EnhanceEnd(int result);
    void EvolutionEnd(int result);
    void PlayEffect(AimedSparks& effect, const TwoStateButton& button, int sparks);

    // Prices of the next steps, valid for the hero's counts at the last StepUpdate.
    BigInteger enhanceNeedSoulStone;
    BigInteger evolutionNeedSoulStone;
    BigInteger evolutionNeedEssence;

    WeakRef<Skeleton> skeAni;
    WeakRef<Sprite> spriteEvolutionCard;
    WeakRef<Label> labelCurEnhacneLevel;
    WeakRef<Object> gauge;   // eleven blocks: the level at which it begins, and the ten after that
    WeakRef<Object> objDeco; // the arrow between the two attacks

    WeakRef<Object> goEnhance;
    WeakRef<TwoStateButton> buttonEnhance;
    WeakRef<Label> labelEnhanceCost;
    WeakRef<Label> labelMinEnhanceLevel;
    WeakRef<Label> labelMaxEnhanceLevel;
    WeakRef<Label> labelEnhanceLevel;
    WeakRef<Label> labelEnhanceLevelNext;
    WeakRef<Object> trnArrow;
    WeakRef<Object> goInfoBG;
    WeakRef<LabelTranslationCtr> labelAbleEvolutionTranslationCtr;
    WeakRef<Label> labelEnhanceBeforeAttackLevel;
    WeakRef<Label> labelEnhanceAfterAttackLevel;
    WeakRef<Object> goEnhanceMax;
    // Each panel keeps its own sparks, which PlayEffect receives by reference.
    AimedSparks enhanceEffect;

    WeakRef<Object> goEvolution;
    WeakRef<TwoStateButton> buttonEvolution;
    WeakRef<Label> labelEvolutionCost1;
    WeakRef<Label> labelEvolutionCost2;
    WeakRef<Sprite> spriteCurEvolution;
    WeakRef<Sprite> spriteNextEvolution;
    WeakRef<Label> labelEvolutionBeforeAttackLevel;
    WeakRef<Label> labelEvolutionAfterAttackLevel;
    WeakRef<Label> labelEvolutionMaxAttackLevel;
    std::vector<WeakRef<Object>> beforeLastEvolution; // shown while an evolution is left
    std::vector<WeakRef<Object>> afterLastEvolution;  // shown instead when none is left
    AimedSparks evolutionEffect;
};
