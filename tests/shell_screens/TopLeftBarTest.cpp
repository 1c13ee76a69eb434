#include "FightTest.h"

#include "shell/UIManager.h"
#include "shell/bars/TopLeftInfoCtr.h"

struct TopLeftBarTest : GameTest {
    static constexpr auto gift = "TopLeftUI/SpecialGift", time = "TopLeftUI/SpecialGift/LabelTime",
                          prompt = "TopLeftUI/SpecialGift/LabelTouch", event = "TopLeftUI/Event";

    static void Post(EVENT_TYPE type, const Parameters& parameters = {}) {
        ::Post(type, nullptr, parameters);
    }
    /// Lets only the bar hear these events from now on, so that no mode begins.
    static void ListenAlone(std::initializer_list<EVENT_TYPE> types) {
        for (const EVENT_TYPE type : types) EventManager::Ins().RemoveEvent(type);
        Ui().topLeftInfoCtr->Init();
    }
};

TEST_F(TopLeftBarTest, TheGiftCountsDownToZeroAndOnlyThenAnswersATap) {
    int opened = 0;
    EventManager::Ins().RemoveEvent(SPECIALREWARD_POPUP_OPEN);
    EventManager::Ins().AddListener(SPECIALREWARD_POPUP_OPEN, {&Data(), [&](auto&&...) { ++opened; }});
    Data().p_special_gift->reward_time = ServerNow().AddSeconds(40000);
    ListenAlone({GET_SPECIALREWARD});
    EXPECT_EQ(TextOf(time), "11:06:40");
    Tap(gift);
    EXPECT_EQ(opened, 0);

    Clock::SetDeviceTime(Clock::DeviceTime() + 40010); // or the next reply would set the time back
    Data().serverTime->reset_time = ServerNow().AddSeconds(40010);
    Step();
    EXPECT_EQ(TextOf(time), "00:00:00");
    EXPECT_FALSE(IsShown(prompt));
    Play(1.2);
    EXPECT_EQ(TextOf(time), "");
    EXPECT_TRUE(IsShown(prompt));
    Tap(gift);
    EXPECT_EQ(opened, 1);

    Data().p_special_gift->gift_id = -1;
    Post(GET_SPECIALREWARD);
    EXPECT_FALSE(IsShown(gift));
}

TEST_F(TopLeftBarTest, TheEventButtonMarksARewardAndGoesWithTheLastEvent) {
    SetFault("api/User/UpdateUserDataEX", lost); // a sync would bring the server's records back
    for (const int state : {0, 1, 2}) {
        for (const auto& each : Data().p_event_list) each->get_reward = state;
        Play(1.1);
        Ui().topLeftInfoCtr->CheckEvent();
        EXPECT_EQ(IsShown("TopLeftUI/Event/Dot"), state == 1);
        EXPECT_EQ(IsShown("TopLeftUI/Event/HighlightEffect"), state != 2);
    }
    for (const auto& each : Data().r_event_list) each->close_time = ServerNow();
    Play(1.1);
    EXPECT_FALSE(IsShown(event));
}

TEST_F(TopLeftBarTest, ItMakesWayForBattleModesAndComesBackAsItWas) {
    ListenAlone({EXPEDITION_JOIN, EXPEDITION_MAP_CHANGE, EXPEDITION_END_MAP_CHANGE, GUILDRAID_JOIN,
                 GUILDRAID_END, ORVAN_HP_UPDATE});
    Post(EXPEDITION_JOIN);
    Post(EXPEDITION_MAP_CHANGE);
    EXPECT_FALSE(IsShown(event) || IsShown(gift) || IsShown("ResourceInfo/ResourceInfo"));
    EXPECT_TRUE(IsShown("TopLeftUI/Buff/AttackUp"));
    for (const auto& [hp, text] : {std::pair{1, "0%"}, {-5, "0%"}, {2000, "100%"}, {579, "57%"}}) {
        Post(ORVAN_HP_UPDATE, {BigInteger(hp), BigInteger(1000)});
        EXPECT_EQ(TextOf("OrvanHp/Hp/Label"), text);
    }
    Post(EXPEDITION_END_MAP_CHANGE);
    EXPECT_FALSE(IsShown("TopLeftUI/OrvanHp"));

    Post(GUILDRAID_JOIN);
    EXPECT_TRUE(IsShown("TopLeftUI/Buff/AddAttack"));
    EXPECT_FALSE(IsShown("TopLeftUI/Buff/AttackUp"));
    Post(GUILDRAID_END);
    EXPECT_TRUE(IsShown(event) && IsShown(gift) && At("TopLeftUI/Buff/AttackUp").Active());
    EXPECT_FALSE(IsShown("TopLeftUI/Buff"));

    const int routines = Routines::Count();
    for (int raid = 0; raid < 100; ++raid) Post(GUILDRAID_END);
    Step();
    EXPECT_LT(Routines::Count(), routines + 50); // a single one watches the events
}

using TopLeftBarInFightsTest = FightTest;

TEST_F(TopLeftBarInFightsTest, ItsBuffsAreOnTheScreenInPlaceOfTheGiftAndTheResources) {
    const auto expectFightingLook = [this](const std::string& mode) {
        Play(2);
        Screenshot("BarIn" + mode);
        const Object& skill = At("TopLeftUI/Buff/AddAttack");
        EXPECT_TRUE(skill.Showing() && Screen::VisibleArea().Contains(skill.WorldPosition())) << mode;
        EXPECT_FALSE(IsShown("TopLeftUI/SpecialGift") || IsShown("ResourceInfo/ResourceInfo")) << mode;
    };
    OpenMode("Dungeon");
    EnterDungeon();
    expectFightingLook("Dungeon");
    Restart();
    OpenMode("Expedition");
    EnterExpedition();
    expectFightingLook("Expedition");
}
