#include "Buttons.h"

#include "engine/Script.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Screen.h"

#include <cmath>

constexpr int choicesPerTarget = 30;

/// The touch areas from the top down to the first that covers the whole screen.
static std::vector<Object*> UncoveredAreas() {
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

/// Whether an object is a panel or a backdrop, which at best closes something.
static bool IsBackground(const Object& object) {
    const Rect area = object.Get<TouchArea>()->Area();
    return area.Width() > 600 && area.Height() > 400;
}

Buttons::Button& Buttons::FindOrAdd(const std::string& path) {
    return known_.try_emplace(path, Button{.opener = lastTapped_}).first->second;
}

void Buttons::UpdateTarget(Dice& dice) {
    if (lastTapped_ == target_) target_ = nullptr;
    if (--choicesLeft_ > 0) return;
    choicesLeft_ = choicesPerTarget;
    route_.clear();
    double least = INFINITY;
    for (auto& [path, button] : known_) {
        const double use = (1 + button.taps + 2 * button.timesTargeted) * dice.Between(0.3, 1);
        if (use < least) least = use, target_ = &button;
    }
    if (target_) ++target_->timesTargeted;
}

std::optional<int> Buttons::StepsToTarget(const Button* button) const {
    int steps = 0;
    for (const Button* opener = target_; opener; opener = opener->opener, ++steps)
        if (opener == button) return steps;
    return std::nullopt;
}

std::multimap<double, Object*> Buttons::Ranked(Dice& dice) {
    std::vector<std::pair<Object*, Button*>> all;
    std::map<Button*, int> rowCounts; // the rows of a list share their path
    for (Object* object : UncoveredAreas())
        ++rowCounts[all.emplace_back(object, &FindOrAdd(object->Path())).second];

    const bool prefersTarget = dice.Percent(75);
    sawOpener_ = false;
    std::multimap<double, Object*> ranked;
    for (const auto& [object, button] : all) {
        double share = std::sqrt(rowCounts[button]);
        if (IsBackground(*object)) share /= 4;
        if (std::ranges::count(recentParents_, object->Parent())) share *= 2;
        const std::optional<int> steps = StepsToTarget(button);
        sawOpener_ |= steps.has_value();
        double rank = (button->taps + 1) / share;
        if (steps && prefersTarget) rank = -1000 + *steps;
        ranked.emplace(rank > 0 ? rank * dice.Between(0.3, 1) : rank + dice.Between(0, 1), object);
    }
    return ranked;
}

void Buttons::Follow(std::deque<std::string> route) {
    route_ = std::move(route);
    choicesLeft_ = choicesPerTarget;
}

void Buttons::RecordTap(const Object& object) {
    lastTapped_ = &FindOrAdd(object.Path());
    ++lastTapped_->taps;
    recentParents_.push_back(object.Parent());
    if (recentParents_.size() > 4) recentParents_.pop_front();
    if (!route_.empty()) route_.pop_front();
}

std::optional<Buttons::Choice> Buttons::Choose(Dice& dice) {
    UpdateTarget(dice);
    for (const auto& [rank, object] : Ranked(dice)) {
        if (!route_.empty() && !object->Path().ends_with(route_.front())) continue;
        const std::optional<Vec2> point = Script::ScrollToTouchPoint(*object);
        if (!point) continue;
        RecordTap(*object);
        return Choice{object->Path(), *point};
    }
    return std::nullopt;
}

std::optional<Buttons::Choice> Buttons::ChooseAny(Dice& dice) {
    std::vector<Object*> objects = UncoveredAreas();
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
