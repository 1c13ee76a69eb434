#pragma once

#include "engine/Tween.h"
#include "engine/motion/Skeleton.h"
#include "guild/food/FoodGatheringPanelCtr.h"
#include "shell/widgets/Shop_Item_Ctr.h"
#include "shell/widgets/TwoStateButton.h"

/// The card of one job: a unit on its way, and below it one place for the starter and one for the supporter.
class ExpeditionItemCtr : public Component {
public:
    void OnCreate() override;
    void OnHide() override { tween.Kill(); }
    void Init(int idx, FoodGatheringPanelCtr::EXPEDITION_PANAL_STATE tab,
              std::shared_ptr<Model::p_guild_product> job);
    /// Shows the support button if the job can still be supported. Called when the
    /// player's cool-down is over.
    void ActiveSupportButton();

private:
    /// The starter's or the supporter's place on the card. It shows the button, the claim button, a text or
    /// nothing.
    struct Side {
        WeakRef<TwoStateButton> button;
        WeakRef<Object> claimButton;
        WeakRef<Label> label;

        void ShowButton(bool isAllowed) const;
        void ShowClaim() const { Show(claimButton.Get()); }
        void ShowText(const std::string& text) const;
        void ShowNothing() const { Show(nullptr); }
        void Show(const Object* shown) const;
    };

    void BindSide(Side& side, const std::string& name);
    void UpdateSides();
    void SetRunning(bool isRunning);
    void OnTimeOver();
    bool WasJustBuilt() const;

    void ClickFoodGatheringButton();
    void ClickGatheringSupportButton();
    void ClickCompleteButton();

    FoodGatheringPanelCtr::EXPEDITION_PANAL_STATE state = FoodGatheringPanelCtr::GATHERING;
    std::shared_ptr<Model::p_guild_product> expeditionInfo;
    double initTime = 0;
    Side starter;
    Side supporter;
    WeakRef<Sprite> titleGround;
    WeakRef<Label> titleLabel;
    WeakRef<Label> timeLabel;
    WeakRef<Countdown> countdown;
    WeakRef<Sprite> stagePicture;
    WeakRef<TiledSprite> ground;
    WeakRef<Skeleton> friendAnimation;
    WeakRef<Shop_Item_Ctr> reward1;
    WeakRef<Shop_Item_Ctr> reward2;
    Tween tween;
};
