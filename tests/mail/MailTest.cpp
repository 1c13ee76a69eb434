#include "RewardsTest.h"

#include "commerce/mail/MailRules.h"
#include "core/state/Hooks.h"
#include "engine/Preferences.h"

/// A new player, with the first day's 50 diamonds in the mailbox.
struct MailTest : RewardsTest {
    static constexpr auto receiveOne = "api/Mail/ReceiveMailEX", receiveAll = "api/Mail/ReceiveAllMailEX",
                          allButton = "Mail/Popup/AllButton";
    static constexpr int notOwned = 710203;

    void Send(const Model::Rewards& rewards) {
        ChangeAccount([&](Server::Account& account) { SendMail(account, {"MAIL_TITLE_EVENT"}, rewards); });
    }
};

TEST_F(MailTest, SlotsOfOneItemAddUpWhetherItIsHeldOrNot) {
    Send({{Item::Dia, 100}, {notOwned, 2}, {Item::Dia, 100}, {notOwned, 3}, {Item::SoulStone, 12345}});
    hooks.mailArrived();
    OpenFromMenu("Mail");
    EXPECT_TRUE(At(mailMark).Active());
    Screenshot("Mail");
    ASSERT_EQ(RowCount(mails), 2);
    EXPECT_EQ(TextIn(Row(mails, 0), "Name"), "Attendance, day 1");
    EXPECT_EQ(TextIn(*Row(mails, 1).Find("Grid")->Child(4), "Label"), "x12.34a");

    Tap(*Row(mails, 1).Find("ReceiveButton"));
    EXPECT_EQ(LastForm(receiveOne)["reward1_amount"], "400");
    EXPECT_EQ(Balance(Item::Dia), 500);
    EXPECT_EQ(Balance(notOwned), 5);
    EXPECT_EQ(Data().mission_count.total_dia_get_count, 200);
    ASSERT_EQ(RowCount(mails), 1);

    Tap(allButton);
    EXPECT_EQ(Balance(Item::Dia), 550);
    EXPECT_TRUE(IsShown("Mail/Popup/NoMail"));
    EXPECT_FALSE(IsShown(allButton));
    Screenshot("MailEmpty");
    CloseAll();
    EXPECT_FALSE(At(mailMark).Active());
}

TEST_F(MailTest, WhatFailsGivesNothingAndCanBeTriedAgain) {
    SetFault("api/Mail/LoadMailEX", lost);
    OpenFromMenu("Mail");
    EXPECT_FALSE(IsShown("UI/Mail"));
    SetFault("api/Mail/LoadMailEX", works);
    OpenFromMenu("Mail");
    for (const Server::Fault& fault : {lost, Refused()}) {
        SetFault(receiveOne, fault);
        SetFault(receiveAll, fault);
        Tap(*Row(mails, 0).Find("ReceiveButton"));
        Tap(allButton);
        EXPECT_EQ(RowCount(mails), 1);
    }
    EXPECT_EQ(RequestCount(receiveOne) + RequestCount(receiveAll), 2 * (tries + 1));
    EXPECT_EQ(Data().mission_count.total_dia_get_count, 0);
    CloseAll();
    Restart();
    EXPECT_EQ(Balance(Item::Dia), 300);
}

TEST_F(MailTest, NothingElseIsTappedWhileItLoads) {
    SetFault("api/Mail/LoadMailEX", late);
    OpenFromMenu("Mail");
    EXPECT_FALSE(CanTap("Menu/Popup/Mail")); // else a second tap would open the mail again later
    SetFault("api/Mail/LoadMailEX", works);
    EXPECT_TRUE(IsShown("UI/Mail"));
    CloseAll();
}

TEST_F(MailTest, ReceivingAllPaysOnceAlthoughItsReplyIsLostAndLeavesNewMail) {
    Send({{Item::MemoryStone, 7}, {Item::Dia, 1}, {Item::Dia, 2}});
    OpenFromMenu("Mail");
    Send({{notOwned, 1}});
    SetFault(receiveAll, replyLost);
    Tap(allButton);
    EXPECT_EQ(Balance(Item::Dia), 353);
    EXPECT_EQ(ServerBalance(Item::Dia), 353);
    EXPECT_EQ(ServerBalance(Item::MemoryStone), 57);
    EXPECT_EQ(RowCount(mails), 1);
}

TEST_F(MailTest, ReceivingAllAlsoPaysWhatHasComeWhileTheListLoadsAnew) {
    Send({{Item::MemoryStone, 7}});
    OpenFromMenu("Mail");
    Send({{Item::MemoryStone, 5000}, {Item::Dia, 30}});
    Send({{notOwned, 2}});
    SetFault("api/Mail/LoadMailEX", late);
    hooks.mailArrived();
    Tap(allButton);
    SetFault("api/Mail/LoadMailEX", works);
    EXPECT_EQ(RowCount(mails), 0);
    for (const auto& [item, amount] : {std::pair{Item::MemoryStone, 5057}, {notOwned, 2}, {Item::Dia, 380}}) {
        EXPECT_EQ(Balance(item), amount);
        EXPECT_EQ(ServerBalance(item), amount);
    }
    EXPECT_EQ(Data().mission_count.total_dia_get_count, 80);
}

TEST_F(MailTest, MailThatHasExpiredMeanwhilePaysNothing) {
    Send({{Item::MemoryStone, 7}});
    OpenFromMenu("Mail");
    ChangeAccount([](Server::Account& account) { account["p_mail"].clear(); });
    Tap(allButton);
    EXPECT_EQ(RowCount(mails), 0);
    EXPECT_EQ(Balance(Item::MemoryStone), 50);
    EXPECT_EQ(ServerBalance(Item::MemoryStone), 50);
}

TEST_F(MailTest, WhatExpiresWhileItShowsCostsNoGoldAndIsNotAnnouncedLater) {
    const auto expireAll = [&] {
        ChangeAccount([](Server::Account& account) {
            for (Server::Json& mail : account["p_mail"]) mail["expire_time"] = account.now.Text();
        });
    };
    Send({{Item::Gold, 1000}});
    OpenFromMenu("Mail");
    expireAll();
    Send({{notOwned, 1}});
    const BigInteger gold = Balance(Item::Gold) + 1'000'000; // earned since the last sync
    Data().item_list.Find(Item::Gold)->SetBalance(gold);
    Tap(allButton);
    EXPECT_GE(Balance(Item::Gold), gold);

    expireAll();
    Send({{notOwned, 2}});
    Tap(*Row(mails, 0).Find("ReceiveButton"));
    EXPECT_EQ(TextIn(*Row(mails, 0).Find("Grid")->Child(0), "Label"), "x2") << "what has come instead";
    EXPECT_EQ(Balance(notOwned), 0);

    expireAll();
    CloseAll();
    EXPECT_TRUE(At(mailMark).Active());
    Sync();
    EXPECT_FALSE(At(mailMark).Active());
}

TEST_F(MailTest, TitlesComeInTheLanguageOfTheLastLogin) {
    Preferences::SetText("GameLang", "ja");
    Restart();
    OpenFromMenu("Mail");
    EXPECT_EQ(TextIn(Row(mails, 0), "Name"), "ログイン1日目の報酬");
}

TEST_F(MailTest, TheTimeLeftIsRoundedDown) {
    const std::pair<int, const char*> cases[] = {
        {25 * 3600, "1 d"}, {86399, "23 h"}, {7200, "2 h"}, {3599, "Under 1 h"}, {-90000, "Under 1 h"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(MailRemainText(TimeSpan::FromSeconds(seconds)), text);
}
