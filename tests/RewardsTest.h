#pragma once

#include "GameTest.h"
#include "server/Calls.h"

/// For the screens in which the player collects something.
struct RewardsTest : GameTest {
    using GameTest::GameTest;

    static constexpr auto mails = "Mail/Popup/ScrollView/Grid", mailMark = "Menu/Popup/Mail/Icon";

    static std::string TextIn(Object& row, std::string_view path) {
        return row.Find(path)->Get<Label>()->Text();
    }
    static bool ShowsIn(Object& row, std::string_view path) { return row.Find(path)->Showing(); }
    /// The row of a table that has this text at the path.
    Object& RowWith(std::string_view table, std::string_view path, std::string_view text) {
        for (int i = 0; i < RowCount(table); ++i)
            if (TextIn(Row(table, i), path) == text) return Row(table, i);
        throw std::runtime_error("no row says " + std::string(text));
    }

    /// "Mail", "Mission" or "Attendance".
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

    /// Whether one of the lines over the battle tells of a reward.
    bool IsRewardLineShown(std::string_view lines = "CenterUI/GetRewardLine") {
        return std::ranges::any_of(At(lines).GetInChildren<Label>(), &Label::Showing);
    }
    /// The balance that the server has.
    BigInteger Stored(int item_id) {
        BigInteger stored;
        ChangeAccount([&](Server::Account& account) { stored = account.Item(item_id); });
        return stored;
    }
};
