#pragma once

#include "core/model/Model.h"
#include "shell/popups/PopupCtr.h"

/// One product of the frog's store.
class FrogStoreItemCtr : public Component {
public:
    /// `chosen` runs at a tap on a product that the player can pay for.
    void Init(std::shared_ptr<Model::r_shop> product, Callback<> chosen);
    void BuyAbleUpdate();

private:
    void Buy(Object* button);

    std::shared_ptr<Model::r_shop> shop_data;
    Callback<> onChosen;
};

/// The tab of the frog's store, with the popup that confirms a purchase.
class FrogStoreCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;
    void Refresh() override;

private:
    void OpenConfirmPopup(std::shared_ptr<Model::r_shop> product);
    void BuyConfirmPopup(Object* button);
    void OnBought(int result, const Model::List<Model::reward_item>& rewards);

    std::vector<WeakRef<FrogStoreItemCtr>> rows;
    WeakRef<PopupCtr> confirmPopup;
    std::shared_ptr<Model::r_shop> chosen;
};
