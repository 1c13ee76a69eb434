#pragma once

#include "engine/ui/Table.h"
#include "modes/explore/ExploreUnitCard.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/ItemBoxCtr.h"

// The popups of the exploration screen.

/// The units that a slot can send.
class ExploreUnitListCtr : public PopupCtr {
public:
    using Choice = Call<ExploreUnitInfoCtr::Unit, ExploreUnitInfoCtr::Owned>;
    void init(const Model::List<Model::r_unit>& units, Choice action);
    void OnCreate() override;

private:
    void UnitSelect(ExploreUnitInfoCtr::Unit unit, ExploreUnitInfoCtr::Owned owned);

    Ref<ScrollView> scrollView;
    Ref<Table> table;
    Ref<Object> goEmpty;
    Choice actionUnitSelect;
};

/// The three durations, and the buff that shortens them.
class ExploreTimeSelectCtr : public PopupCtr {
public:
    void init(Call<int> action);
    void OnCreate() override;

private:
    void TimeSelect(Object* go);

    Ref<Object> buttons;
    Ref<Sprite> spriteBuff;
    Ref<Label> labelBuff;
    Call<int> actionTimeSelect;
};

/// What a unit has brought home, and the offer to send it again.
class ExploreAddRewardPopupCtr : public PopupCtr {
public:
    /// The last of the rewards is the bonus, whose count may be 0.
    void init(const std::array<Model::reward_item, 3>& rewards, Call<> close, Call<> retry);
    void ClickClose(Object* button) override;
    void OnCreate() override;

private:
    void Shown() override;
    void Retry();

    std::array<Ref<ItemBoxCtr>, 3> boxes;
    Ref<Object> goBasicReward;
    Ref<Object> goAddReward;
    Call<> closeAction;
    Call<> action;
};

/// Asks before an exploration is given up, and gives it up. It closes when the trip ends by itself.
class ExploreCancelPopupCtr : public PopupCtr {
public:
    void init(std::shared_ptr<Model::p_explore> slot, Call<> cancelled);
    void OnCreate() override;

private:
    void Shown() override { Start(CloseAtTheEnd()); }
    Routine CloseAtTheEnd();
    void ExploreCancel(Object* go);

    std::shared_ptr<Model::p_explore> p_explore;
    Call<> actionExploreCancel;
};
