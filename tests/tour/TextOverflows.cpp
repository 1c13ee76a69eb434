#include "TextOverflows.h"

#include "engine/ui/DrawList.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Sprite.h"

namespace {

constexpr float slack = 4;      // outlines may touch
constexpr float leastLine = 22; // of a text's height, in canvas units

/// A text that nothing covers.
struct Writing {
    const Label* label;
    int item;  // in the draw list
    int place; // in the draw list's order
    Rect ink;  // the part that its scroll list shows

    std::string Name() const { return label->object().Path() + " \"" + label->Text() + "\""; }
};

bool Holds(const Rect& outer, const Rect& inner) { return outer.Including(inner) == outer; }

bool IsWider(const Rect& ink, const Rect& room) {
    return ink.left < room.left - slack || ink.right > room.right + slack;
}

/// Whether a picture that is drawn between two places of the order lies over all of this area.
bool IsCovered(const DrawList& list, const Rect& area, int after, int before) {
    for (int place = after + 1; place < before; ++place) {
        const DrawList::Item& item = list.items[list.sorted[place]];
        const auto* sprite = dynamic_cast<const Sprite*>(item.drawable);
        if (!sprite || sprite->SpriteName().empty() || !item.cameras || list.Transparent(item)) continue;
        if (Holds(sprite->Bounds().Intersection(list.ClipArea(item.clip)), area)) return true;
    }
    return false;
}

/// Whether a text is one of the numbers that fly off the fighters and the bars. These may overlap anything.
bool Flies(const Object& object) {
    return object.name == "LabelGet" || object.Path().find("BattleSceneManager/") != std::string::npos;
}

std::vector<Writing> Writings(const DrawList& list) {
    std::vector<Writing> writings;
    const int end = int(list.sorted.size());
    for (int place = 0; place < end; ++place) {
        const DrawList::Item& item = list.items[list.sorted[place]];
        const auto* label = dynamic_cast<const Label*>(item.drawable);
        if (!label || !item.cameras || list.Transparent(item) || Flies(label->object())) continue;
        const Rect room = list.ClipArea(item.clip).Intersection(Screen::VisibleArea());
        const Rect ink = (label->object().WorldTransform() * label->Ink()).Intersection(room);
        if (ink.Width() > 0 && ink.Height() > 0 && !IsCovered(list, ink, place, end))
            writings.push_back({label, list.sorted[place], place, ink});
    }
    return writings;
}

/// The nearest picture that the text hangs below and stands on; none for a caption under an icon.
const Sprite* PlateOf(const DrawList& list, int item, const Rect& ink) {
    for (int above = list.items[item].parent; above >= 0; above = list.items[above].parent)
        if (const auto* sprite = dynamic_cast<const Sprite*>(list.items[above].drawable))
            if (sprite->Bounds().Contains(ink.Centre())) return sprite;
    return nullptr;
}

/// Why a text doesn't fit; empty if it does.
std::string OverflowOf(const DrawList& list, const Writing& writing) {
    const Label& label = *writing.label;
    const Rect ink = label.object().WorldTransform() * label.Ink();
    if (label.Height() < leastLine) return "is too small to read";
    if (const Sprite* plate = PlateOf(list, writing.item, ink)) {
        const Rect room = plate->Bounds();
        const bool isHigher = ink.bottom < room.bottom - 2 * slack || ink.top > room.top + 2 * slack;
        const bool isScrolled =
            list.items[writing.item].clip >= 0 &&
            list.clips[list.items[writing.item].clip].panel->object().IsDescendantOf(plate->object());
        if (!isScrolled && (IsWider(ink, room) || isHigher)) return "leaves its " + plate->SpriteName();
    }
    const int clip = list.items[writing.item].clip;
    if (clip < 0) return Holds(Screen::VisibleArea().Grown(slack), ink) ? "" : "leaves the screen";
    const auto* view = dynamic_cast<const ScrollView*>(list.clips[clip].panel);
    return view && !view->IsHorizontal() && IsWider(ink, list.ClipArea(clip)) ? "leaves its list" : "";
}

bool RunInto(const DrawList& list, const Writing& lower, const Writing& upper) {
    if (lower.label->Text() == upper.label->Text() && Holds(lower.ink, upper.ink)) return false; // its glow
    const Rect both = lower.ink.Intersection(upper.ink);
    return both.Width() > 2 * slack && both.Height() > 2 * slack &&
           !IsCovered(list, both, lower.place, upper.place);
}

} // namespace

std::vector<std::string> TextOverflows() {
    Screen::Arrange();
    const DrawList& list = DrawList::Current();
    const std::vector<Writing> writings = Writings(list);
    std::vector<std::string> found;
    for (auto writing = writings.begin(); writing != writings.end(); ++writing) {
        if (const std::string overflow = OverflowOf(list, *writing); !overflow.empty())
            found.push_back(writing->Name() + " " + overflow);
        for (auto upper = writing + 1; upper != writings.end(); ++upper)
            if (RunInto(list, *writing, *upper))
                found.push_back(writing->Name() + " runs into " + upper->Name());
    }
    return found;
}
