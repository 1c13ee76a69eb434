#include "GearTest.h"

#include "shell/UIManager.h"
#include "shell/popups/ItemGetPopUpCtr.h"

/// A player who has three of every box and ticket, and the inventory open.
struct InventoryTest : GearTest {
    static constexpr auto grid = "Inventory/Popup/ScrollView/Grid", use = "Inventory/Detail/Button/OKButton";
    static constexpr auto boxCall = "api/Inventory/UseInventoryItemEX",
                          ticketCall = "api/Gacha/GachaSummonsEX", buffCall = "api/Inventory/UseBuffBoxEX",
                          eventCall = "api/Event/EventCheckEX";
    static constexpr int ticket = 710201, stoneBox = Item::MemoryChest, essenceBox = 710222,
                         boxQuest = 86010107;

    InventoryTest() { Tap("TopRightInfo/ButtonInventory"); }

    /// Gives the player the event quest for boxes, which otherwise comes on the second day.
    void JoinBoxQuest() {
        Data().p_event_list.emplace_back(std::make_shared<Model::p_event>())->event_quest_id = boxQuest;
    }
    int ItemAt(int index) {
        return std::stoi(Row(grid, index).Find("Background/Icon")->Get<Sprite>()->SpriteName());
    }
    Object* CellOf(int item) {
        for (int i = 0; i < RowCount(grid); ++i)
            if (ItemAt(i) == item) return &Row(grid, i);
        return nullptr;
    }
    void OpenDetail(int item) { Tap(*CellOf(item)->Find("Background")); }
    std::string Choose(const std::string& button) {
        Tap("Inventory/Detail/Button/" + button);
        return TextOf("Detail/Button/NumBG/Label");
    }
    void CloseRewards() {
        ASSERT_TRUE(Ui().itemGetPopUpCtr->Showing());
        EXPECT_FALSE(IsShown("Inventory/Detail"));
        Ui().itemGetPopUpCtr->Close();
    }
};

