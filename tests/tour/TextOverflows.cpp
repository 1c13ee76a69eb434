#include "TextOverflows.h"

#include "engine/ui/DrawList.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Sprite.h"

namespace {

constexpr float slack = 4;      // outlines may touch
constexpr float leastLine = 27; // of a text's height, in canvas units

/// A text that nothing covers.
struct VisibleText {
    const Label* label;
    int item;  // in the draw list
    int order; // position in the draw list's order
    Rect ink;  // the part that its scroll list shows

    std::string Name() const { return label->object().Path() + " \"" + label->Text() + "\""; }
};

bool Encloses(const Rect& outer, const Rect& inner) { return outer.Including(inner) == outer; }

bool IsWider(const Rect& ink, const Rect& room) {
    return ink.left < room.left - slack || ink.right > room.right + slack;
}

/// Whether a picture that is drawn between two positions of the order covers all of this area.
bool IsCovered(const DrawList& list, const Rect& area, int after, int before) {
    for (int order = after + 1; order < before; ++order) {
        const DrawList::Item& item = list.items[list.sorted[order]];
        const auto* sprite = dynamic_cast<const Sprite*>(item.drawable);
        if (!sprite || sprite->SpriteName().empty() || !item.cameras || list.Transparent(item)) continue;
        if (Encloses(sprite->Bounds().Intersection(list.ClipArea(item.clip)), area)) return true;
    }
    return false;
}

/// Whether a text is one of the numbers that fly off the fighters and the bars. These may overlap anything.
bool IsFlyingNumber(const Object& object) {
    return object.name == "LabelGet" || object.Path().find("BattleSceneManager/") != std::string::npos;
}

std::vector<VisibleText> VisibleTexts(const DrawList& list) {
    std::vector<VisibleText> texts;
    const int end = int(list.sorted.size());
    for (int order = 0; order < end; ++order) {
        const DrawList::Item& item = list.items[list.sorted[order]];
        const auto* label = dynamic_cast<const Label*>(item.drawable);
        if (!label || !item.cameras || list.Transparent(item) || IsFlyingNumber(label->object())) continue;
        const Rect room = list.ClipArea(item.clip).Intersection(Screen::VisibleArea());
        const Rect ink = (label->object().WorldTransform() * label->Ink()).Intersection(room);
        if (ink.Width() > 0 && ink.Height() > 0 && !IsCovered(list, ink, order, end))
            texts.push_back({label, list.sorted[order], order, ink});
    }
    return texts;
}

/// The picture behind the text, among its ancestors; none for a caption under an icon.
const Sprite* BackgroundOf(const DrawList& list, int item, const Rect& ink) {
    for (int ancestor = list.items[item].parent; ancestor >= 0; ancestor = list.items[ancestor].parent)
        if (const auto* sprite = dynamic_cast<const Sprite*>(list.items[ancestor].drawable))
            if (sprite->Bounds().Contains(ink.Centre())) return sprite;
    return nullptr;
}

/// Why a text doesn't fit; empty if it does.
std::string OverflowOf(const DrawList& list, const VisibleText& text) {
    const Label& label = *text.label;
    const Rect ink = label.object().WorldTransform() * label.Ink();
    if (label.Height() < leastLine) return "is too small to read";
    if (const Sprite* background = BackgroundOf(list, text.item, ink)) {
        const Rect room = background->Bounds();
        const bool isHigher = ink.bottom < room.bottom - 2 * slack || ink.top > room.top + 2 * slack;
        const bool isScrolled =
            list.items[text.item].clip >= 0 &&
            list.clips[list.items[text.item].clip].panel->object().IsDescendantOf(background->object());
        if (!isScrolled && (IsWider(ink, room) || isHigher)) return "leaves its " + background->SpriteName();
    }
    const int clip = list.items[text.item].clip;
    if (clip < 0) return Encloses(Screen::VisibleArea().Grown(slack), ink) ? "" : "leaves the screen";
    const auto* view = dynamic_cast<const ScrollView*>(list.clips[clip].panel);
    return view && !view->IsHorizontal() && IsWider(ink, list.ClipArea(clip)) ? "leaves its list" : "";
}

bool Overlap(const DrawList& list, const VisibleText& lower, const VisibleText& upper) {
    if (lower.label->Text() == upper.label->Text() && Encloses(lower.ink, upper.ink))
        return false; // its glow
    const Rect both = lower.ink.Intersection(upper.ink);
    return both.Width() > 2 * slack && both.Height() > 2 * slack &&
           !IsCovered(list, both, lower.order, upper.order);
}

} // namespace

std::vector<std::string> TextOverflows() {
    Screen::Arrange();
    const DrawList& list = DrawList::Current();
    const std::vector<VisibleText> texts = VisibleTexts(list);
    std::vector<std::string> overflows;
    for (auto text = texts.begin(); text != texts.end(); ++text) {
        if (const std::string overflow = OverflowOf(list, *text); !overflow.empty())
            overflows.push_back(text->Name() + " " + overflow);
        for (auto upper = text + 1; upper != texts.end(); ++upper)
            if (Overlap(list, *text, *upper))
                overflows.push_back(text->Name() + " runs into " + upper->Name());
    }
    return overflows;
}
