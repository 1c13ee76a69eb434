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
    /// Takes the place of what it shows already.
    void Open(Model::List<Model::reward_item> rewards, RewardOptions options);
    /// While something new is still to appear, this only hurries it.
    void ClickClose(Object* button) override;

    /// Set by the summon screens while their effect covers the popup, which can't be closed then.
    bool isGachaPlaying = false;

    void OnCreate() override;

private:
    BackButtons::Place Place() const override { return BackButtons::InCenterUI; }
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Fill(const Model::List<Model::reward_item>& rewards);
    void FitTo(size_t count);
    Routine PlayGetEffect();

    Ref<Object> btnBlackBG;
    Ref<Object> btnClose;
    Ref<Object> hint;
    Ref<Widget> band;
    Ref<Label> titleLabel;
    Ref<ScrollView> scrollView;
    Ref<Table> grid;
    std::vector<Ref<ItemBoxCtr>> itemBoxCtrList; // those of the rewards that show

    bool isRewardAD = false;
    bool isSkip = true; // the next tap closes
    Call<> action;
};
