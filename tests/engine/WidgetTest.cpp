#include "UiTest.h"

#include "engine/Fields.h"

#include "engine/ui/Anchor.h"
#include "engine/ui/Camera.h"
#include "engine/ui/Fades.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Table.h"

#include <SDL.h>
#include <gmock/gmock.h>

using testing::ElementsAre;

static std::vector<std::string> heard;

/// Owns the handlers of a test.
struct Listener : Component {
    void Click(Object* object) { heard.push_back("click " + object->name); }
    void Press(Object* object, bool down) { heard.push_back((down ? "press " : "release ") + object->name); }
    void Change() { heard.push_back("change"); }
    void Submit() { heard.push_back("submit"); }
    void Slide(float value) { heard.push_back("slide " + std::to_string(int(value * 100))); }
};

struct WidgetTest : UiTest {
    Object& root = World::Scene();
    Listener& listener = root.NewChild("listener")->Add<Listener>();
    WidgetTest() { heard.clear(); }

    template <class T> T& Make(Object& parent, const char* name, Vec2 size, Vec2 at = {}) {
        T& widget = parent.NewChild(name)->Add<T>();
        widget.SetSize(size);
        widget.object().SetPosition(at);
        return widget;
    }
    /// An area that answers to a tap.
    Object& Button(Object& parent, const char* name, Vec2 size, Vec2 at = {}) {
        Object& object = Make<Widget>(parent, name, size, at).object();
        SetClick(object, {&listener, &Listener::Click});
        return object;
    }
    /// Clicks as a hand does: for a while, and moving a little before the release.
    void Click(Vec2 point, int frames = 8) {
        Input::Press(point);
        Frames(frames);
        Input::Release(point + Vec2{3, 2});
        Frames(4);
    }
    /// Sets a field as a scene file does.
    template <class T> static void SetField(Component& component, std::string_view name, T value) {
        FieldList fields;
        component.Fields(fields);
        for (const Field& field : fields.fields)
            if (field.name == name) *std::get<T*>(field.value) = value;
    }
    static void MakeSpend(const Object& button) { SetField(*button.Get<TouchArea>(), "spends", true); }
};

// ---- touch

TEST_F(WidgetTest, ATapReachesWhatIsSeenThere) {
    Object& back = Button(root, "back", {400, 400});
    Object& holder = Button(root, "holder", {200, 200});
    Button(holder, "inner", {50, 50});
    TapAt({});
    TapAt({80, 0});
    TapAt({180, 0});
    EXPECT_THAT(heard, ElementsAre("click inner", "click holder", "click back"));
    heard.clear();

    SetTouchable(*holder.Find("inner"), false);
    TapAt({});
    back.Get<Widget>()->SetDepth(1); // above the others now
    TapAt({});
    back.SetActive(false);
    TapAt({180, 0});
    EXPECT_THAT(heard, ElementsAre("click holder", "click back"));
    heard.clear();

    Object& blocker = Make<Widget>(root, "blocker", {2000, 2000}).object();
    SetTouchable(blocker, true);
    TapAt({80, 0});
    blocker.Get<Widget>()->SetAlpha(0);
    TapAt({80, 0});
    blocker.Get<Widget>()->SetAlpha(1);
    blocker.SetActive(false);
    TapAt({80, 0});
    EXPECT_THAT(heard, ElementsAre("click holder", "click holder"));
}

TEST_F(WidgetTest, APanelIsOnePieceAndHigherOrdersLieAboveAllPanels) {
    Panel& popup = Make<Panel>(root, "popup", {200, 200});
    Button(popup.object(), "low", {200, 200});
    Panel& screen = Make<Panel>(root, "screen", {200, 200});
    Button(screen.object(), "high", {200, 200}).Get<Widget>()->SetDepth(50);
    TapAt({});
    popup.SetDepth(1);
    TapAt({});
    screen.SetSortingOrder(3);
    TapAt({});
    popup.SetSortingOrder(9999);
    TapAt({});
    EXPECT_THAT(heard, ElementsAre("click high", "click low", "click high", "click low"));
    EXPECT_EQ(Make<Panel>(popup.object(), "inner", {}).Order(), 9999);
}

