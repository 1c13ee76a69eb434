#include "EventCount.h"
#include "GuildTest.h"
#include "engine/InterceptHttp.h"
#include "engine/World.h"
#include "engine/ui/Panel.h"
#include "shell/services/AdsManager.h"

/// Each answer takes as long as the test says.
struct SpinnerTest : GuildMemberTest {
    struct Network : Component {
        double seconds = 0;
        Routine Transmit(InterceptedRequest request) {
            co_await RealSeconds(seconds);
            request.send();
            request.end(true);
        }
    };
    Network& network = World::Persistent().NewChild("Network")->Add<Network>();

    SpinnerTest() {
        InterceptHttp([this](InterceptedRequest request) { network.Start(network.Transmit(request)); });
    }
    ~SpinnerTest() override { InterceptHttp({}); }

    static bool Turns() { return AdsManager::Ins().Find("Loading")->Get<Panel>()->Alpha() > 0; }
    bool TurnsWithin(double seconds) {
        for (const double end = Clock::RealTime() + seconds; !Turns() && Clock::RealTime() < end;) Step();
        return Turns();
    }
};

TEST_F(SpinnerTest, ItTurnsForWhatThePlayerWaitsForAndNotForWhatTheGameSendsByItself) {
    Tap("TopRightInfo/ButtonMenu");
    Tap("Menu/Popup/Mission");
    Data().mission_count.CountMonsterKill(200);
    network.seconds = 1.5;
    EXPECT_FALSE(TurnsWithin(300)) << "kills, stages, drops, syncs and finished missions";
    network.seconds = 0;
    while (!IsAllClosed()) PressBack();
    const int days = RequestCount("api/User/UserDayResetEX");
    Skip(Data().p_reset->reset_time - ServerNow() - TimeSpan::FromMinutes(1));
    network.seconds = 1.5;
    EXPECT_FALSE(TurnsWithin(120)) << "the new day";
    EXPECT_GT(RequestCount("api/User/UserDayResetEX"), days);

    for (const std::string entry : {"Ranking", "Mission", "FrogShop"}) {
        for (const double seconds : {0.2, 1.5}) {
            SCOPED_TRACE(entry);
            At("TopRightInfo/ButtonMenu").Get<TouchArea>()->Click();
            Play(1);
            network.seconds = seconds;
            At("Menu/Popup/" + entry).Get<TouchArea>()->Click();
            EXPECT_EQ(TurnsWithin(5), seconds > 1);
            network.seconds = 0;
            while (!IsAllClosed() || Turns()) Input::Back(), Play(2);
        }
    }
}

TEST_F(SpinnerTest, ItTurnsWithoutAPauseUntilTheGuildHasOpened) {
    Tap("BottomUI/Button/ButtonContents");
    network.seconds = 1.5;
    At("Contents/List/Guild").Get<TouchArea>()->Click();
    ASSERT_TRUE(TurnsWithin(2));
    PlayUntil([] { return !Turns(); });
    EXPECT_TRUE(IsShown(lobby + "EventLog"));
    EXPECT_FALSE(TurnsWithin(5));
}

TEST_F(SpinnerTest, ItTurnsWithoutAPauseUntilThePlayerHasTravelled) {
    Tap("TopInfo/OrvanIconSprite");
    Tap("Profile/Button/StageButton");
    Object& button = *Row("Stage/ChapterScroll/Grid", 0).Find("BackButton");
    Tap(button); // receives the reward
    Tap(button);
    network.seconds = 1.5;
    At("PF_CommonYesNo/Panel/YesButton").Get<TouchArea>()->Click();
    ASSERT_TRUE(TurnsWithin(2));
    const EventCount arrivals{STAGE_REFRESH};
    PlayUntil([] { return !Turns(); });
    EXPECT_EQ(arrivals(), 1);
}

TEST_F(SpinnerTest, ItTurnsWhileAChatTextIsSent) {
    Tap("ChatPanel/ChatBtn");
    Type("Chatting/ChattingBtn/InputWorld", "Good evening");
    network.seconds = 1.5;
    At("Chatting/ChattingBtn/BtnSend").Get<TouchArea>()->Click();
    EXPECT_TRUE(TurnsWithin(2));
    Play(10);
    EXPECT_FALSE(Turns());
}
