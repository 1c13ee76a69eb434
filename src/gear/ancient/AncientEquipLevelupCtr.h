#pragma once

#include "gear/ancient/AncientRules.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/AimedSparks.h"
#include "shell/widgets/TabRow.h"

/// Sells the levels of one ancient piece, for copies of it and either elixir or high elixir.
class AncientEquipLevelupCtr : public PopupCtr {
public:
    void Init() override;
    /// Opens the popup for a piece, which the player must own.
    void OpenPiece(std::shared_ptr<Model::r_ancient_equip> piece);
    void Refresh() override;

    void OnCreate() override;

private:
    /// A level-up as it was tapped: by the time of its result the popup may show another piece.
    struct Order {
        std::shared_ptr<Model::r_ancient_equip> piece;
        int level;
        LevelUpWay way;
    };

    void BindWay(LevelUpWay& way, const std::string& name);
    void OnBalance();
    void ClickTap(int tab);
    void CheckCost(const LevelUpWay& way);
    bool HasCopies() const;

    void ClickUp(const LevelUpWay& way);
    void LevelUp(const Order& order);
    void LevelUpFinish(int result, const Order& order);
    void EnhanceEffectPlay(const Order& order);

    std::shared_ptr<Model::r_ancient_equip> r_ancient_equip;
    int nextLevelUp = 1; // how many a tap may buy
    LevelUpWay ways[2] = {{WithElixir}, {WithHighElixir}};

    TabRow tabs;
    AimedSparks enhanceEffect;
    WeakRef<Label> labelTitle;
    WeakRef<Sprite> spriteIcon;
    WeakRef<Label> labelLevel;
    WeakRef<Sprite> spriteHave;
    WeakRef<Label> labelHave;
};