TEST_F(WidgetTest, WhatAPanelCutsOffIsNotTouched) {
    Panel& panel = Make<Panel>(root, "panel", {100, 100});
    Button(panel.object(), "wide", {400, 100});
    TapAt({150, 0});
    panel.SetClips(true);
    TapAt({150, 0});
    EXPECT_THAT(heard, ElementsAre("click wide"));
}

TEST_F(WidgetTest, AFingerThatLeavesDoesNotTap) {
    Object& button = Button(root, "button", {100, 100});
    button.Get<TouchArea>()->SetPress({&listener, &Listener::Press});
    Input::Press({});
    Input::Move({200, 0});
    Input::Release({200, 0});
    EXPECT_THAT(heard, ElementsAre("press button", "release button"));
}

TEST_F(WidgetTest, ADepthLiftsAWidgetWithAllThatHangsBelowIt) {
    Object& card = Button(root, "card", {200, 200});
    Button(card, "button", {100, 100});
    Button(root, "later", {200, 200});
    TapAt({});
    card.Get<Widget>()->SetDepth(1);
    TapAt({});
    EXPECT_THAT(heard, ElementsAre("click later", "click button"));
}

TEST_F(WidgetTest, TheSecondClickOfADoubleClickTapsNothingThatTheFirstHasBrought) {
    Object& opener = Button(root, "opener", {300, 300});
    Object& popup = Button(root, "popup", {600, 600});
    const auto doing = [&](const char* what, std::vector<bool> shown) {
        return Callback<Object*>(&listener, [&popup, what, shown](Object*) {
            heard.push_back(what);
            for (const bool each : shown) popup.SetActive(each);
        });
    };
    SetClick(opener, doing("open", {true}));
    popup.SetActive(false);
    Click({});
    for (const Vec2 beside : {Vec2{}, {30, -30}}) Click(beside, 1);
    Click({200, 0}); // another finger
    EXPECT_THAT(heard, ElementsAre("open", "click popup"));

    for (const auto& [what, shown] : {std::pair("ask anew", std::vector{false, true}), {"close", {false}}}) {
        heard.clear();
        SetClick(popup, doing(what, shown));
        Frames(16);
        for (int i = 0; i < 2; ++i) Click({});
        EXPECT_THAT(heard, ElementsAre(what));
    }
    Frames(16);
    Click({});
    EXPECT_THAT(heard, ElementsAre("close", "open"));
}

TEST_F(WidgetTest, AnImpatientSecondTapHitsOnlyWhatWasThereBefore) {
    Button(root, "tab", {40, 100}, {-20, 0});
    Object& next = Button(root, "next tab", {40, 100}, {20, 0});
    Object& popup = Button(root, "popup", {600, 600});
    popup.SetActive(false);
    const auto tapTwice = [this](Vec2 first, Vec2 second) {
        Click(first);
        Frames(12); // 0.3 s
        Click(second);
    };
    tapTwice({-15, 0}, {15, 0});
    EXPECT_THAT(heard, ElementsAre("click tab", "click next tab"));

    heard.clear();
    SetClick(next, {&listener, [&popup](Object*) { popup.SetActive(true); }});
    tapTwice({15, 0}, {15, 0});
    EXPECT_THAT(heard, ElementsAre());
    Frames(10);
    Click({15, 0});
    EXPECT_THAT(heard, ElementsAre("click popup"));
}

TEST_F(WidgetTest, AFingerThatTapsOnAndOnNeverSpends) {
    Object& prize = Button(root, "prize", {300, 300});
    Button(root, "buy", {300, 300}).Get<Widget>()->SetDepth(-1);
    MakeSpend(*root.Find("buy"));
    SetClick(prize, {&listener, [](Object* object) { object->SetActive(false); }});
    for (int i = 0; i < 6; ++i) {
        Click({});
        Frames(12); // 0.4 s from press to press
    }
    EXPECT_THAT(heard, ElementsAre());
    Frames(30);
    for (int i = 0; i < 2; ++i) Click({});
    EXPECT_THAT(heard, ElementsAre("click buy", "click buy"));
}

