#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "gear/inventory/InventoryDetailCtr.h"
#include "gear/inventory/InventoryRules.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

/// One item in the inventory. A tap opens its detail.
class InventoryItemCtr : public Component {
public:
    void Init(const Model::p_item& item);
    void CountUpdate();

    void OnCreate() override;

private:
    void ClickDetail();

    std::shared_ptr<Model::r_item> r_item;
    WeakRef<Sprite> spriteBackground;
    WeakRef<Sprite> sprItem;
    WeakRef<Label> labelCount;
    WeakRef<Object> goDot;
};

/// The items that the player holds, in three tabs.
class InventoryCtr : public PopupCtr {
public:
    void Init() override;
    void Open() override;
    void Refresh() override;
    void OpenDetail(std::shared_ptr<Model::r_item> item) { detail->OpenItem(std::move(item)); }

    void OnCreate() override;

private:
    void TapSetting();
    void CountUpdate();
    void ClickTap(int tab);
    void Order();

    std::optional<ItemCategory> category;         // of the chosen tab; none: all
    std::vector<WeakRef<InventoryItemCtr>> cells; // the visible ones
    TabRow tabs;
    WeakRef<Sprite> spriteOrder;
    WeakRef<Object> objNonItem;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
    WeakRef<InventoryDetailCtr> detail;
};
