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
    Ref<ArtifactBox> box;
    Ref<Label> artifact_name;
    Ref<Label> artifact_buy_count;
    Ref<PayButton> buy_button;
};

/// Asks before an artifact is bought.
class ArtifactStoreConfirmCtr : public PopupCtr {
public:
    void Ask(const Model::p_artifact_store& slot);

    void OnCreate() override;

private:
    void Buy(Object* button);
    void Bought(int result);

    int artifact_id = 0;
    Ref<ArtifactBox> box;
    Ref<Label> confirm_message;
    Ref<PayButton> buy_button;
};

class ArtifactStoreCtr : public PopupCtr {
public:
    void Init() override;
    void Open() override;
    void Refresh() override;

    void OnCreate() override;

private:
    void NewDay();
    void OnDia();
    void OnClickBuy(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    std::vector<Ref<ArtifactStoreItemCtr>> rows;
    Ref<ScrollView> scrollView;
    Ref<Table> grid;
    Ref<Object> goEndShopIcon;
    Ref<ArtifactStoreConfirmCtr> artifactStoreConfirmCtr;
};
