#include "AllCalls.h"

static void Prepare(Server::Account& account) {
    account.Row("p_mileage", {{"gacha_origin_id", 9000}, {"gacha_count", 60}});
    account.One("p_special_gift")["gift_id"] = 2;
    account.SetItem(710201, 9); // boxes with units
    account.SetItem(710218, 9); // boxes with elixir
}

static Ref<Object> Button() { return World::Scene().Find("screen"); }

/// The first mail of every player.
static std::shared_ptr<Model::p_mail> Mail() {
    const auto mail = std::make_shared<Model::p_mail>();
    mail->mail_uid = 1;
    return mail;
}

static const CallRows shop(
    Prepare,
    {
        CallRow("api/Shop/BuyShopItemEX", CALL(BuyShopItem(7812001, 710111, 5, {{710107, 70}}, {}, end)))
            .Hears("1", "silence", "0"),
        CallRow("api/Shop/BuyOrderShopItemEX", CALL(BuyShopItemOrder(7825001, "order", end)))
            .Hears("1", "silence", "0"),
        CallRow("api/Shop/FirstDefeatEX", CALL(FirstDefeat(end))).LeavesBlock(),

        CallRow("api/Gacha/GachaEX", CALL(Gacha(9002, 710101, 5, 6, end, Button(), -1)))
            .Hears("1 list none", "-7 none none", "0 none none")
            .LeavesBlockWhenDone(),
        CallRow("api/Gacha/GachaSummonsEX", CALL(GachaSummons(9, 2, 710201, 7, 6, end))),
        CallRow("api/Gacha/GachaMileageEX", CALL(GachaMileage(Button(), 9000, end)))
            .Hears("object 9000 1 list", "object 9000 -7 none", "object 0 0 none"),

        CallRow("api/Mail/LoadMailEX", CALL(LoadMail(end))).Hears("1", "1", "0").AppliesRefused(),
        CallRow("api/Mail/ReceiveMailEX", CALL(ReceiveMail(Mail(), end))).Hears("1", "-1", "-1"),
        CallRow("api/Mail/ReceiveAllMailEX", CALL(ReceiveAllMail(end))).Hears("1 none", "0 none", "0 none"),

        CallRow("api/Gift/RewardGiftEX", CALL(RewardGift(710101, 5, 1, true, 0, end)))
            .Hears("1", "1", "0")
            .AppliesRefused(),
        CallRow("api/Gift/SpecialRewardGiftEX", CALL(SpecialRewardGift(2, 710102, 5, 1, end)))
            .Hears("1", "1", "0")
            .AppliesRefused(),

        CallRow("api/Inventory/SaveItemEX", CALL(SaveItem({{710102, "70", "70", 0}}, 1, end)))
            .Hears("1", "1", "0")
            .AppliesRefused(),
        CallRow("api/Inventory/UseInventoryItemEX", CALL(UseInventoryItem(710218, 8, 710102, 70, end))),
        CallRow("api/Inventory/UseBuffBoxEX", CALL(UseBuffBox(0, end))),
    });
