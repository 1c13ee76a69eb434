#include "ShopTest.h"

#include "core/state/OptionSums.h"

using GearFromTheStoreTest = ShopTest;

TEST_F(GearFromTheStoreTest, ItCountsAtOnceAndIsListed) {
    using enum State::OPTION;
    const auto points = [](State::OPTION option) { return Common::OptionValueSum(option) / 1'000'000; };
    const BigInteger attack = points(ATTACK_UP);
    Tap("TopRightInfo/ButtonWelcomePackage");
    Buy(7831003); // the blade
    TakeMessage();
    PressBack();
    EXPECT_EQ(points(ATTACK_UP), attack + 15);

    Tap("BottomUI/Button/ButtonEquip");
    Tap("OrvanEquip/Button/Costume");
    const int listed = RowCount("Costume/ScrollView/Table");
    Tap("TopRightInfo/ButtonEventShop");
    Tap("EventShop/Popup/Button/Term");
    Buy(7825001); // a costume that is listed only once it is owned
    EXPECT_EQ(points(FINAL_CRITICAL_DAMAGE_UP), 5);
    EXPECT_EQ(RowCount("Costume/ScrollView/Table"), listed + 1);
}