TEST_F(WidgetTest, FastTapsOnOneButtonAllCountAlsoWhereItIsOffInBetween) {
    Make<Widget>(root, "row", {600, 600}).object().Add<TouchArea>();
    std::shared_ptr<void> off;
    Object& button = Button(root, "button", {100, 100});
    SetClick(button, {&listener, [&](Object* object) {
                          listener.Click(object);
                          off = object->Get<TouchArea>()->BlockTaps();
                      }});
    for (int i = 0; i < 3; ++i) {
        Click({}, 2);
        Click({}, 2); // the row gets it
        off.reset();
    }
    EXPECT_EQ(heard.size(), 3u);
}

TEST_F(WidgetTest, ARestingFingerTapsWhatMovesAwayBelowIt) {
    Object& box = Button(root, "box", {100, 100});
    Object& cover = Make<Widget>(root, "cover", {100, 300}, {300, 0}).object();
    cover.Add<TouchArea>();
    const auto tapFlying = [&](Vec2 from, Vec2 way) {
        Frames(16);
        box.SetPosition({});
        Input::Press(from);
        box.SetPosition(way);
        Input::Release(from + Vec2{12, 0});
    };
    tapFlying({-45, 0}, {200, 0});
    box.SetScale({-1, 1});
    tapFlying({45, 0}, {0, 200});
    EXPECT_THAT(heard, ElementsAre("click box", "click box"));
    tapFlying({}, {300, 0}); // below something else
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(WidgetTest, AButtonThatSinksBelowTheEdgeOfItsListIsTapped) {
    Panel& panel = Make<Panel>(root, "panel", {100, 100});
    panel.SetClips(true);
    Object& button = Button(panel.object(), "button", {100, 100}, {0, -60});
    SetField(*button.Get<TouchArea>(), "pressDepth", 4.f);
    for (const float y : {-49, -11}) { // at the list's edge, and at the button's upper one
        Click({0, y});
        Frames(30);
    }
    EXPECT_THAT(heard, ElementsAre("click button", "click button"));
}

TEST_F(WidgetTest, TheMouseOfTheWindowTaps) {
    Button(root, "button", {100, 100}, {0, 480});
    SDL_Event event{.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 270, .y = 240}};
    Input::HandleEvent(event, canvas);
    event.type = SDL_MOUSEBUTTONUP;
    Input::HandleEvent(event, canvas);
    EXPECT_THAT(heard, ElementsAre("click button"));
}

TEST_F(WidgetTest, AHeldBackKeyIsOnePress) {
    SDL_Event escape{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_ESCAPE}}};
    for (const bool isRepeat : {false, true}) {
        escape.key.repeat = isRepeat;
        Input::HandleEvent(escape, canvas);
        Frames(1);
        EXPECT_EQ(Input::BackPressed(), !isRepeat);
    }
}

TEST_F(WidgetTest, OneHandlerHoldsAndMayDestroyItsButton) {
    Object& button = Button(root, "button", {100, 100});
    SetClick(button, {&listener, [](Object* object) { object->Destroy(); }});
    TapAt({});
    EXPECT_FALSE(root.Find("button"));
    EXPECT_THAT(heard, ElementsAre());
}

// ---- lists

struct ListTest : WidgetTest {
    ScrollView& view = Make<ScrollView>(root, "view", {300, 300});
    Table& table = Make<Table>(view.object(), "table", {300, 300});
    void AddRows(int count) {
        for (int i = 0; i < count; ++i) Button(table.object(), std::to_string(i).c_str(), {300, 100});
        table.Reposition();
    }
};

