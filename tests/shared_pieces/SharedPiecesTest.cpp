#include "GameTest.h"

#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/AdsManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/Portrait.h"
#include "shell/widgets/Waiting.h"

struct SharedPiecesTest : GameTest {
    static constexpr auto menuButton = "BottomUI/Button/ButtonQuest";
    int callbacks = 0;

    auto Waiting() {
        return DisableButtonUntil(At(menuButton), &Data(), [this](auto...) { ++callbacks; });
    }
    bool IsButtonOn() { return At(menuButton).Get<TouchArea>()->Touchable(); }
};

TEST_F(SharedPiecesTest, AButtonComesBackOnEveryWayOutOfAQuestionARequestAndAnAdvert) {
    const auto ask = [&] { PopupManager::Ins().PopupCommonYesNo("Sure?", "", Waiting()); };
    const auto request = [&] { DataUpdateManager::Ins().GetOfflineTime(Waiting()); };
    const auto advert = [&] { AdsManager::Ins().Ads_Play(State::ADS_TYPE::SHOP_DIA, Waiting()); };
    const struct {
        const char* way;
        std::function<void()> begin, end;
        int callbacks;
    } ways[] = {
        {"yes", ask, [&] { SayYes(); }, 1},
        {"no", ask, [&] { SayNo(); }, 0},
        {"back key", ask, [&] { PressBack(); }, 0},
        {"answered", request, [&] { Play(1); }, 1},
        {"watched", advert, [&] { Play(5); }, 1},
        {"closed early", [&] { SetPhoneAnswers(R"({"advert": "closed"})"), advert(); }, [&] { Play(5); }, 0},
    };
    for (const auto& each : ways) {
        callbacks = 0;
        each.begin();
        SetTouchable(At(menuButton), true);
        EXPECT_FALSE(IsButtonOn()) << each.way;
        each.end();
        EXPECT_TRUE(IsButtonOn()) << each.way;
        EXPECT_EQ(callbacks, each.callbacks) << each.way;
    }

    ShowMessage("COMMON_REQUEST_FAILED");
    ask();
    EXPECT_TRUE(IsButtonOn()) << "the question was refused";
}

TEST_F(SharedPiecesTest, OnlyAnAdvertThatIsClosedEarlyIsToldAsSuch) {
    for (const std::string outcome : {"earned", "none", "closed"}) {
        callbacks = 0;
        SetPhoneAnswers(R"({"advert": ")" + outcome + "\"}");
        AdsManager::Ins().Ads_Play(State::ADS_TYPE::SHOP_DIA, {}, {&Data(), [this] { ++callbacks; }});
        Play(8);
        EXPECT_EQ(callbacks, outcome == "closed") << outcome;
    }
}

TEST_F(SharedPiecesTest, APopupBelowATabCoversTheBarsAndGoesWithItsTab) {
    Object& popup = *At("UI/OrvanInfo").NewChild("Popup");
    popup.SetActive(false);
    popup.Add<Widget>().SetDepth(1);
    popup.Add<TouchArea>().SetSize(Canvas::Size);
    popup.Add<Overlay>();
    PopupCtr& screen = popup.Add<PopupCtr>();

    screen.Open();
    EXPECT_FALSE(CanTap(menuButton));
    PressBack();
    EXPECT_TRUE(CanTap(menuButton));
    EXPECT_TRUE(IsAllClosed());

    screen.Open();
    At("UI/OrvanInfo").SetActive(false);
    EXPECT_TRUE(IsAllClosed());
    At("UI/OrvanInfo").SetActive(true);
    EXPECT_FALSE(popup.Showing());
}

TEST_F(SharedPiecesTest, ACountdownFollowsTheServersClockAndEndsOnceWhenItShows) {
    Object& object = *At("UI").NewChild("Left");
    object.Add<Label>();
    object.Add<Countdown>().Run(ServerNow().AddHours(26).AddSeconds(5), {&Data(), [this] { ++callbacks; }});
    EXPECT_EQ(TextOf("UI/Left"), "26:00:05");
    Data().serverTime->reset_time = ServerNow().AddSeconds(6);
    Step();
    EXPECT_THAT(TextOf("UI/Left"), testing::AnyOf("25:59:59", "25:59:58")); // a tick may fall into that frame

    object.SetActive(false);
    Skip(TimeSpan::FromDays(2));
    EXPECT_EQ(callbacks, 0);
    object.SetActive(true);
    EXPECT_EQ(TextOf("UI/Left"), "00:00:00");
    Play(2);
    EXPECT_EQ(callbacks, 1);
}

TEST_F(SharedPiecesTest, OnlyThePlayersOwnPortraitMustBeOwned) {
    const auto notOwned = Data().r_costume_list.back();
    Data().p_account->char_icon = notOwned->origin_id;
    Data().p_account->gender = notOwned->gender;
    Portrait& portrait = *At("TopInfo/OrvanIconSprite").Get<Portrait>();
    portrait.Show(*Data().p_account);
    EXPECT_EQ(SpriteOf("OrvanIconSprite/Sprite"), std::to_string(notOwned->costume_id) + "_S");
    portrait.ShowOwn();
    EXPECT_EQ(SpriteOf("OrvanIconSprite/Sprite"), "100011_S");
    EXPECT_EQ(SpriteOf("OrvanIconSprite"), "topInfo_account");
}

TEST_F(SharedPiecesTest, ForeignTextShowsAsTypedAndOurOwnMayHoldNoKey) {
    Label& label = At("UI").NewChild("Line")->Add<Label>();
    label.SetText("[ff0000]a[-]\\nNO_SUCH_KEY");
    const Vec2 interpreted = label.Size();
    EXPECT_THAT(MissingContent(), testing::ElementsAre(testing::HasSubstr("NO_SUCH_KEY")));
    label.SetVerbatim(true);
    EXPECT_GT(label.Width(), interpreted.x * 1.5f);
    EXPECT_LT(label.Height(), interpreted.y);
    EXPECT_TRUE(MissingContent().empty());

    Sprite& sprite = label.object().Add<Sprite>();
    sprite.SetSprite("no such picture");
    EXPECT_THAT(MissingContent(), testing::ElementsAre(testing::HasSubstr("no such picture")));
    sprite.SetSprite("");
}

TEST_F(SharedPiecesTest, WhatWasSyncedIsThereAfterARestart) {
    SetBalance(Item::Dia, 1234);
    Play(20);
    Sync();
    const BigInteger kills = Data().p_info->monster_kill;
    Restart();
    EXPECT_EQ(Balance(Item::Dia), 1234);
    EXPECT_GE(Data().p_info->monster_kill, kills);
    EXPECT_TRUE(IsAllClosed());
}
