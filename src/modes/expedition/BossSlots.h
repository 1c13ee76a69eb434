#pragma once

#include "core/model/Model.h"
#include "engine/Object.h"

/// A stage's three bosses side by side.
class BossSlots : public Component {
public:
    enum Moment { InFight, Afterwards };

    void Show(const Model::r_expedition& stage);
    /// Marks the first `count` bosses as beaten, the next one as being fought, and the others as waiting.
    /// Afterwards, all that are left are marked as unbeaten.
    void SetBeaten(int count, Moment moment);
};