TEST_F(ListTest, ADragScrollsAndDoesNotTap) {
    AddRows(6);
    Input::Press({0, -100});
    for (float y = -100; y <= 20; y += 20) {
        Input::Move({0, y});
        Frames(1);
    }
    Input::Release({0, 20});
    EXPECT_THAT(heard, ElementsAre());
    const float dragged = view.Offset();
    EXPECT_NEAR(dragged, 120, 21);
    Frames(10);
    EXPECT_GT(view.Offset(), dragged) << "no inertia";
    Frames(300);
    EXPECT_LE(view.Offset(), view.Range());
    EXPECT_EQ(view.Range(), 300);

    view.SetOffset(200);
    TapAt({0, 100});
    TapAt({0, 200}); // row 1 is there, but cut off
    view.Reset();
    TapAt({0, 100});
    EXPECT_THAT(heard, ElementsAre("click 2", "click 0"));
}

TEST_F(ListTest, APressOnAFastListOnlyStopsItAndOnASlowOneTaps) {
    AddRows(20);
    const auto flick = [&](float way) {
        Input::Press({0, 0});
        for (int i = 1; i <= 5; ++i) {
            Input::Move({0, way * float(i) / 5});
            Frames(1);
        }
        Input::Release({0, way});
    };
    for (const float way : {200, -700}) { // glides, snaps back from beyond its end
        flick(way);
        Frames(5);
        const float stopped = view.Offset();
        Input::Press({});
        Frames(8);
        EXPECT_EQ(view.Offset(), stopped);
        Input::Release({});
        Frames(60);
    }
    EXPECT_EQ(view.Offset(), 0) << "the hold ends with the touch";
    EXPECT_THAT(heard, ElementsAre());

    flick(200);
    Frames(80);
    const float slow = view.Offset();
    Frames(1);
    EXPECT_GT(view.Offset(), slow);
    Click({});
    EXPECT_EQ(heard.size(), 1u);
}

TEST_F(ListTest, ATapMaySlipAcrossAListAndTheNextRowMayFollowAtOnceButNotOneThatIsNew) {
    AddRows(6);
    Frames(1);
    Input::Press({-60, 100});
    Input::Move({0, 110});
    Input::Release({0, 110});
    table.object().Find("0")->SetActive(false);
    table.Reposition();
    Click({0, 100});
    table.object().Find("0")->SetActive(true);
    table.Reposition();
    Click({0, 100});
    EXPECT_THAT(heard, ElementsAre("click 0", "click 1"));
}

TEST_F(ListTest, TheWheelBringsTheNextPurchaseUnderTheMouse) {
    AddRows(6);
    for (const char* row : {"0", "1", "2"}) {
        MakeSpend(*table.object().Find(row));
        Click({0, 100});
        Input::Wheel({0, 100}, -100 / 160.f);
    }
    EXPECT_THAT(heard, ElementsAre("click 0", "click 1", "click 2"));
}

TEST_F(ListTest, ATouchThatLosesItsWindowLeavesTheList) {
    AddRows(6);
    Input::Press({0, 0});
    Input::Move({0, 100});
    Input::CancelTouch();
    const float left = view.Offset();
    Input::Move({0, 200});
    Input::Release({0, 200});
    EXPECT_EQ(view.Offset(), left);
    EXPECT_THAT(heard, ElementsAre());
}

TEST_F(ListTest, AListThatFitsStays) {
    AddRows(2);
    Input::Press({0, 100});
    Input::Move({0, 140});
    Input::Release({0, 140});
    Input::Wheel({}, -1);
    EXPECT_EQ(view.Offset(), 0);
    EXPECT_THAT(heard, ElementsAre("click 0")) << "nothing to scroll, so the tap counts";
}

TEST_F(ListTest, AGrowingListKeepsItsFirstRowAtItsTop) {
    AddRows(6);
    view.SetHeight(500);
    Frames(1);
    TapAt({0, 249});
    EXPECT_THAT(heard, ElementsAre("click 0"));
    EXPECT_EQ(view.Range(), 100);
}

