#include "GameTest.h"

#include "core/Lookup.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "shell/ScreenInterfaces.h"
#include "shell/UIManager.h"
#include "shell/popups/ItemGetPopUpCtr.h"
#include "shell/popups/Item_Detail_Popup_Ctr.h"

struct ItemPopupsTest : GameTest {
    static constexpr auto popup = "CenterUI/ItemGetPopUp", backdrop = "ItemGetPopUp/BlackBG",
                          grid = "ItemGetPopUp/ScrollView/Grid";
    static constexpr int buff = Item::GoldBuff, ancient = 741101, unknown = 5;

    static int UnitOfRarity(int rarity) {
        return FindFirst(Data().r_unit_list, &Model::r_unit::rare_type, rarity)->unit_id;
    }
    Sprite& FrameOf(int box) { return *Row(grid, box).Find("Frame")->Get<Sprite>(); }
    std::string AmountOf(int box) { return TextIn(Row(grid, box), "Frame/Label"); }
};

TEST_F(ItemPopupsTest, EachKindOfRewardHasItsFrameAndAmountAndOneTapCloses) {
    int closed = 0;
    ShowRewards({Reward(Item::Gold, 12345), Reward(buff, 1), Reward(unknown, 1), Reward(UnitOfRarity(5), 1),
                 Reward(ancient, 1)},
                {.closed = {&Data(), [&] { ++closed; }}});
    ASSERT_EQ(RowCount(grid), 4);
    EXPECT_EQ(FrameOf(3).Alpha(), 0);
    Play(1);
    Screenshot("Rewards");
    EXPECT_EQ(FrameOf(3).Alpha(), 1);
    EXPECT_EQ(AmountOf(0), "12.34a");
    EXPECT_EQ(AmountOf(1) + AmountOf(2) + AmountOf(3), "");
    EXPECT_EQ(FrameOf(2).SpriteName(), "item_box6");
    EXPECT_EQ(FrameOf(3).SpriteName(), "item_box8");
    EXPECT_FALSE(Row(grid, 2).Find("Icon_eff_Rainbow")->Active()); // it isn't the player's first copy

    ShowRewards({Reward(Item::Dia, 3)}, {.closed = {&Data(), [&] { ++closed; }}});
    ASSERT_EQ(RowCount(grid), 5) << "the player may not have seen the others yet";
    EXPECT_EQ(FrameOf(3).Alpha(), 1);
    EXPECT_EQ(FrameOf(4).Alpha(), 0);
    Play(1);
    Screenshot("RewardsAdded");
    EXPECT_EQ(FrameOf(4).Alpha(), 1);
    EXPECT_EQ(AmountOf(4), "3");
    Tap(backdrop);
    EXPECT_TRUE(IsAllClosed());
    ShowRewards({Reward(Item::Dia, 3)});
    EXPECT_EQ(RowCount(grid), 1);
    PressBack();
    EXPECT_EQ(closed, 2);
}

TEST_F(ItemPopupsTest, AnAdvertsRewardAndARunningSummonKeepItOpen) {
    ShowRewards({Reward(Item::Dia, 3)}, {.isRewardAD = true});
    Tap(backdrop);
    Screenshot("RewardsAdvert");
    Ui().itemGetPopUpCtr->isGachaPlaying = true;
    PressBack();
    EXPECT_TRUE(IsShown(popup));
    Ui().itemGetPopUpCtr->isGachaPlaying = false;
    Tap("ItemGetPopUp/btnClose");
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(ItemPopupsTest, ALongListFollowsItsBoxes) {
    ShowRewards(Model::List<Model::reward_item>(33, Reward(UnitOfRarity(2), 1)),
                {.title = TITLE_TYPE::UNIT_GET});
    const ScrollView& list = *At("ItemGetPopUp/ScrollView").Get<ScrollView>();
    Play(0.8);
    EXPECT_EQ(list.Offset(), 0);
    Play(5);
    Screenshot("RewardsMany");
    EXPECT_GT(list.Offset(), 0);
    EXPECT_EQ(list.Offset(), list.Range());
}

TEST_F(ItemPopupsTest, ARareNewUnitIntroducesItselfAlsoWhenHurriedUnlessTheSettingIsOff) {
    struct Introduction : NewUnitScreen {
        void Introduce(std::shared_ptr<Model::r_unit>) override { Open(); }
    };
    const WeakRef<Object> screen = At("CenterUI").NewChild("Introduction");
    screen->SetActive(false);
    Ui().newUnitGetCtr = &screen->Add<Introduction>();
    const Model::List<Model::reward_item> rewards{Reward(UnitOfRarity(5), 1, true),
                                                  Reward(UnitOfRarity(3), 1, true)};

    ShowRewards(rewards);
    PressBack();
    Play(3);
    EXPECT_TRUE(screen->Showing());
    EXPECT_EQ(FrameOf(1).Alpha(), 0);
    Ui().settingCtr->Open(); // like a popup that has been loading, it opens behind them
    PressBack();
    EXPECT_EQ(FrameOf(1).Alpha(), 1);
    EXPECT_TRUE(Row(grid, 1).Find("Icon_eff_P")->Active());
    PressBack();
    EXPECT_FALSE(IsShown(popup));
    EXPECT_TRUE(IsShown("UI/Setting"));
    PressBack();
    EXPECT_TRUE(IsAllClosed());

    Preferences::SetInt("SETTING_DIRECT_ANIMA", 0);
    ShowRewards(rewards);
    Play(1.5);
    Screenshot("RewardsRare");
    EXPECT_EQ(FrameOf(0).Alpha(), 0);
    Play(2);
    PressBack();
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(ItemPopupsTest, TheDetailDescribesEquipmentByItsGoodsAndLeavesNothingBehindForAnUnknownId) {
    Ui().itemDetailPopupCtr->OpenItemPopup(unknown);
    EXPECT_TRUE(IsAllClosed());
    Screenshot("TopLeft");

    Ui().itemDetailPopupCtr->OpenItemPopup(751101);
    Play(0.5);
    Screenshot("ItemDetail");
    EXPECT_EQ(SpriteOf("Item_Detail_Popup/Info/ItemBG/Icon"), "751101");
    EXPECT_EQ(TextOf("Item_Detail_Popup/Info/LabelText"), Message::GetMessage("r_item_explaination_710304"));
    Tap("Item_Detail_Popup/CloseButton");
    EXPECT_TRUE(IsAllClosed());
}
