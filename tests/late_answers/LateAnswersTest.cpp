#include "GuildTest.h"

/// A player who goes on while the server takes its time.
struct LateAnswersTest : GuildMemberTest {
    void CloseAll() {
        while (!IsAllClosed() || IsShown("Chatting")) PressBack();
    }
    void TapAll(std::initializer_list<std::string_view> paths) {
        for (const std::string_view path : paths) Tap(path);
    }
};

TEST_F(LateAnswersTest, APopupThatWasOpenedAnewStaysOpen) {
    Data().p_chat_blacklist_list = {std::make_shared<Model::p_chat_blacklist>(1, 900001, "Ann"),
                                    std::make_shared<Model::p_chat_blacklist>(2, 900002, "Ben")};
    SetBalance(Item::FrogCake, 100);
    SetBalance(Item::Dia, 10'000);
    SetBalance(Item::MemoryChest, 100); // more than of any other box

    int times = 0; // each popup opens twice, the second time for something else where it can
    const struct {
        std::string call, popup, send;
        std::function<void()> enter, open;
        int backs = 1; // how often the back key is pressed to close it; 0: it stays open
    } cases[] = {
        {"api/User/UseCouponEX", "Setting/Popup/Under/Account/CouponPopup", "CouponPopup/Popup/ConfirmButton",
         [&] { TapAll({"TopRightInfo/ButtonMenu", "Menu/Popup/Setting"}); },
         [&] {
             Tap("ManagementBG/CouponButton");
             Type("CouponPopup/Popup/Input", "HELLO");
         }},
        {"api/Profile/ChatUserBanCancelEX", "BanList/Confirm", "BanList/Confirm/BtnOK",
         [&] { TapAll({"ChatPanel/ChatBtn", "Chatting/BtnBan"}); },
         [&] { Tap(*Row("BanList/ScrollView/Grid", times).Find("BtnBanCancel")); }},
        {"api/FrogShop/BuyFrogShopStoreEX", "StorePanel/Confirm", "StorePanel/Confirm/Popup/BuyBtn",
         [&] { TapAll({"TopRightInfo/ButtonMenu", "Menu/Popup/FrogShop", "FrogShop/Popup/Button/Store"}); },
         [&] { Tap(*Row("StorePanel/ScrollView/Table", 0).Find("BuyBtn")); }},
        {"api/Unit/UnitJoinEX", "UnitList/UnitPopup", "UnitPopup/Enhance/ButtonJoin",
         [&] { Tap("BottomUI/Button/ButtonFriend"); },
         [&] { Tap(*At("UnitList/ScrollView/Table").Child(0)); }},
        {"api/Unit/UnitJoinEX", "UnitList/UnitPopup", "UnitPopup/Enhance/ButtonJoin",
         [&] { Tap("BottomUI/Button/ButtonFriend"); },
         [&] {
             // The first card's unit has joined above. The second time leads to the next tab.
             times == 0 ? Tap(*At("UnitList/ScrollView/Table").Child(3))
                        : Tap("UnitPopup/Button/ButtonChange");
         },
         0},
        {"api/Inventory/UseInventoryItemEX", "Inventory/Detail", "Inventory/Detail/Button/OKButton",
         [&] { TapAll({"TopRightInfo/ButtonInventory", "MenuTap/Box"}); },
         [&] {
             Tap(*Row("Inventory/Popup/ScrollView/Grid", 0).Find("Background"));
             if (times == 0) Tap("Inventory/Detail/Button/MinusBG"); // leaves one
         }},
        {"api/User/UpdateNicknameEX", "ChangeCharNick/ChangeNickPopup",
         "ChangeNickConfirmPopup/BtnChangeComplete", [&] { Tap("TopInfo/OrvanIconSprite"); },
         [&] {
             Tap("UI/Profile/Account/NickNameChangeButton");
             Type("ChangeNickPopup/Input", times == 0 ? "Mirabel7" : "Mirabel8");
             if (times == 0) Tap("ChangeNickPopup/BtnChange");
         },
         2},
        {Api("GuildAttendance"), "AttendanceCheckPopup",
         "AttendanceCheckPopup/Panel/Main/Buttons/NormalAttendance", [&] { OpenGuild(); },
         [&] { Tap(lobby + "Info/Bottom/Buttons/AttendanceButton"); }},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.call);
        each.enter();
        times = 0;
        each.open();
        const int calls = RequestCount(each.call);
        SetFault(each.call, late);
        Tap(each.send);
        for (int i = 0; i < each.backs; ++i) PressBack();
        EXPECT_EQ(IsShown(each.popup), each.backs == 0);
        ++times;
        each.open();
        SetFault(each.call, works);
        EXPECT_EQ(RequestCount(each.call), calls + 1);
        EXPECT_TRUE(IsShown(each.popup));
        TakeMessage();
        CloseAll();
    }
}