TEST_F(ListTest, HiddenRowsCloseUpAtTheEndOfTheFrame) {
    AddRows(4);
    table.object().Find("1")->SetActive(false);
    table.RepositionSoon();
    table.RepositionSoon();
    EXPECT_EQ(table.object().Find("2")->Position().y, -100);
    Frames(1);
    EXPECT_EQ(table.object().Find("2")->Position().y, 0);
}

// ---- what is shown

TEST_F(WidgetTest, ALabelKeepsItsTextAndKnowsItsSizeAtOnce) {
    Label& label = root.NewChild("Label")->Add<Label>();
    label.SetText("[ff0000]one\\ntwo");
    EXPECT_EQ(label.Text(), "[ff0000]one\\ntwo");
    const Vec2 broken = label.Size();
    label.object().name = "LabelLineBreak";
    label.SetText("");
    label.SetText("[ff0000]one\\ntwo");
    EXPECT_LT(label.Height(), broken.y);
    EXPECT_GT(label.Width(), broken.x);

    label.SetText("many words that need more room than there is");
    const float height = label.Height();
    label.SetWidth(200);
    EXPECT_GT(label.Height(), height * 2);
    EXPECT_LE(label.Width(), 200);

    SetField(label, "fit", true);
    label.SetText("words that need more room");
    EXPECT_LE(label.Width(), 200);
    EXPECT_LT(label.Height(), height);
    SetField(label, "fit", false);
    SetField(label, "ellipsis", true);
    label.SetText("낱말\\n낱말 낱말 낱말 낱말 낱말 낱말");
    EXPECT_LE(label.Width(), 200);
    EXPECT_GT(label.Width(), 150);
    EXPECT_EQ(label.Height(), height);
}

TEST_F(WidgetTest, BarsClampWhatTheyAreGiven) {
    Sprite& sprite = Make<Sprite>(root, "bar", {100, 10});
    for (const auto& [given, shown] : {std::pair(0.5f, 0.5f), {7.f, 1.f}, {-1.f, 0.f}, {0.f / 0.f, 0.f}}) {
        sprite.SetFill(given);
        EXPECT_EQ(sprite.Fill(), shown);
    }
}

TEST_F(WidgetTest, ATextureRepeatsInsideItsArea) {
    struct Probe : TiledSprite {
        using TiledSprite::Build;
    };
    Probe& clouds = Make<Probe>(root, "clouds", {100, 50});
    clouds.SetSprite("710101");
    clouds.SetUv({1.25f, 0});
    std::vector<Quad> quads;
    clouds.Build(quads);
    ASSERT_EQ(quads.size(), 2u);
    EXPECT_EQ(quads[0].corners[0].at, Vec2(-50, -25));
    EXPECT_EQ(quads[0].corners[2].at, Vec2(25, 25));
    EXPECT_EQ(quads[1].corners[2].at, Vec2(50, 25));
    EXPECT_NEAR(quads[0].corners[0].uv.x, quads[1].corners[2].uv.x, 1e-6);

    quads.clear();
    clouds.SetUv({});
    SetField(clouds, "repeat", Vec2{50, 1}); // a long line of signs
    clouds.Build(quads);
    EXPECT_EQ(quads.size(), 50u);
}

TEST_F(WidgetTest, ASliderFollowsTheFinger) {
    Object& object = Make<Widget>(root, "slider", {200, 40}).object();
    object.Add<ProgressBar>();
    Slider& slider = object.Add<Slider>();
    slider.SetSize({300, 40}); // the bar keeps its own
    slider.OnChange({&listener, &Listener::Slide});
    Input::Press({0, 0});
    Input::Move({50, 300});
    Input::Release({400, 0});
    EXPECT_THAT(heard, ElementsAre("slide 50", "slide 75", "slide 100"));
    slider.SetValue(0.25f);
    EXPECT_EQ(slider.Value(), 0.25f);
    EXPECT_EQ(heard.size(), 3u);
}

