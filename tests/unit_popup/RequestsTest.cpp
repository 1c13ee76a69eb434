/*
 * Runs the same three tests for each of the five requests that the popup sends: a failed request,
 * a reply after the popup is closed, and a reply while another unit is shown. The parameter tells
 * which tab and button send the request and which event reports its success. The constructor
 * brings the archer to where that button can be tapped, and Send sets the fault before the tap, as
 * it must already hold when the request goes out.
 */
#include "UnitPopupTest.h"
#include "core/state/Num.h"
#include "engine/motion/Particles.h"

// One request under test. The name makes both the endpoint, as "Join" gives "api/Unit/UnitJoinEX",
// and the test's name, so its spelling matters: "Goodbye" here, but "GoodBye" for the tab.
struct UnitRequest {
    const char* name;
    const char* tab;
    const char* button; // path below the popup
    EVENT_TYPE success;
};

struct UnitRequestTest : UnitPopupTest, testing::WithParamInterface<UnitRequest> {
    const std::string endpoint = std::string("api/Unit/Unit") + GetParam().name + "EX";
    const EventCount successes{GetParam().success};

    UnitRequestTest() {
        // The link button shows only from level 100, so the level must be set before the popup
        // opens.
        if (GetParam().success == UNIT_LINK) SetLevel(archer, 100);
        SetBalance(Item::MemoryStone, 1000);
        Open(archer, GetParam().tab);
        if (GetParam().success == UNIT_LINK) Tap(enhance + "Unit/ButtonLink");
    }
    void Send(const Server::Fault& fault) {
        SetFault(endpoint, fault);
        Tap(popup + GetParam().button);
    }
    // The tuple holds copies, so a state taken before a request doesn't change with the unit.
    auto Archer() {
        const Model::p_unit& unit = Unit(archer);
        return std::tuple(unit.enhance_lv, unit.link, unit.is_join, unit.amount);
    }
    bool PlaysEffect() {
        return std::ranges::any_of(At("UnitList/UnitPopup").GetInChildren<Particles>(), &Particles::Showing);
    }
};

TEST_P(UnitRequestTest, LostOrRefusedItCostsNothingAndTheNextTapWorks) {
    const auto before = Archer();
    // Refused comes after lost in the same popup, so its tap also shows that a lost request
    // doesn't leave the button locked.
    for (const auto& fault : {lost, Refused(0)}) {
        Send(fault);
        EXPECT_EQ(Archer(), before);
        EXPECT_EQ(Balance(Item::MemoryStone), 1000);
        EXPECT_FALSE(PlaysEffect());
        EXPECT_EQ(successes(), 0);
    }
    Send(works);
    EXPECT_NE(Archer(), before);
    EXPECT_EQ(successes(), 1);
}

TEST_P(UnitRequestTest, ALateReplyLeavesAClosedPopupClosed) {
    Send(late);
    // The button stays locked while its request is under way.
    EXPECT_FALSE(CanTap(popup + GetParam().button));
    ClosePopup();
    SetFault(endpoint, works);
    EXPECT_EQ(successes(), 1);
    EXPECT_FALSE(IsPopupShown());
    EXPECT_TRUE(IsAllClosed());
    // The list behind the closed popup must still take over the new amount.
    EXPECT_EQ(Card(archer).Find("Amount/Label")->Get<Label>()->Text(),
              std::to_string(Unit(archer).amount) + "/2");
}

TEST_P(UnitRequestTest, ALateReplyLeavesAnotherUnitAsItIs) {
    const auto before = Archer();
    Send(late);
    Open(fox, "GoodBye");
    // Moves the count off its starting value, so that a late reply which reset it would show in
    // the label.
    Tap(release + "Count/Minus");
    Tap(popup + "Button/Button" + GetParam().tab);
    const auto shown = [&] {
        return std::tuple(TextOf(popup + "LabelName"), TextOf(enhance + "Unit/LabelLevel"),
                          Values("GetOption"), TextOf(change + "LabelAfterUnitAmount"),
                          TextOf(release + "LabelUnitAmount"));
    };
    // Taken before the archer's reply is let through; afterwards only the balance label may
    // differ.
    const auto ofFox = shown();
    SetFault(endpoint, works);
    EXPECT_NE(Archer(), before);
    EXPECT_EQ(successes(), 1);
    EXPECT_TRUE(IsPopupShown());
    EXPECT_EQ(shown(), ofFox);
    EXPECT_FALSE(PlaysEffect());
    EXPECT_EQ(TextOf(enhance + "PlayerCost1/Label"), Num::MarkNum(Balance(Item::MemoryStone)));
}

INSTANTIATE_TEST_SUITE_P(
    , UnitRequestTest,
    testing::Values(UnitRequest{"Enhance", "Enhance", "Enhance/ButtonEnhance", UNIT_ENHANCE},
                    UnitRequest{"Join", "Enhance", "Enhance/ButtonJoin", UNIT_JOIN},
                    UnitRequest{"Link", "Enhance", "Enhance/Link/ButtonLink", UNIT_LINK},
                    UnitRequest{"Change", "Change", "Change/ButtonChange", UNIT_CHANGE},
                    UnitRequest{"Goodbye", "GoodBye", "GoodBye/ButtonChange", UNIT_GOODBYE}),
    [](const auto& info) { return info.param.name; });
