#include "engine/ui/Input.h"

#include "engine/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Screen.h"

#include <SDL_clipboard.h>

namespace Input {

/// A finger that goes further than this wants to scroll, not to tap.
constexpr float tapReach = 20;

struct Touch {
    bool down = false;
    uint64_t since = 0; // the frame
    Vec2 start, point;
    Ref<TouchArea> area;
    Ref<ScrollView> list;
    bool scrolls = false;
};
static Touch touch;

/// What happens between two frames is news in the one that follows.
static bool IsNew(uint64_t since) { return since + 1 == Clock::Frame(); }

bool TouchBegan() { return touch.down && IsNew(touch.since); }
Vec2 TouchPoint() { return touch.point; }

void Press(Vec2 point) {
    // A text input submits what was typed before the tap is looked up: that may be what makes its button
    // work.
    const Ref<TextInput> input = TextInput::Focused();
    if (input && Screen::AreaAt(point) != Ref<TouchArea>(input)) input->Blur();
    touch = {true, Clock::Frame(), point, point, Screen::AreaAt(point), Screen::ListAt(point)};
    if (touch.area) touch.area->Press(point);
}

void Move(Vec2 point) {
    const Vec2 way = point - touch.point;
    touch.point = point;
    if (!touch.down) return;
    if (!touch.scrolls) {
        if (touch.area && touch.area->Drag(point)) return;
        const Vec2 far = point - touch.start;
        if (std::hypot(far.x, far.y) < tapReach || !touch.list || touch.list->Range() <= 0) return;
        touch.scrolls = true;
        if (touch.area) touch.area->Release(point);
    }
    if (touch.list) touch.list->DragBy(way);
}

void Release(Vec2 point) {
    if (!touch.down) return;
    Move(point);
    const Touch ended = std::exchange(touch, {.since = 0, .point = point});
    if (ended.scrolls) {
        if (ended.list) ended.list->LetGo();
        return;
    }
    if (!ended.area) return;
    // What is tapped counts when the finger leaves it: a popup may have come in between.
    const bool tapped = Screen::AreaAt(point) == ended.area;
    ended.area->Release(point);
    if (tapped && ended.area) ended.area->Click();
}

void Wheel(Vec2 point, float steps) {
    if (const Ref<ScrollView> list = Screen::ListAt(point)) list->Wheel(steps);
}

// ---- keyboard

static uint64_t backPressed = ~uint64_t();
bool BackPressed() { return IsNew(backPressed); }

void Back() {
    if (const Ref<TextInput> input = TextInput::Focused())
        input->Blur();
    else
        backPressed = Clock::Frame();
}

void Type(std::string_view text) {
    if (const Ref<TextInput> input = TextInput::Focused()) input->Type(text);
}

void Key(TextInput::Key key) {
    if (const Ref<TextInput> input = TextInput::Focused()) input->Edit(key);
}

/// What was copied in any program.
static std::string Clipboard() {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

static void TakeKey(const SDL_KeyboardEvent& event) {
    const Ref<TextInput> input = TextInput::Focused();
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

void Take(const SDL_Event& event, const Canvas& canvas) {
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
        return TakeKey(event.key);
    case SDL_TEXTINPUT:
        return Type(event.text.text);
    case SDL_TEXTEDITING:
        if (const Ref<TextInput> input = TextInput::Focused()) input->Compose(event.edit.text);
        return;
    default:
        return;
    }
}

void GuideInputMethod(const Canvas& canvas) {
    const Ref<TextInput> input = TextInput::Focused();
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
