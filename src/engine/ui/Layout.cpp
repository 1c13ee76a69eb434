#include "engine/ui/Layout.h"

#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"

#include <charconv>
#include <cmath>
#include <optional>

static std::optional<float> Number(std::string_view text) {
    float value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || text.empty()) return {};
    return value;
}

/// The one or two words of "12 34"; one stands for both.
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

static std::optional<float> Margin(const Placed& placed, std::string_view name) {
    return Number(placed.element.Get(name));
}

static float Pad(const Placed& placed, int axis) {
    return Number(Word(placed.element.Get("pad"), axis)).value_or(0);
}

static float Gap(const Placed& placed) { return Number(placed.element.Get("gap")).value_or(0); }

/// The axis along which it sets up its children in a row; -1: it doesn't.
static int FlowAxis(const Placed& placed) {
    const std::string_view flow = placed.element.Get("flow");
    return flow == "row" ? 0 : flow == "column" ? 1 : -1;
}

static bool Flows(const Placed& child) { return !child.element.Has("over"); }

/// The length that it wants along an axis; none: all that there is.
static std::optional<float> Wanted(const Placed& placed, int axis) {
    const Element& element = placed.element;
    const std::string_view given =
        element.Has(lengthNames[axis]) ? element.Get(lengthNames[axis]) : Word(element.Get("size"), axis);
    if (const auto length = Number(given)) return length;
    if (given == "*" || (element.Has(lowerNames[axis]) && element.Has(upperNames[axis]))) return {};
    Vec2 own = placed.widget ? placed.widget->Size() : Vec2();
    if (own != Vec2() || dynamic_cast<Sprite*>(placed.widget)) return Part(own, axis);

    // Rows and columns are as high as what they hold.
    const int flow = FlowAxis(placed);
    if (flow < 0 || axis == 0) return {};
    float height = 0;
    for (const Placed& child : placed.children) {
        if (!Flows(child)) continue;
        const auto length = Wanted(child, axis);
        if (!length && flow == axis) return {};
        if (flow == axis)
            height += length.value_or(0) + (height > 0 ? Gap(placed) : 0);
        else
            height = std::max(height, length.value_or(0));
    }
    if (height <= 0) return {};
    return height + 2 * Pad(placed, axis);
}

/// Where a label's text stands when only its alignment says so.
static float AlignedPivot(const Placed& placed, int axis) {
    const std::string_view align = placed.element.Get("align");
    if (axis == 0 && dynamic_cast<Label*>(placed.widget))
        return align == "left" ? 0 : align == "right" ? 1 : 0.5f;
    return 0.5f;
}

/// The part of the room that it takes up.
static Rect Take(const Placed& placed, Rect room) {
    for (int axis : {0, 1}) {
        const auto lower = Margin(placed, lowerNames[axis]), upper = Margin(placed, upperNames[axis]);
        const auto wanted = Wanted(placed, axis);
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
            from += (to - from - *wanted) * AlignedPivot(placed, axis);
            to = from + *wanted;
        }
    }
    return room;
}

static void ArrangeFlow(Placed& placed, Rect room, int axis) {
    const float gap = Gap(placed);
    float rest = axis == 0 ? room.Width() : room.Height();
    int sharing = 0, count = 0;
    for (const Placed& child : placed.children) {
        if (!Flows(child)) continue;
        const auto wanted = Wanted(child, axis);
        rest -= wanted.value_or(0) + (count++ ? gap : 0);
        sharing += !wanted;
    }
    const float share = sharing ? std::max(rest, 0.f) / float(sharing) : 0;
    const std::string_view pack = placed.element.Get("pack");
    float at = sharing || pack.empty() ? 0 : pack == "middle" ? rest / 2 : rest;
    for (Placed& child : placed.children) {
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

/// The room of the sibling that a child stands over.
static Rect RoomOver(const Placed& parent, std::string_view sibling, const Rect& inner) {
    for (const Placed& child : parent.children)
        if (child.object->name == sibling) return child.room;
    return inner;
}

void Arrange(Placed& placed, const Rect& room) {
    placed.room = room;
    Rect area = Take(placed, room);
    Vec2 pivot{0.5f, 0.5f};
    if (placed.widget) {
        Widget& widget = *placed.widget;
        pivot = widget.Pivot();
        if (auto* label = dynamic_cast<Label*>(&widget)) {
            // A label grows away from the edge that it stands at. With a width it breaks its lines there.
            pivot = {AlignedPivot(placed, 0), Margin(placed, "top")      ? 1.f
                                              : Margin(placed, "bottom") ? 0.f
                                                                         : 0.5f};
            label->SetPivot(pivot);
            const Element& element = placed.element;
            const bool wide =
                element.Has("width") || element.Has("size") || (element.Has("left") && element.Has("right"));
            if (wide) label->SetWidth(area.Width());
        } else if (widget.Size() != area.Size()) {
            widget.SetSize(area.Size());
        }
    }
    const Vec2 corner{area.left, area.bottom};
    Vec2 shift;
    if (const auto at = placed.element.Get("at"); !at.empty())
        shift = {Number(Word(at, 0)).value_or(0), Number(Word(at, 1)).value_or(0)};
    placed.object->SetPosition(corner + area.Size() * pivot + shift);

    const Vec2 origin = area.Size() * pivot * -1;
    Rect inner{origin.x, origin.y, origin.x + area.Width(), origin.y + area.Height()};
    inner = {inner.left + Pad(placed, 0), inner.bottom + Pad(placed, 1), inner.right - Pad(placed, 0),
             inner.top - Pad(placed, 1)};
    const int flow = FlowAxis(placed);
    if (flow >= 0) ArrangeFlow(placed, inner, flow);
    if (const auto* table = dynamic_cast<Table*>(placed.widget))
        inner.right = inner.left + table->ColumnWidth();
    for (Placed& child : placed.children) {
        if (flow >= 0 && Flows(child)) continue;
        Arrange(child, Flows(child) ? inner : RoomOver(placed, child.element.Get("over"), inner));
    }
    if (auto* table = dynamic_cast<Table*>(placed.widget)) table->Reposition();
}
