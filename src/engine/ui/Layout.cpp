#include "engine/ui/Layout.h"

#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"

#include <charconv>
#include <cmath>
#include <optional>

/// Reads a number; none for an empty text and for "*". Anything else is logged with the element's place.
static std::optional<float> Number(const Element& element, std::string_view text) {
    if (text.empty() || text == "*") return {};
    float value = 0;
    const char* const last = text.data() + text.size();
    if (std::from_chars(text.data(), last, value).ptr == last) return value;
    LogError(element.location + ": " + std::string(text) + " is no number");
    return {};
}

/// The word of "12 34" for an axis: the first for 0, the second for 1. A single word stands for both.
static std::string_view Word(std::string_view text, int axis) {
    const size_t blank = text.find(' ');
    if (blank == text.npos) return text;
    return axis == 0 ? text.substr(0, blank) : text.substr(blank + 1);
}

// Both axes work alike: what "left" and "right" are to the first, "bottom" and "top" are to the second.
constexpr std::string_view lengthNames[] = {"width", "height"};
constexpr std::string_view lowerNames[] = {"left", "bottom"};
constexpr std::string_view upperNames[] = {"right", "top"};
static float& Part(Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }
static float& Lower(Rect& r, int axis) { return axis == 0 ? r.left : r.bottom; }
static float& Upper(Rect& r, int axis) { return axis == 0 ? r.right : r.top; }

static std::optional<float> NumberOf(const LayoutItem& item, std::string_view name) {
    return Number(item.element, item.element.Get(name));
}

static float Pad(const LayoutItem& item, int axis) {
    return Number(item.element, Word(item.element.Get("pad"), axis)).value_or(0);
}

static float Gap(const LayoutItem& item) { return NumberOf(item, "gap").value_or(0); }

/// The axis along which a row or column arranges its children; -1 for anything else.
static int FlowAxis(const LayoutItem& item) {
    const std::string_view flow = item.element.Get("flow");
    return flow == "row" ? 0 : flow == "column" ? 1 : -1;
}

static bool Flows(const LayoutItem& child) { return !child.element.Has("over"); }

/// The length that an object needs along an axis; none: all that there is.
static std::optional<float> Wanted(const LayoutItem& item, int axis) {
    const Element& element = item.element;
    const std::string_view given =
        element.Has(lengthNames[axis]) ? element.Get(lengthNames[axis]) : Word(element.Get("size"), axis);
    if (const auto length = Number(element, given)) return length;
    if (given == "*" || (element.Has(lowerNames[axis]) && element.Has(upperNames[axis]))) return {};
    Vec2 own = item.widget ? item.widget->Size() : Vec2();
    if (own != Vec2() || dynamic_cast<Sprite*>(item.widget)) return Part(own, axis);

    // Rows and columns are as high as what they hold.
    const int flow = FlowAxis(item);
    if (flow < 0 || axis == 0) return {};
    float height = 0;
    for (const LayoutItem& child : item.children) {
        if (!Flows(child)) continue;
        const auto length = Wanted(child, axis);
        if (!length && flow == axis) return {};
        if (flow == axis)
            height += length.value_or(0) + (height > 0 ? Gap(item) : 0);
        else
            height = std::max(height, length.value_or(0));
    }
    if (height <= 0) return {};
    return height + 2 * Pad(item, axis);
}

/// How a label's text is aligned: to the side that the label stands at, unless the scene file says otherwise.
static Align AlignOf(const LayoutItem& item) {
    const Element& element = item.element;
    const std::string_view align = element.Get("align");
    if (align == "left" || (align.empty() && element.Has("left") && !element.Has("right")))
        return Align::Left;
    if (align == "right" || (align.empty() && element.Has("right") && !element.Has("left")))
        return Align::Right;
    return Align::Centre;
}

