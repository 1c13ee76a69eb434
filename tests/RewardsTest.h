#pragma once

#include "GameTest.h"
#include "server/Calls.h"

/// The game, with the steps through the screens in which the player collects something.
struct RewardsTest : GameTest {
    using GameTest::GameTest;

    static constexpr auto mails = "Mail/Popup/ScrollView/Grid", mailMark = "Menu/Popup/Mail/Icon";

    static bool ShowsIn(Object& row, std::string_view path) { return row.Find(path)->Showing(); }

    /// `entry` is the name of a button in the menu, such as "Mail".
    void OpenFromMenu(const std::string& entry) {
        if (!IsShown("UI/Menu")) Tap("TopRightInfo/ButtonMenu");
        Tap("Menu/Popup/" + entry);
    }
    void CloseAll() {
        for (int left = 5; left > 0 && !IsAllClosed(); --left) PressBack();
        EXPECT_TRUE(IsAllClosed());
    }
    void EmptyMailbox() {
        OpenFromMenu("Mail");
        if (RowCount(mails) > 0) Tap("Mail/Popup/AllButton");
        CloseAll();
    }

    /// Whether one of the lines over the battle shows a reward.
    bool IsRewardLineShown(std::string_view lines = "CenterUI/GetRewardLine") {
        return std::ranges::any_of(At(lines).GetInChildren<Label>(), &Label::Showing);
    }
    /// The balance that the server has.
    BigInteger ServerBalance(int item_id) {
        BigInteger stored;
        ChangeAccount([&](Server::Account& account) { stored = account.Item(item_id); });
        return stored;
    }
};
