#pragma once

#include "core/model/ReferenceGrowth.h"
#include "core/state/EventManager.h"
#include "gear/LevelOffers.h"

/// One owned jewel, with the buttons that raise it for elixir and for high elixir.
class JewelItemCtr : public Component {
public:
    /// `batch`: how many levels a tap may buy.
    void Init(std::shared_ptr<Model::p_treasure> own, int batch);
    /// Hides the row if its jewel is at its highest level, unless such rows are wanted.
    void MaxOnOff(bool showsMaxed);

    void OnCreate() override;
    void OnShow() override { SetCost(); }

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    int LevelsLeft() const { return r_treasure->max_level - p_treasure->level; }

    void SetInfo();
    void SetCost();
    void ShowOffer(const LevelUpWay& way);

    void ClickUp(LevelUpWay way);
    void LevelUp(const LevelUpWay& way);
    void LevelUpFinish(int result, const LevelUpWay& way);

    std::shared_ptr<Model::r_treasure> r_treasure;
    std::shared_ptr<Model::p_treasure> p_treasure; // none in a row that isn't used yet
    int NextLevelUp = 1;
    int shownLevel = 0;
    BigInteger basic_effect_value;
    LevelPrices costList;
    LevelUpWay ways[2] = {{WithElixir}, {WithHighElixir}};

    WeakRef<Sprite> spriteIcon;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelName;
    WeakRef<Label> labelTreasureInfo;
    WeakRef<Label> labelTreasureInfo2;
    WeakRef<Object> enhanceEffect;
};
