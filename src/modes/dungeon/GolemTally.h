#pragma once

#include "engine/ui/Label.h"
#include "modes/dungeon/DungeonRules.h"

/// The kills of a run: all of them, the golems and the crystal golems.
class GolemTally : public Component {
public:
    void OnCreate() override;
    void ShowNumbers(GolemKills kills);
    /// Shows each count as a phrase such as "5 defeated". One that changes is enlarged for a moment.
    void ShowKills(GolemKills kills);

private:
    std::array<WeakRef<Label>, 3> labels;
};
