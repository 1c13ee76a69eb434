#pragma once

#include "commerce/BuyButton.h"
#include "commerce/RewardBox.h"
#include "core/model/Model.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/CountSelector.h"

using PointProduct = std::shared_ptr<Model::r_event_shop>;

/// One product of the point store.
class PointItemCtr : public Component {
public:
    /// `confirm` is called at a tap on the button.
    void Init(PointProduct product, Callback<PointProduct> confirm);

    void OnCreate() override;

private:
    WeakRef<RewardBox> box;
    WeakRef<Label> labelName;
    WeakRef<Label> labelBuyCount;
    WeakRef<Object> goRefile;
    WeakRef<BuyButton> buyButton;
};

/// Asks how many times a product is to be bought, and buys it.
class PointConfirmCtr : public PopupCtr {
public:
    void Confirm(PointProduct product);

    Callback<int> onResult;

    void OnCreate() override;

private:
    void BuyCount();
    void Buy(Object* button);

    PointProduct r_event_shop;

    WeakRef<RewardBox> box;
    WeakRef<Label> labelInfo;
    WeakRef<CountSelector> count;
    WeakRef<Label> priceLabel;
};

/// The store of the point event. What is bought arrives by mail.
class PointStoreCtr : public PopupCtr {
public:
    void Open() override;
    void Close() override;
    void Refresh() override;

    Callback<> onBought;

    void OnCreate() override;

private:
    void RefreshPointStore(int result);

    WeakRef<Label> labelPoint;
    WeakRef<Table> grid;
    WeakRef<PointConfirmCtr> confirm;
};
