#pragma once

#include "core/model/PlayerGear.h"
#include "core/state/EventManager.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "gear/artifact/ArtifactBox.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/PayButton.h"

// The store sells a few copies of the day's artifacts for diamonds, the first of each for nothing. A purchase
// replaces the record of its slot, so these classes store the artifact's id and look the slot up each time.

/// One slot. It hides when it is sold out.
class ArtifactStoreItemCtr : public Component {
public:
    void Init(int id);
    void SetData();

    void OnCreate() override;

private:
    void SetButtonUI();
    void Buy();

    int artifact_id = 0;
    WeakRef<ArtifactBox> box;
    WeakRef<Label> artifact_name;
    WeakRef<Label> artifact_buy_count;
    WeakRef<PayButton> buy_button;
};

/// Asks before an artifact is bought.
class ArtifactStoreConfirmCtr : public PopupCtr {
public:
    void Ask(const Model::p_artifact_store& slot);

    void OnCreate() override;

private:
    void Buy(Object* button);
    void OnBought(int result);

    int artifact_id = 0;
    WeakRef<ArtifactBox> box;
    WeakRef<Label> confirm_message;
    WeakRef<PayButton> buy_button;
};

class ArtifactStoreCtr : public PopupCtr {
public:
    void Init() override;
    void Open() override;
    void Refresh() override;

    void OnCreate() override;

private:
    void OnNewDay();
    void OnDia();
    void OnClickBuy(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    std::vector<WeakRef<ArtifactStoreItemCtr>> rows;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
    WeakRef<Object> goEndShopIcon;
    WeakRef<ArtifactStoreConfirmCtr> artifactStoreConfirmCtr;
};
