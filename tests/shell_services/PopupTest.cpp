#include "ShellTest.h"

#include "engine/ui/Label.h"

using testing::ElementsAre;

struct PopupTest : ShellTest {
    CallRecorder& recorder = World::Scene().NewChild("recorder")->Add<CallRecorder>();
    PopupManager& popups = PopupManager::Ins();

    WeakRef<Object> AskMessage() { return popups.PopupCommonMsg("text", recorder.Record("ok")); }
    WeakRef<Object> Ask() {
        return popups.PopupCommonYesNo("text", "title", recorder.Record("yes"), recorder.Record("no"));
    }
};

TEST_F(PopupTest, EachWayToCloseRunsItsActionOnce) {
    struct Way {
        std::function<WeakRef<Object>()> open;
        const char* way; // a button, or one of the two below
        std::vector<std::string> calls;
    };
    const char *beside = "beside", *back = "back key";
    const auto message = [this] { return AskMessage(); };
    const auto question = [this] { return Ask(); };
    const auto quit = [this] { return popups.PopupCommonMsgGameQuit("text", recorder.Record("quit")); };
    const Way ways[] = {
        {message, beside, {"ok"}},
        {message, "PF_CommonMsg/Panel/CloseButton", {"ok"}},
        {message, back, {}},
        {question, "PF_CommonYesNo/Panel/YesButton", {"yes"}},
        {question, "PF_CommonYesNo/Panel/NoButton", {"no"}},
        {question, back, {"no"}},
        {quit, "PF_CommonMsg_GameQuit/Panel/OkButton", {"quit"}},
        {quit, "PF_CommonMsg_GameQuit/Panel/CloseButton", {}},
        {quit, back, {}},
    };
    for (const Way& way : ways) {
        const WeakRef<Object> popup = way.open();
        ASSERT_TRUE(popup);
        Frames(1);
        way.way == beside ? TapBeside() : way.way == back ? PressBack() : Tap(way.way);
        Frames(1);
        EXPECT_FALSE(popup) << way.way;
        EXPECT_EQ(recorder.calls, way.calls) << way.way;
        EXPECT_TRUE(Open().empty());
        recorder.calls.clear();
    }
}

TEST_F(PopupTest, WhileOneIsOpenOthersAreRefused) {
    const WeakRef<Object> question = Ask();
    EXPECT_FALSE(AskMessage());
    EXPECT_FALSE(popups.PopupCommonMsgPush("text"));
    Frames(1);
    Tap("PF_CommonYesNo/Panel/NoButton");
    EXPECT_THAT(recorder.calls, ElementsAre("no"));

    // A question that goes with its scene counts as closed, and its action for "no" never runs.
    Ask();
    Scenes::Load("MainScene");
    Frames(2);
    const WeakRef<Object> message = PopupManager::Ins().PopupCommonMsg("text");
    ASSERT_TRUE(message);
    Tap("PF_CommonMsg/Panel/CloseButton");
    EXPECT_FALSE(message);
}

TEST_F(PopupTest, AQuestionIsAsHighAsItsText) {
    std::string message;
    for (int i = 0; i < 90; ++i) message += "word ";
    const WeakRef<Object> popup = Ask();
    const auto area = [&](const char* path) {
        const WeakRef<Object> part = popup->Find(path);
        return part->WorldTransform() * part->Get<Widget>()->Area();
    };
    const auto show = [&](const std::string& text) {
        popup->Find("Panel/Label")->Get<Label>()->SetText(text);
        Frames(30);
    };
    show("text");
    const Rect low = area("Panel"), button = area("Panel/YesButton");
    show(message);
    EXPECT_LT(area("Panel/LabelTitle").top, area("Panel").top);
    EXPECT_LT(area("Panel/Paper").top, area("Panel/LabelTitle").bottom);
    EXPECT_LT(area("Panel/Label").top, area("Panel/Paper").top);
    EXPECT_GT(area("Panel/Label").bottom, area("Panel/Paper").bottom);
    EXPECT_GT(area("Panel/Paper").bottom, area("Panel/YesButton").top);
    EXPECT_GT(area("Panel/YesButton").bottom, area("Panel").bottom);
    show("text");
    EXPECT_EQ(area("Panel"), low);
    EXPECT_EQ(area("Panel/YesButton"), button);
}

TEST_F(PopupTest, APushMessageStaysWhenTappedBeside) {
    const WeakRef<Object> popup = popups.PopupCommonMsgPush("one\\ntwo");
    Frames(1);
    TapBeside();
    EXPECT_TRUE(popup);
    EXPECT_GT(popup->Find("Panel/Label")->Get<Label>()->Height(), 80); // two lines
}
