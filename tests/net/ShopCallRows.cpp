#include "AllCalls.h"

static void PrepareShop(Server::Account& account) {
    account.FindOrAddRow("p_mileage", {{"gacha_origin_id", 9000}, {"gacha_count", 60}});
    account.SingleRow("p_special_gift") = {{"gift_id", 2}, {"reward_time", account.now.Text()}};
    account.SetItem(710201, 9); // boxes with units
    account.SetItem(710218, 9); // boxes with elixir
}

static WeakRef<Object> Button() { return World::Scene().Find("screen"); }

static const CallRows
    shop("Shop", PrepareShop,
         {
             CallRow("api/Shop/BuyShopItemEX", CALL(BuyShopItem(7812001, 710111, 5, {{710107, 70}}, {}, end)))
                 .CallsBackWith("1", "silence", "0")
                 .Changes("p_item p_shop serverTime"),
             CallRow("api/Shop/BuyOrderShopItemEX", CALL(BuyShopItemOrder(7825001, "order", end)))
                 .CallsBackWith("1", "silence", "0")
                 .Changes("p_costume p_shop serverTime"),
             CallRow("api/Shop/FirstDefeatEX", CALL(FirstDefeat(end)))
                 .Changes("p_shop serverTime")
                 .IfRefused("serverTime"),

             CallRow("api/Gacha/GachaEX", CALL(Gacha(9002, 710101, 5, 6, end, Button(), -1)))
                 .CallsBackWith("1 list none", "-7 none none", "0 none none")
                 .Changes("gacha_unit_result p_gacha p_item p_mileage p_unit"),
             CallRow("api/Gacha/GachaSummonsEX", CALL(GachaSummons(9, 2, 710201, 7, 6, end)))
                 .Changes("gacha_unit_result p_item p_unit"),
             CallRow("api/Gacha/GachaMileageEX", CALL(GachaMileage(Button(), 9000, end)))
                 .CallsBackWith("object 9000 1 list", "object 9000 -7 none", "object 0 0 none")
                 .Changes("p_item p_mileage_reward"),

             CallRow("api/Mail/LoadMailEX", CALL(LoadMail(end)))
                 .CallsBackWith("1", "0")
                 .Changes("p_mail")
                 .Commits(),
             CallRow("api/Mail/ReceiveMailEX", CALL(ReceiveMail(Data().p_mail_list.at(0), end)))
                 .CallsBackWith("1", "-1", "-1")
                 .Changes("p_item p_mail"),
             CallRow("api/Mail/ReceiveAllMailEX", CALL(ReceiveAllMail(end)))
                 .CallsBackWith("1 list", "0 none", "0 none")
                 .Changes("p_item p_mail"),

             CallRow("api/Gift/RewardGiftEX", CALL(RewardGift(710101, 5, 1, true, 0, end)))
                 .CallsBackWith("1", "0")
                 .Changes("p_gift p_item serverTime"),
             CallRow("api/Gift/SpecialRewardGiftEX", CALL(SpecialRewardGift(2, 710102, 5, 1, end)))
                 .CallsBackWith("1", "0")
                 .Changes("elixir p_special_gift serverTime"),

             CallRow("api/Inventory/SaveItemEX", CALL(SaveItem({{710102, "70", "70", 0}}, 1, end)))
                 .CallsBackWith("1", "0")
                 .Changes("elixir")
                 .Repeats(),
             CallRow("api/Inventory/UseInventoryItemEX", CALL(UseInventoryItem(710218, 8, 710102, 70, end)))
                 .Changes("elixir p_item"),
             CallRow("api/Inventory/UseBuffBoxEX", CALL(UseBuffBox(0, end)))
                 .Changes("p_buff p_item serverTime")
                 .IfRefused("serverTime"),
         });