/// The part of the room that an object takes up.
static Rect AreaIn(const LayoutItem& item, Rect room) {
    for (int axis : {0, 1}) {
        const auto lower = NumberOf(item, lowerNames[axis]), upper = NumberOf(item, upperNames[axis]);
        const auto wanted = Wanted(item, axis);
        float& from = Lower(room, axis);
        float& to = Upper(room, axis);
        if (!wanted) {
            from += lower.value_or(0);
            to -= upper.value_or(0);
        } else if (lower) {
            from += *lower;
            to = from + *wanted;
        } else if (upper) {
            to -= *upper;
            from = to - *wanted;
        } else {
            const bool aligned = axis == 0 && dynamic_cast<Label*>(item.widget);
            from += (to - from - *wanted) * (aligned ? float(AlignOf(item)) / 2 : 0.5f);
            to = from + *wanted;
        }
    }
    return room;
}

static void ArrangeFlow(LayoutItem& item, Rect room, int axis) {
    const float gap = Gap(item);
    float rest = axis == 0 ? room.Width() : room.Height();
    int sharing = 0, count = 0;
    for (const LayoutItem& child : item.children) {
        if (!Flows(child)) continue;
        const auto wanted = Wanted(child, axis);
        rest -= wanted.value_or(0) + (count++ ? gap : 0);
        sharing += !wanted;
    }
    const float share = sharing ? std::max(rest, 0.f) / float(sharing) : 0;
    float at = !sharing && item.element.Get("pack") == "middle" ? rest / 2 : 0;
    for (LayoutItem& child : item.children) {
        if (!Flows(child)) continue;
        const float length = Wanted(child, axis).value_or(share);
        Rect cell = room;
        if (axis == 0) {
            cell.left = room.left + at;
            cell.right = cell.left + length;
        } else { // downwards
            cell.top = room.top - at;
            cell.bottom = cell.top - length;
        }
        Arrange(child, cell);
        at += length + gap;
    }
}

/// The area of the sibling that an element covers; `inner` without such a sibling.
static Rect RoomOver(const LayoutItem& parent, const Element& element, const Rect& inner) {
    const std::string_view sibling = element.Get("over");
    for (const LayoutItem& child : parent.children)
        if (child.object && child.object->name == sibling) return child.room;
    LogError(element.location + ": there is no " + std::string(sibling) + " beside it");
    return inner;
}

/// Makes a label grow away from the edge that it stands at, and break its lines if it has a width.
static void SetUpLabel(const LayoutItem& item, Label& label, float width) {
    const float up = NumberOf(item, "top") ? 1 : NumberOf(item, "bottom") ? 0 : 0.5f;
    const Align align = AlignOf(item);
    label.SetAlign(align);
    label.SetPivot({float(align) / 2, up});
    const Element& element = item.element;
    if (element.Has("width") || element.Has("size") || (element.Has("left") && element.Has("right")))
        label.SetWidth(width);
}

/// Puts the object on an area. Returns the area in units of the object.
static Rect SetArea(const LayoutItem& item, const Rect& area) {
    Vec2 pivot{0.5f, 0.5f};
    if (item.widget) {
        if (auto* label = dynamic_cast<Label*>(item.widget))
            SetUpLabel(item, *label, area.Width());
        else if (item.widget->Size() != area.Size())
            item.widget->SetSize(area.Size());
        pivot = item.widget->Pivot();
    }
    const Vec2 place = Vec2{area.left, area.bottom} + area.Size() * pivot;
    item.object->SetPosition(place);
    return area.Moved(place * -1);
}

void Arrange(LayoutItem& item, const Rect& room) {
    item.room = room;
    const std::string_view at = item.element.Get("at");
    const Vec2 offset{Number(item.element, Word(at, 0)).value_or(0),
                      Number(item.element, Word(at, 1)).value_or(0)};
    Rect inner = AreaIn(item, room).Moved(offset);
    if (item.object) inner = SetArea(item, inner);
    const float across = Pad(item, 0), up = Pad(item, 1);
    inner = {inner.left + across, inner.bottom + up, inner.right - across, inner.top - up};

    auto* table = dynamic_cast<Table*>(item.widget);
    if (table) inner.right = inner.left + table->ColumnWidth();
    const int flow = FlowAxis(item);
    if (flow >= 0) ArrangeFlow(item, inner, flow);
    for (LayoutItem& child : item.children) {
        if (!Flows(child))
            Arrange(child, RoomOver(item, child.element, inner));
        else if (flow < 0)
            Arrange(child, inner);
    }
    if (table) table->Reposition();
}
