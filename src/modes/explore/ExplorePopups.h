#pragma once

#include "engine/ui/Table.h"
#include "modes/explore/ExploreUnitCard.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/ItemBoxCtr.h"

// The popups of the exploration screen.

/// The units that a slot can send.
class ExploreUnitListCtr : public PopupCtr {
public:
    using Choice = Callback<ExploreUnitInfoCtr::Unit, ExploreUnitInfoCtr::Owned>;
    void init(const Model::List<Model::r_unit>& units, Choice action);
    void OnCreate() override;

private:
    void UnitSelect(ExploreUnitInfoCtr::Unit unit, ExploreUnitInfoCtr::Owned owned);

    WeakRef<ScrollView> scrollView;
    WeakRef<Table> table;
    WeakRef<Object> goEmpty;
    Choice actionUnitSelect;
};

/// The three durations, and the buff that shortens them.
class ExploreTimeSelectCtr : public PopupCtr {
public:
    void init(Callback<int> action);
    void OnCreate() override;

private:
    void TimeSelect(Object* go);

    WeakRef<Object> buttons;
    WeakRef<Sprite> spriteBuff;
    WeakRef<Label> labelBuff;
    Callback<int> actionTimeSelect;
};

/// What a unit has brought home, and the offer to send it again.
class ExploreAddRewardPopupCtr : public PopupCtr {
public:
    /// The last of the rewards is the bonus, whose count may be 0.
    void init(const std::array<Model::reward_item, 3>& rewards, Callback<> close, Callback<> retry);
    void ClickClose(Object* button) override;
    void OnCreate() override;

private:
    void OnOpened() override;
    void Retry();

    std::array<WeakRef<ItemBoxCtr>, 3> boxes;
    WeakRef<Object> goBasicReward;
    WeakRef<Object> goAddReward;
    Callback<> closeAction;
    Callback<> action;
};

/// Asks before an exploration is given up, and gives it up. It closes when the exploration ends by itself.
class ExploreCancelPopupCtr : public PopupCtr {
public:
    void init(std::shared_ptr<Model::p_explore> slot, Callback<> cancelled);
    void OnCreate() override;

private:
    void OnOpened() override { Start(CloseAtTheEnd()); }
    Routine CloseAtTheEnd();
    void ExploreCancel(Object* go);

    std::shared_ptr<Model::p_explore> p_explore;
    Callback<> actionExploreCancel;
};
