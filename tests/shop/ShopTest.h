#pragma once

#include "GameTest.h"
#include "core/Lookup.h"
#include "core/state/Message.h"
#include "core/state/Products.h"

struct ShopTest : GameTest {
    using GameTest::GameTest;
    static constexpr const char *buy = "api/Shop/BuyShopItemEX", *order = "api/Shop/BuyOrderShopItemEX";

    static Model::r_shop& Product(int shop_id) {
        return *FindOne(Data().r_shop_list, &Model::r_shop::shop_id, shop_id);
    }
    /// The row that shows the product in whichever shop is open; none if no row does.
    Object* FindRowOf(int shop_id) {
        const std::string name = Message::GetMessage(Product(shop_id).shop_name_tk);
        for (Label* label : At("UI").GetInChildren<Label>())
            if (label->Showing() && label->object().name == "Name" && label->Text() == name)
                for (WeakRef<Object> row = label->object().Parent(); row; row = row->Parent())
                    if (row->Parent()->name == "Table") return row.Get();
        return nullptr;
    }
    Object& Part(int shop_id, std::string_view path) {
        if (!FindRowOf(shop_id)) throw std::runtime_error("no row shows " + std::to_string(shop_id));
        return *FindRowOf(shop_id)->Find(path);
    }
    std::string TextIn(int shop_id, std::string_view path) {
        return Part(shop_id, path).Get<Label>()->Text();
    }
    bool IsOn(int shop_id, std::string_view button = "BuyBtn") {
        return Part(shop_id, button).Get<Sprite>()->SpriteName() == "btn_up_on";
    }

    void OpenShop(const std::string& tab) {
        Tap("BottomUI/Button/ButtonShop");
        Tap("UI/Shop/Button/" + tab);
    }
    void Buy(int shop_id) {
        Tap(Part(shop_id, "BuyBtn"));
        const bool isInStore = Product(shop_id).price_type == PriceType::Store;
        Tap(isInStore ? "PackageBuyCheck/Popup/BuyBtn" : "ItemBuyCheck/Popup/BuyBtn");
        Play(isInStore ? 2 : 0.3);
    }
    void WatchFor(int shop_id) {
        Tap(Part(shop_id, "AdBtn"));
        Play(4.5);
    }
    /// Closes the reward popup, and returns whether it was open.
    bool TakeRewards() {
        if (!IsShown("ItemGetPopUp")) return false;
        PressBack();
        return true;
    }
    Server::Json StoredMail() {
        Server::Json mail;
        ChangeAccount([&](Server::Account& account) { mail = account["p_mail"]; });
        return mail;
    }
};

struct GrownShopTest : ShopTest {
    GrownShopTest()
        : ShopTest("grown") {}
};
