#pragma once

#include "core/state/EventManager.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "gear/costume/CostumeInfoCtr.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

/// The costumes' tab: a row for each costume of the player's character, and a preview of its figure.
class CostumeCtr : public ScreenCtr {
public:
    /// Adds the costumes' effects to the player's stats and keeps them up to date.
    void Init() override;
    /// Called when the player has changed character, since each has costumes of its own.
    void Refresh() override;

    void OnCreate() override;
    void OnShow() override { InfoUpdate(); }

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void InfoUpdate();
    void BalanceUpdate();
    void ClickTabButton(int tab);
    void OptionUpdate();

    void OpenCostumeDetail(const Model::r_costume& costume);

    std::vector<WeakRef<CostumeInfoCtr>> costumeInfoCtrList; // empty before the first opening
    int step = 1;                                            // how many levels a tap may buy
    TabRow tabs;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> table;
    WeakRef<PopupCtr> detail;
    WeakRef<Skeleton> figure;
    WeakRef<Label> labelDetailName;
};
