#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The looks of the style <LargeUnitCard>. One that has a label "Grade/LabelGrade" counts its stars in it
/// instead of lining them up.
class LargeUnitCard : public Component {
public:
    /// With the player's level, look and copies; dark when it isn't owned. So many copies fill the gauge.
    void Show(const Model::r_unit& unit, const Model::p_unit* owned, int fullGauge);
    /// In place of the look that it has.
    void ShowArt(const Model::r_unit& unit, bool isLinked);

private:
    void ShowGrade(int grade);
    void ShowCopies(int copies, int fullGauge);
};
