#include "Buttons.h"

#include "engine/Script.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Screen.h"

#include <cmath>

constexpr int choicesForAnAim = 30;

/// The touch areas from the top down to the first that covers the whole screen.
static std::vector<Object*> Uncovered() {
    std::vector<Object*> objects;
    const DrawList& list = DrawList::Current();
    const Rect screen = Screen::VisibleArea();
    for (size_t i = list.sorted.size(); i-- > 0;) {
        const DrawList::Item& item = list.items[list.sorted[i]];
        if (!item.touch || !item.touch->Touchable() || !item.cameras || list.Transparent(item)) continue;
        objects.push_back(&item.touch->object());
        const auto covers = [&](float x, float y) { return item.touch->Contains({x * 0.99f, y * 0.99f}); };
        if (item.clip < 0 && covers(screen.left, screen.bottom) && covers(screen.right, screen.top)) break;
    }
    return objects;
}

/// Whether it is a panel or a backdrop, which at best closes something.
static bool IsBackground(const Object& object) {
    const Rect area = object.Get<TouchArea>()->Area();
    return area.Width() > 600 && area.Height() > 400;
}

Buttons::Button& Buttons::Know(const std::string& path) {
    return known_.try_emplace(path, Button{.door = last_}).first->second;
}

void Buttons::UpdateAim(Dice& dice) {
    if (last_ == aim_) aim_ = nullptr;
    if (--patience_ > 0) return;
    patience_ = choicesForAnAim;
    way_.clear();
    double least = INFINITY;
    for (auto& [path, button] : known_) {
        const double use = (1 + button.taps + 2 * button.aims) * dice.Between(0.3, 1);
        if (use < least) least = use, aim_ = &button;
    }
    if (aim_) ++aim_->aims;
}

std::optional<int> Buttons::StepsToAim(const Button* button) const {
    int steps = 0;
    for (const Button* door = aim_; door; door = door->door, ++steps)
        if (door == button) return steps;
    return std::nullopt;
}

std::multimap<double, Object*> Buttons::Ranked(Dice& dice) {
    std::vector<std::pair<Object*, Button*>> all;
    std::map<Button*, int> twins; // the rows of a list share their path
    for (Object* object : Uncovered()) ++twins[all.emplace_back(object, &Know(object->Path())).second];

    const bool heedsAim = dice.Percent(75);
    sawDoor_ = false;
    std::multimap<double, Object*> ranked;
    for (const auto& [object, button] : all) {
        double share = std::sqrt(twins[button]);
        if (IsBackground(*object)) share /= 4;
        if (std::ranges::count(atHand_, object->Parent())) share *= 2;
        const std::optional<int> steps = StepsToAim(button);
        sawDoor_ |= steps.has_value();
        double rank = (button->taps + 1) / share;
        if (steps && heedsAim) rank = -1000 + *steps;
        ranked.emplace(rank > 0 ? rank * dice.Between(0.3, 1) : rank + dice.Between(0, 1), object);
    }
    return ranked;
}

void Buttons::Follow(std::deque<std::string> way) {
    way_ = std::move(way);
    patience_ = choicesForAnAim;
}

void Buttons::NoteTap(const Object& object) {
    last_ = &Know(object.Path());
    ++last_->taps;
    atHand_.push_back(object.Parent());
    if (atHand_.size() > 4) atHand_.pop_front();
    if (!way_.empty()) way_.pop_front();
}

std::optional<Buttons::Choice> Buttons::Choose(Dice& dice) {
    UpdateAim(dice);
    for (const auto& [rank, object] : Ranked(dice)) {
        if (!way_.empty() && !object->Path().ends_with(way_.front())) continue;
        const std::optional<Vec2> point = Script::ScrollToTouchPoint(*object);
        if (!point) continue;
        NoteTap(*object);
        return Choice{object->Path(), *point};
    }
    return std::nullopt;
}

std::optional<Buttons::Choice> Buttons::ChooseAny(Dice& dice) {
    std::vector<Object*> objects = Uncovered();
    std::ranges::shuffle(objects, dice.generator);
    for (const Object* object : objects)
        if (const std::optional<Vec2> point = Script::ScrollToTouchPoint(*object))
            return Choice{object->Path(), *point};
    return std::nullopt;
}

bool Buttons::WasTappedIn(const std::string& path) const {
    for (auto each = known_.lower_bound(path); each != known_.end() && each->first.starts_with(path);
         ++each) {
        const bool isBelow = each->first == path || each->first[path.size()] == '/';
        if (isBelow && each->second.taps > 0) return true;
    }
    return false;
}