TEST_F(WidgetTest, CamerasShowTheirLayersFromWhereTheyStand) {
    Object& game = Button(root, "game", {100, 100});
    Object& saving = Button(root, "saving", {100, 100});
    saving.SetLayer(10);
    Camera& camera = root.NewChild("Camera")->Add<Camera>();
    Camera& savingCamera = root.NewChild("SavingCamera")->Add<Camera>();
    savingCamera.object().SetLayer(10);
    savingCamera.SetOn(false);
    TapAt({});
    camera.SetOn(false);
    savingCamera.SetOn(true);
    TapAt({});
    camera.SetOn(true);
    savingCamera.SetOn(false);
    camera.object().SetPosition({500, 0});
    TapAt({});
    TapAt({-500, 0});
    EXPECT_THAT(heard, ElementsAre("click game", "click saving", "click game"));
    EXPECT_EQ(camera.ToWorld({-500, 0}), game.WorldPosition());
}

TEST_F(WidgetTest, AnchorsFollowTheirTargetWhenAsked) {
    Widget& target = Make<Widget>(root, "target", {200, 100}, {100, 0});
    Widget& tied = Make<Widget>(root, "tied", {50, 20});
    Anchor& anchor = tied.object().Add<Anchor>();
    anchor.SetTarget(&target.object());
    anchor.Tie(Anchor::Left, 0, 10);
    anchor.Tie(Anchor::Right, 1, -10);
    anchor.Tie(Anchor::Bottom, 1, 5);
    anchor.Apply();
    EXPECT_EQ(tied.object().WorldTransform() * tied.Area(), Rect(10, 55, 190, 75));
    target.object().SetPosition({0, 0});
    EXPECT_EQ(tied.object().Position().x, 100);
    anchor.Apply();
    EXPECT_EQ(tied.object().Position().x, 0);
}

TEST_F(WidgetTest, AScreenOnWhichNothingChangesIsNotDrawnAgain) {
    Label& label = root.NewChild("label")->Add<Label>();
    Make<Sprite>(root, "sprite", {100, 100});
    Object& hidden = Make<Label>(root, "hidden", {}).object();
    hidden.SetActive(false);
    Screenshot("/dev/null");
    EXPECT_FALSE(Screen::NeedsDrawing());
    label.SetText("");
    hidden.Get<Label>()->SetText("unseen");
    hidden.SetPosition({1, 2});
    Frames(3);
    EXPECT_FALSE(Screen::NeedsDrawing());

    const std::pair<const char*, std::function<void()>> changes[] = {
        {"text", [&] { label.SetText("x"); }},
        {"place", [&] { label.object().SetPosition({1, 1}); }},
        {"alpha", [&] { label.SetAlpha(0.5f); }},
        {"shown", [&] { hidden.SetActive(true); }},
        {"destroyed", [&] { label.object().Destroy(); }},
    };
    for (const auto& [what, change] : changes) {
        change();
        EXPECT_TRUE(Screen::NeedsDrawing()) << what;
        Screenshot("/dev/null");
        EXPECT_FALSE(Screen::NeedsDrawing()) << what;
    }
}

struct Greeter : Component {
    void OnStart() override { object().Get<Label>()->SetText("Hello"); }
};

TEST_F(WidgetTest, NothingIsSeenBeforeItIsReady) {
    Label& label = root.NewChild("label")->Add<Label>();
    label.object().Add<Greeter>();
    Anchor& anchor = label.object().Add<Anchor>();
    anchor.Tie(Anchor::Top, 1, 0);
    Screenshot("/dev/null");
    EXPECT_EQ(label.Text(), "Hello");
    EXPECT_GT(label.object().Position().y, 900);
}

// ---- text input

struct TextInputTest : WidgetTest {
    Object& field = Make<Widget>(root, "input", {400, 60}).object();
    Label& label = field.NewChild("Label")->Add<Label>();
    TextInput& input = field.Add<TextInput>();
    TextInputTest() {
        label.SetText("Your name");
        input.OnChange({&listener, &Listener::Change});
        input.OnSubmit({&listener, &Listener::Submit});
    }
};

