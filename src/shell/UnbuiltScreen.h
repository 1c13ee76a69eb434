#pragma once

#include "shell/ScreenCtr.h"

#include <string>

/// Keeps the place of a screen that isn't built yet. With a `caption` it stays closed, and a passing line
/// tells the player so; without one it opens, and shows whatever its object has.
class UnbuiltScreen : public ScreenCtr {
public:
    void Open() override;
    bool IsBuilt() const override { return false; }

    void Fields(FieldList& field) override;

    std::string caption; // the key of the screen's name
};
