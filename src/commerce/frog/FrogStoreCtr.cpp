#include "commerce/frog/FrogStoreCtr.h"

#include "commerce/BuyButton.h"
#include "commerce/RewardBox.h"
#include "commerce/shop/ShopRules.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "engine/ui/ScrollView.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/popups/Rewards.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/GetRewardLineCtr.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(FrogStoreItemCtr);
COMPONENT(FrogStoreCtr);

// ---- a row

void FrogStoreItemCtr::Init(std::shared_ptr<Model::r_shop> product, Callback<> chosen) {
    shop_data = std::move(product);
    onChosen = std::move(chosen);
    Find<RewardBox>("Item")->Show(shop_data->item_id[0], "");
    Find<Label>("Name")->SetText(Message::GetMessage(shop_data->shop_name_tk));
    Find<Label>("Text")->SetText(Message::GetMessage(shop_data->shop_text1_tk));
    Find<BuyButton>("BuyBtn")->ShowPrice(shop_data->price_type, GroupedNumber(shop_data->price_amount));
    BindClick(this, "BuyBtn", &FrogStoreItemCtr::Buy);
    BuyAbleUpdate();
}

void FrogStoreItemCtr::BuyAbleUpdate() { Find<BuyButton>("BuyBtn")->ShowEnabled(CanPayFor(*shop_data)); }

void FrogStoreItemCtr::Buy(Object*) {
    if (!CanPayFor(*shop_data)) return;
    SoundManager::Click();
    onChosen();
}

// ---- the tab

void FrogStoreCtr::Init() {
    Bind(confirmPopup, "Confirm");
    BindClick(confirmPopup.Get(), "BG", &PopupCtr::ClickClose);
    BindClick(confirmPopup.Get(), "Popup/CloseButton", &PopupCtr::ClickClose);
    BindClickWithSound(this, "Confirm/Popup/BuyBtn", &FrogStoreCtr::BuyConfirmPopup);
    EventManager::Ins().AddListener(GET_ITEM, {this, &FrogStoreCtr::Refresh});
}

void FrogStoreCtr::Open() {
    const auto products = ProductsOfShop(ShopCategory::Frog);
    rows = ShowRows<FrogStoreItemCtr>(*Find<Table>("ScrollView/Table"), products.size());
    for (size_t i = 0; i < rows.size(); ++i)
        rows[i]->Init(products[i], {this, [this, product = products[i]] { OpenConfirmPopup(product); }});
    Find<ScrollView>("ScrollView")->Reset();
    Refresh();
    ScreenCtr::Open();
}

void FrogStoreCtr::Refresh() {
    for (const auto& row : rows) row->BuyAbleUpdate();
}

void FrogStoreCtr::OpenConfirmPopup(std::shared_ptr<Model::r_shop> product) {
    chosen = std::move(product);
    const std::string name = Message::GetMessage(chosen->shop_name_tk);
    Find<RewardBox>("Confirm/Popup/Item")->Show(chosen->item_id[0], "");
    Find<Label>("Confirm/Popup/Text")->SetText(Message::GetMessage("FROGSHOP_SHOP_MESSAGE", {name}));
    Find<Label>("Confirm/Popup/BuyBtn/Label")->SetText(std::to_string(chosen->price_amount));
    confirmPopup->Open();
}

void FrogStoreCtr::BuyConfirmPopup(Object* button) {
    const Model::List<Model::reward_item> rewards{Reward(chosen->item_id[0], chosen->item_amount[0])};
    const auto bought = [this, rewards, opening = confirmPopup->ThisOpening()](int result) {
        if (opening) confirmPopup->Close();
        OnBought(result, rewards);
    };
    DataUpdateManager::Ins().BuyFrogShopStore(chosen->shop_id, RewardLines(rewards, ""),
                                              DisableButtonUntil(*button, this, bought));
}

void FrogStoreCtr::OnBought(int result, const Model::List<Model::reward_item>& rewards) {
    Refresh();
    if (result != 1) return;
    Ui().getRewardLineCtr->GetObject(*rewards.front());
    CountMission(rewards);
    PostBalanceChange(rewards.front()->item_id);
}
