#include "engine/ui/Input.h"

#include "engine/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Screen.h"

#include <SDL_clipboard.h>

namespace Input {

/// A finger that goes further than this wants to scroll, not to tap.
constexpr float tapReach = 20;
/// A press within this distance of the last tap, and within this many seconds after it, may be the second
/// half of a double click. The longer time is for areas that spend something or have appeared since.
constexpr float doubleReach = 45;
constexpr double doubleClick = 0.2, slowDoubleClick = 0.5;

struct Touch {
    bool down = false;
    uint64_t since = 0; // the frame in which the finger came down
    Vec2 start, point;
    WeakRef<TouchArea> area;
    Vec2 place; // where the finger came down, in units of the area's object
    WeakRef<ScrollView> list;
    bool scrolls = false;
};
static Touch touch;

/// The last tap on an area that has a click handler.
struct Tap {
    double time = -slowDoubleClick;
    Vec2 point;
    WeakRef<TouchArea> area;
    WeakRef<ScrollView> list;
};
static Tap lastTap;

static bool IsNear(Vec2 a, Vec2 b, float reach) { return std::hypot(a.x - b.x, a.y - b.y) < reach; }

/// Whether an event came between the last frame and this one.
static bool IsNew(uint64_t since) { return since + 1 == Clock::FrameNumber(); }

bool TouchBegan() { return touch.down && IsNew(touch.since); }
Vec2 TouchPoint() { return touch.point; }

static bool IsDoubleClick(const TouchArea& area, Vec2 point) {
    if (lastTap.area.Get() == &area || !IsNear(point, lastTap.point, doubleReach)) return false;
    const bool isGuardedLonger = area.Spends() || area.AppearedAt() >= lastTap.time;
    const bool isInSameList = lastTap.list && area.object().GetInParents<ScrollView>() == lastTap.list;
    if (isInSameList && !isGuardedLonger) return false;
    return Clock::RealTime() < lastTap.time + (isGuardedLonger ? slowDoubleClick : doubleClick);
}

static double ignoresTapsUntil = 0;
void IgnoreTaps(double seconds) {
    ignoresTapsUntil = std::max(ignoresTapsUntil, Clock::RealTime() + seconds);
}

WeakRef<TouchArea> TapTargetAt(Vec2 point) {
    if (Clock::RealTime() < ignoresTapsUntil) return nullptr;
    const WeakRef<ScrollView> list = Screen::ScrollViewAt(point);
    if (list && list->IsFast()) return nullptr;
    const WeakRef<TouchArea> area = Screen::AreaAt(point);
    return area && IsDoubleClick(*area, point) ? nullptr : area;
}

void Press(Vec2 point) {
    // A text input first submits what was typed, since that may enable the button that is tapped.
    const WeakRef<TextInput> input = TextInput::Focused();
    if (input && Screen::AreaAt(point) != WeakRef<TouchArea>(input)) input->Blur();
    touch = {.down = true, .since = Clock::FrameNumber(), .start = point, .point = point};
    const WeakRef<TouchArea> area = Screen::AreaAt(point);
    // Each such tap restarts the guard time: a finger that goes on tapping must not spend through a button
    // that has just come up under it.
    if (area && area->Spends() && IsDoubleClick(*area, point)) lastTap.time = Clock::RealTime();
    touch.area = TapTargetAt(point);
    touch.list = Screen::ScrollViewAt(point);
    if (touch.list) touch.list->BeginDrag();
    if (!touch.area) return;
    touch.place = touch.area->object().WorldTransform().Inverse() * point;
    touch.area->Press(point);
}

void Move(Vec2 point) {
    const Vec2 delta = point - touch.point;
    touch.point = point;
    if (!touch.down) return;
    if (!touch.scrolls) {
        if (touch.area && touch.area->Drag(point)) return;
        const bool isDragged = touch.list && std::abs(touch.list->Along(point - touch.start)) >= tapReach;
        if (!isDragged || touch.list->Range() <= 0) return;
        touch.scrolls = true;
        if (touch.area) touch.area->Release(point);
    }
    if (touch.list) touch.list->DragBy(delta);
}

/// Whether a touch has ended as a tap. Its area must still be on top, since a popup may have come up
/// meanwhile. For a finger that has hardly moved, the place on the area where it came down counts, wherever
/// that has gone since.
static bool IsTap(const Touch& ended) {
    if (ended.scrolls || !ended.area) return false;
    const bool rests = IsNear(ended.point, ended.start, tapReach);
    return Screen::AreaAt(rests ? ended.area->object().WorldTransform() * ended.place : ended.point) ==
           ended.area;
}

void Release(Vec2 point) {
    if (!touch.down) return;
    Move(point);
    const Touch ended = touch;
    CancelTouch(); // a button stands lower while it's pressed, perhaps beyond the edge of its list
    if (!IsTap(ended)) return;
    const WeakRef<TouchArea>& tapped = ended.area;
    if (tapped->HasClick())
        lastTap = {Clock::RealTime(), point, tapped, tapped->object().GetInParents<ScrollView>()};
    tapped->Click();
}

void CancelTouch() {
    const Touch ended = std::exchange(touch, {.point = touch.point});
    if (ended.list) ended.list->EndDrag();
    if (ended.area) ended.area->Release(ended.point);
}

void OnAreaHidden(const TouchArea& hidden) {
    if (touch.area.Get() == &hidden) touch.area = nullptr;
    if (lastTap.area.Get() == &hidden) lastTap.area = nullptr;
}

void Wheel(Vec2 point, float steps) {
    const WeakRef<ScrollView> list = Screen::ScrollViewAt(point);
    if (!list) return;
    list->Wheel(steps);
    lastTap = {}; // the next click is meant for what the wheel has brought there
}

// ---- keyboard

static uint64_t backPressed = ~uint64_t();
bool BackPressed() { return IsNew(backPressed); }

void Back() {
    if (const WeakRef<TextInput> input = TextInput::Focused())
        input->Blur();
    else
        backPressed = Clock::FrameNumber();
}

void Type(std::string_view text) {
    if (const WeakRef<TextInput> input = TextInput::Focused()) input->Type(text);
}

void Key(TextInput::Key key) {
    if (const WeakRef<TextInput> input = TextInput::Focused()) input->Edit(key);
}

/// The text that was last copied in any program.
static std::string Clipboard() {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

static void HandleKey(const SDL_KeyboardEvent& event) {
    const WeakRef<TextInput> input = TextInput::Focused();
    switch (event.keysym.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
        if (!event.repeat) Back(); // held, it would close one screen after the other
        return;
    case SDLK_v:
        if (input && event.keysym.mod & KMOD_CTRL) input->Paste(Clipboard());
        return;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return Key(TextInput::Key::Return);
    case SDLK_BACKSPACE:
        return Key(TextInput::Key::Backspace);
    case SDLK_DELETE:
        return Key(TextInput::Key::Delete);
    case SDLK_LEFT:
        return Key(TextInput::Key::Left);
    case SDLK_RIGHT:
        return Key(TextInput::Key::Right);
    case SDLK_HOME:
        return Key(TextInput::Key::Home);
    case SDLK_END:
        return Key(TextInput::Key::End);
    default:
        return;
    }
}

void HandleEvent(const SDL_Event& event, const Canvas& canvas) {
    const auto point = [&](int x, int y) { return canvas.FromWindow(float(x), float(y)); };
    switch (event.type) { // a finger is reported as a mouse too
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT) Press(point(event.button.x, event.button.y));
        return;
    case SDL_MOUSEMOTION:
        return Move(point(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT) Release(point(event.button.x, event.button.y));
        return;
    case SDL_MOUSEWHEEL:
        return Wheel(point(event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
    case SDL_KEYDOWN:
        return HandleKey(event.key);
    case SDL_TEXTINPUT:
        return Type(event.text.text);
    case SDL_TEXTEDITING:
        if (const WeakRef<TextInput> input = TextInput::Focused()) input->Compose(event.edit.text);
        return;
    default:
        return;
    }
}

void UpdateInputMethod(const Canvas& canvas) {
    const WeakRef<TextInput> input = TextInput::Focused();
    if (bool(input) != bool(SDL_IsTextInputActive())) {
        if (input)
            SDL_StartTextInput();
        else
            SDL_StopTextInput();
    }
    if (!input) return;
    const SDL_Rect area = canvas.ToWindow(input->CaretArea());
    SDL_SetTextInputRect(&area);
}

} // namespace Input
