#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"

#include <array>

/// A reward in a frame that tells how rare it is: the style <ItemBox>. It is invisible until its effect runs:
///
///     box->Init(reward);
///     Start(box->GetEffect());
class ItemBoxCtr : public Component {
public:
    /// Puts an item, a unit or a piece of ancient equipment into the box. Anything else hides the box.
    void Init(const Model::reward_item& reward);
    /// Lets the box appear, with sparks for what the player gets for the first time. A rare new unit is then
    /// introduced by a screen of its own, for whose end this waits. With `scrollNext`, the list then scrolls
    /// on, by 1.6 times `scrollValue` steps of the wheel.
    Routine GetEffect(bool scrollNext = false, float scrollValue = 0);

    bool isSkip = false;            // the effect doesn't wait
    WeakRef<ScrollView> scrollView; // the list that the box stands in; may be none

    void OnCreate() override;

private:
    void ShowItem(const Model::r_item& item, const Model::reward_item& reward);
    void ShowUnit(bool first);
    void ShowAncientEquip(bool first);
    Routine IntroduceUnit();

    WeakRef<Sprite> bgSprite;
    WeakRef<Sprite> spriteItem;
    WeakRef<Sprite> spriteRareType;
    WeakRef<Label> labelAmount;
    std::array<WeakRef<Object>, 3> newGetEffect; // by rising rarity

    std::shared_ptr<Model::r_unit> reward_unit;
    int rare_type = 0; // of the effect; 0: none
};
