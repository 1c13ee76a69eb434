#pragma once

#include "commerce/BuyButton.h"
#include "commerce/RewardBox.h"
#include "core/model/Model.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"

using PointProduct = std::shared_ptr<Model::r_event_shop>;

/// One product of the point store.
class PointItemCtr : public Component {
public:
    /// `confirm` is called at a tap on the button.
    void Init(PointProduct product, Call<PointProduct> confirm);

    void OnCreate() override;

private:
    Ref<RewardBox> box;
    Ref<Label> labelName;
    Ref<Label> labelBuyCount;
    Ref<Object> goRefile;
    Ref<BuyButton> buyButton;
};

/// Asks how many times a product is to be bought, and buys it.
class PointConfirmCtr : public PopupCtr {
public:
    void Confirm(PointProduct product);

    Call<int> onResult;

    void OnCreate() override;

private:
    void BuyCount(int count);
    void Buy(Object* button);

    PointProduct r_event_shop;
    int buy_count = 1;
    int max_count = 1;

    Ref<RewardBox> box;
    Ref<Label> labelInfo;
    Ref<Label> labelCount;
    Ref<Label> priceLabel;
};

/// The store of the point event. What is bought arrives by mail.
class PointStoreCtr : public PopupCtr {
public:
    void Open() override;
    void Close() override;
    void Refresh() override;

    Call<> onBought;

    void OnCreate() override;

private:
    void RefreshPointStore(int result);

    Ref<Label> labelPoint;
    Ref<Table> grid;
    Ref<PointConfirmCtr> confirm;
};
