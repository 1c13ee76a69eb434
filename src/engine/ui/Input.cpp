#include "engine/ui/Input.h"

#include "engine/Clock.h"
#include "engine/ui/Screen.h"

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

bool Touching() { return touch.down; }
bool TouchBegan() { return touch.down && touch.since == Clock::Frame(); }
Vec2 TouchPoint() { return touch.point; }

void Press(Vec2 point) {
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

} // namespace Input