TEST_F(InventoryTest, ItemsAreListedByCountAndANewOneAppearsAtOnce) {
    Screenshot("Inventory");
    EXPECT_EQ(ItemAt(0), Item::Gold);
    EXPECT_FALSE(CellOf(Item::GuildFlag)) << "none held";
    EXPECT_FALSE(Row(grid, 0).Find("Dot")->Showing());
    OpenDetail(Item::Essence);
    Screenshot("InventoryResource");
    EXPECT_FALSE(IsShown(use));
    PressBack();

    SetBalance(essenceBox, 12'345);
    SetBalance(stoneBox, 0);
    Tap("MenuTap/Box");
    EXPECT_EQ(TextIn(Row(grid, 0), "LabelBG/Label"), "x12.34a");
    EXPECT_TRUE(Row(grid, 0).Find("Dot")->Showing());
    EXPECT_EQ(ItemAt(1), ticket);
    Tap("Popup/Fileter");
    EXPECT_EQ(ItemAt(0), ticket) << "equal counts keep their order";
    EXPECT_EQ(ItemAt(RowCount(grid) - 1), essenceBox);

    for (const auto& [id, item] : Data().item_list) SetBalance(id, 0);
    Tap("MenuTap/All");
    ASSERT_FALSE(IsShown(grid));
    PlayUntil([&] {
        ::Post(ITEM_DROP, &Data());
        return IsShown(grid);
    });
    PressBack();
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(InventoryTest, OnlyItsButtonClicks) {
    PressBack();
    EXPECT_TRUE(MakesSound([&] { At("TopRightInfo/ButtonInventory").Get<TouchArea>()->Click(); }));
    PressBack();
    EXPECT_FALSE(MakesSound([] { Ui().inventoryCtr->Open(); })) << "it would be heard twice";
}

TEST_F(InventoryTest, AnItemThatTheTablesDontKnowYetStaysOut) {
    constexpr int unknownItem = 710999;
    Data().item_list.Set(unknownItem, std::make_shared<Model::p_item>(Model::p_item{
                                          .item_id = unknownItem, .amountList = 1'000'000'000}));
    Tap("MenuTap/All");
    EXPECT_EQ(ItemAt(0), Item::Gold);
}

TEST_F(InventoryTest, TheCountStaysWithinWhatIsHeldAndAHundredTickets) {
    SetBalance(essenceBox, 5000);
    SetBalance(ticket, 250);
    OpenDetail(essenceBox);
    Screenshot("InventoryBox");
    EXPECT_EQ(Choose("PlusBG"), "5000");
    EXPECT_EQ(Choose("MaxBG"), "100");
    EXPECT_EQ(Choose("PlusBG"), "101");
    PressBack();
    OpenDetail(ticket);
    EXPECT_EQ(Choose("PlusBG"), "100");
    EXPECT_EQ(Choose("MinusBG"), "99");
    EXPECT_EQ(Choose("MinBG"), "1");
    EXPECT_EQ(Choose("MinusBG"), "1");
}

TEST_F(InventoryTest, ABoxATicketAndTheBuffBoxGiveWhatTheyHoldAndFailuresNothing) {
    const auto failThenUse = [&](int item, const char* call) {
        OpenDetail(item);
        const int counted = RequestCount(eventCall);
        for (const auto& failure : {lost, Refused()}) {
            SetFault(call, failure);
            Tap(use);
            EXPECT_EQ(Balance(item), 3);
            EXPECT_EQ(RequestCount(eventCall), counted);
        }
        SetFault(call, works);
        Tap(use);
        CloseRewards();
        EXPECT_FALSE(CellOf(item));
    };
    JoinBoxQuest();
    const BigInteger essence = Balance(Item::Essence), stones = Balance(Item::MemoryStone);
    failThenUse(essenceBox, boxCall);
    EXPECT_GE(Balance(Item::Essence), essence + 60);
    EXPECT_LE(Balance(Item::Essence), essence + 180);
    EXPECT_EQ(LastForm(eventCall).at("event_quest_id"), boxQuest);
    EXPECT_EQ(LastForm(eventCall).at("count"), 3);

    failThenUse(ticket, ticketCall);
    EXPECT_EQ(Data().gacha_unit_result_list.size(), 3u);
    EXPECT_GE(Balance(Item::MemoryStone), stones + 3);
    EXPECT_LE(Balance(Item::MemoryStone), stones + 15);

    failThenUse(Item::BuffBox, buffCall);
    EXPECT_GT(Data().p_buff->attack_up, ServerNow().AddDays(2));
}

TEST_F(InventoryTest, ALostOrLateReplyGivesWhatTheBoxesHoldOnce) {
    const BigInteger essence = Balance(Item::Essence);
    SetFault(boxCall, replyLost);
    OpenDetail(essenceBox);
    Tap(use);
    CloseRewards();
    EXPECT_EQ(Balance(essenceBox), 0);
    EXPECT_GE(Balance(Item::Essence), essence + 60);
    EXPECT_LE(Balance(Item::Essence), essence + 180);

    SetFault(buffCall, late);
    OpenDetail(Item::BuffBox);
    Tap(use);
    EXPECT_FALSE(CanTap(use));
    SetFault(buffCall, works);
    CloseRewards();
    EXPECT_EQ(Balance(Item::BuffBox), 0);
    EXPECT_NEAR((Data().p_buff->attack_up - ServerNow()).TotalDays(), 3, 0.1);
}

TEST_F(InventoryTest, ATicketWhoseReplyIsLostIsDrawnOnce) {
    OpenDetail(ticket);
    Choose("MinBG");
    SetFault(ticketCall, replyLost);
    Tap(use);
    CloseRewards();
    EXPECT_EQ(Balance(ticket), 2);
    EXPECT_EQ(Data().gacha_unit_result_list.size(), 1u);
}

TEST_F(InventoryTest, TicketsAndBoxesOfStonesCountForTheirMissions) {
    const auto counts = [&](int item, std::vector<int> missions) {
        const auto progress = [&](int mission) {
            int count = 0;
            ChangeAccount([&](Server::Account& account) {
                const Server::Json* row = Server::FindRow(account["p_mission"], "mission_id", mission);
                if (row) count = int(Server::Big(*row, "current_count"));
            });
            return count;
        };
        std::map<int, int> before;
        for (const int mission : missions) before[mission] = progress(mission);
        OpenDetail(item);
        Tap(use);
        Play(1);
        CloseRewards();
        for (const int mission : missions) EXPECT_EQ(progress(mission), before[mission] + 3) << mission;
    };
    counts(stoneBox, {810106});
    counts(ticket, {810220, 810222});
    counts(710208, {810224, 810226});
}

TEST_F(InventoryTest, ALateReplyBelongsToWhatWasUsed) {
    JoinBoxQuest();
    OpenDetail(stoneBox);
    Choose("MinusBG");
    SetFault(boxCall, late);
    Tap(use);
    PressBack();
    OpenDetail(ticket);
    EXPECT_FALSE(CanTap(use));
    SetFault(boxCall, works);
    Play(1);
    EXPECT_EQ(SpriteOf("ItemGetPopUp/ScrollView/Grid/PF_Item_box/Frame/item"), "710107");
    EXPECT_EQ(LastForm(eventCall).at("count"), 2);
    EXPECT_EQ(TextIn(*CellOf(stoneBox), "LabelBG/Label"), "x1");
    EXPECT_TRUE(IsShown("Inventory/Detail")) << "that of the ticket";

    Ui().itemGetPopUpCtr->Close();
    SetFault(ticketCall, late);
    Tap(use);
    PressBack();
    OpenDetail(ticket);
    SetFault(ticketCall, works);
    CloseRewards(); // no ticket is left, so the popup has closed although it was opened anew
}

struct NewInventoryTest : GameTest {};

TEST_F(NewInventoryTest, AnEmptyTabSaysSoAndTheOrderOutlastsARestart) {
    Tap("TopRightInfo/ButtonInventory");
    Screenshot("InventoryFew");
    for (const auto& [id, item] : Data().item_list) SetBalance(id, 0);
    Tap("MenuTap/Box");
    EXPECT_TRUE(IsShown("Popup/NonItem"));
    Screenshot("InventoryEmpty");
    Tap("Popup/Fileter");
    Restart();
    Tap("TopRightInfo/ButtonInventory");
    EXPECT_EQ(SpriteOf("Popup/Fileter/Sprite"), "list_btn2");
}