TEST_F(TextInputTest, TheLabelHoldsTheTypedTextAndElseItsHint) {
    TapAt({});
    EXPECT_EQ(label.Text(), "");
    Input::Key(TextInput::Key::Return);
    EXPECT_EQ(label.Text(), "Your name");
    EXPECT_THAT(heard, ElementsAre()) << "nothing was edited";

    TapAt({});
    Input::Type("ab");
    Input::Key(TextInput::Key::Left);
    Input::Type("é");
    Input::Key(TextInput::Key::Delete);
    EXPECT_EQ(label.Text(), "aé");
    Input::Key(TextInput::Key::Backspace);
    EXPECT_EQ(input.Value(), "a");
    Input::Key(TextInput::Key::Return);
    EXPECT_EQ(heard.back(), "submit");
    EXPECT_FALSE(TextInput::Focused());

    heard.clear();
    TapAt({});
    TapAt({0, 500}); // leaving submits only what is new
    EXPECT_THAT(heard, ElementsAre());
    TapAt({});
    Input::Key(TextInput::Key::Return);
    EXPECT_THAT(heard, ElementsAre("submit"));

    input.SetValue("");
    EXPECT_EQ(label.Text(), "Your name");
    label.SetText("Lv.5"); // a screen shows its own value in the label
    TapAt({});
    Input::Type("7");
    EXPECT_EQ(label.Text(), "7");
}

TEST_F(TextInputTest, SyllablesAreComposedInPlace) {
    TapAt({});
    Input::Type("안");
    for (const char* step : {"ㄴ", "녀", "녕"}) {
        input.Compose(step);
        EXPECT_EQ(label.Text(), std::string("안") + step);
        EXPECT_EQ(input.Value(), "안");
    }
    TapAt({0, 500}); // leaving completes the last syllable
    EXPECT_EQ(input.Value(), "안녕");
    EXPECT_THAT(heard, ElementsAre("change", "change", "submit"));
}

TEST_F(TextInputTest, ATapAfterTypingFindsTheButtonThatTheSubmissionMakesWork) {
    Object& button = Make<Widget>(root, "ok", {100, 100}, {0, 300}).object();
    input.OnSubmit({&listener, [&] { SetClick(button, {&listener, &Listener::Click}); }});
    TapAt({});
    Input::Type("x");
    heard.clear();
    TapAt({0, 300});
    EXPECT_THAT(heard, ElementsAre("click ok"));
}

TEST_F(TextInputTest, TheLimitCountsUtf16UnitsAndAHandlerMayCorrect) {
    input.SetLimit(4);
    TapAt({});
    Input::Type("ab😀cd");
    EXPECT_EQ(input.Value(), "ab😀");
    input.OnChange({&listener, [&] { input.SetValue("kept"); }});
    Input::Key(TextInput::Key::Backspace);
    EXPECT_EQ(input.Value(), "kept");

    input.SetLimit(0);
    for (int i = 0; i < 2; ++i) Input::Key(TextInput::Key::Left);
    Input::Type("[x]"); // refused: the caret stays where it was
    input.OnChange({});
    Input::Type("[-]");
    EXPECT_EQ(input.Value(), "ke[-]pt");
    EXPECT_TRUE(label.Verbatim()) << "brackets would vanish";
}

TEST_F(TextInputTest, WhatWasCopiedElsewhereIsTakenAsIfTyped) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    SDL_SetClipboardText("AB-\r\n1\x80\t234");
    const SDL_Event paste{.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_v, .mod = KMOD_LCTRL}}};
    Input::HandleEvent(paste, canvas); // no input is being typed into
    input.SetLimit(6);
    TapAt({});
    Input::HandleEvent(paste, canvas);
    EXPECT_EQ(input.Value(), "AB-123");
    EXPECT_THAT(heard, ElementsAre("change"));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
