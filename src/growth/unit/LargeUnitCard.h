#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The class of the style <LargeUnitCard>. A card with a label "Grade/LabelGrade" writes the number of stars
/// there instead of lining them up.
class LargeUnitCard : public Component {
public:
    /// Shows a unit with the player's level, look and copies; dark when it isn't owned. `fullGauge`: how many
    /// copies fill the gauge.
    void Show(const Model::r_unit& unit, const Model::p_unit* owned, int fullGauge);
    /// Shows the unit's plain or linked look, whether or not the player's unit is linked.
    void ShowArt(const Model::r_unit& unit, bool isLinked);

private:
    void ShowGrade(int grade);
    void ShowCopies(int copies, int fullGauge);
};
