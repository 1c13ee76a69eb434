#pragma once

#include "core/model/Model.h"
#include "engine/Object.h"

/// A stage's three bosses side by side.
class BossSlots : public Component {
public:
    void Show(const Model::r_expedition& stage);
    /// Marks who is beaten, who is being fought and who waits.
    void SetBeaten(int count);
};
