#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"
#include "shell/popups/Rewards.h"
#include "shell/widgets/ItemBoxCtr.h"

/// What the player has just got, in boxes that appear one after another. Screens open it with `ShowRewards`.
class ItemGetPopUpCtr : public PopupCtr {
public:
    using TITLE_TYPE = ::TITLE_TYPE;
    using enum ::TITLE_TYPE;

    void Init() override;
    using PopupCtr::Open;
    /// Shows these rewards. While the popup shows others, it adds them to those.
    void Open(Model::List<Model::reward_item> rewards, RewardOptions options);
    /// Closes the popup. If any of the rewards is new to the player, a tap before all boxes have appeared
    /// only speeds them up.
    void ClickClose(Object* button) override;

    /// Set by the summon screens while their effect covers the popup, which can't be closed then.
    bool isGachaPlaying = false;

    void OnCreate() override;

private:
    BackStack::Layer BackLayer() const override { return BackStack::InCenterUI; }
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Add(const Model::List<Model::reward_item>& rewards);
    void FitTo(size_t count);
    Routine PlayGetEffect(size_t from);

    WeakRef<Object> btnBlackBG;
    WeakRef<Object> btnClose;
    WeakRef<Object> hint;
    WeakRef<Widget> band;
    WeakRef<Label> titleLabel;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
    std::vector<WeakRef<ItemBoxCtr>> itemBoxCtrList; // one for each reward shown
    RoutineHandle reveal;

    TITLE_TYPE title = ITEM_GET;
    bool isRewardAD = false;
    bool isSkip = true;              // whether the next tap closes
    std::vector<Callback<>> actions; // run when it has closed
};
