#pragma once

#include "core/model/Model.h"
#include "engine/Object.h"

/// A stage's three bosses side by side.
class BossSlots : public Component {
public:
    enum Moment { InFight, Afterwards };

    void Show(const Model::r_expedition& stage);
    /// Marks who is beaten, whose turn it is or was, and who waits.
    void SetBeaten(int count, Moment moment);
};
