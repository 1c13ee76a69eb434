/*
 * Checks the main scene and what lies around it: menu, tabs, popups that come by themselves,
 * tooltips and an advert. ShellTour plays a grown game, NewShellTour a new one, whose contents are
 * still locked.
 */
#include "Tour.h"

#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "engine/Script.h"
#include "engine/ui/SceneFile.h"
#include "shell/UIManager.h"
#include "shell/widgets/ToolTipCtr.h"

using ShellTour = Tour<>;
IN_EACH_LANGUAGE(ShellTour);

TEST_P(ShellTour, MainScene) {
    Model::p_buff& buffs = *Data().p_buff;
    // 86000 seconds are 23:53:20, just short of a day.
    buffs.attack_up = buffs.speed_up = buffs.get_gold = ServerNow().AddSeconds(86000);
    Post(GET_GIFT, nullptr);
    Play(0.1);
    CheckScreen("MainScene");
    OpenTabs({{"BottomUI/Button/ButtonFriend", "Partners"},
              {"BottomUI/Button/ButtonEquip", "Equipment"},
              {"BottomUI/Button/ButtonOoparts", "Relics"},
              {"BottomUI/Button/ButtonShop", "Shop"},
              {"BottomUI/Button/ButtonContents", "Contents"}});
    Open("TopRightInfo/ButtonMenu", "Menu");
    Tap("Menu/Popup/Saving");
    CheckScreen("PowerSaving");
    Tap("UI/Saving/Button");
}

TEST_P(ShellTour, WhatComesUnasked) {
    // With nothing open, the back key asks whether to quit; pressed again, it closes the question.
    PressBack();
    CheckScreen("QuitByBackKey");
    PressBack();

    const auto hotTime = Data().r_hot_time_list.front();
    hotTime->close_time = ServerNow().AddSeconds(3600);
    Play(1.1);
    Open("TopRightInfo/HotTime", "HotTime");
    PressBack();

    Pause(TimeSpan::FromHours(3));
    PlayUntil([&] { return IsShown("PF_OfflinePopup"); }, 10);
    CheckScreen("OfflineTime");
}

TEST_P(ShellTour, WhatItemsTellAndAnAdvert) {
    Tap("BottomUI/Button/ButtonShop");
    const auto goods = At("UI/Shop").GetInChildren<ToolTipItem>();
    // Takes the first item that shows, so the shop must have one; value() throws if no point of it
    // can be touched.
    const Vec2 point =
        Script::ScrollToTouchPoint((*std::ranges::find_if(goods, &Component::Showing))->object()).value();
    // The finger stays down until the picture is taken, as the tooltip belongs to a long press.
    Input::Press(point);
    Play(0.6);
    EXPECT_TRUE(IsShown("CenterUI/ToolTipPanel"));
    CheckScreen("ToolTip");
    Input::Release(point);

    Tap("TopRightInfo/ButtonMenu");
    Tap("Menu/Popup/Attendance");
    Tap(*Row("UI/Attendance/Popup/Table", 5).Find("Background"));
    EXPECT_TRUE(IsShown("UI/Item_Detail_Popup"));
    CheckScreen("ItemDetail");
    PressBack();
    // The back key may close only the uppermost popup, not the one beneath.
    EXPECT_TRUE(IsShown("UI/Attendance") && !IsShown("UI/Item_Detail_Popup"));

    // Puts the advert there directly, without waiting for the game to show one.
    SceneFile::Copy("Prefab/PF_Advert", At("UI"));
    CheckScreen("Advert");
}

using NewShellTour = Tour<GameTest>;
IN_EACH_LANGUAGE(NewShellTour);

TEST_P(NewShellTour, MainScene) {
    CheckScreen("NewMainScene");
    Tap("BottomUI/Button/ButtonContents");
    CheckScreen("LockedContents");

    Preferences::Delete("STORE_POPUP");
    // Gives just what is missing to the next level, read anew in each pass because the previous
    // one has changed both numbers. From level 1 that takes nine passes to level 10, where the
    // popup comes.
    for (int level = Data().p_account->player_level; level < 10; ++level)
        Data().AddAccountExp(int(Data().p_account->next_exp - Data().p_account->player_exp));
    CheckScreen("Review");
    EXPECT_EQ(TextOf("PF_CommonYesNo/Panel/YesButton/Label"), Message::GetMessage("REVIEW_POPUP3"));
    SayNo();
}
