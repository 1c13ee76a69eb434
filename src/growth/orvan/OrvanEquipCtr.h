#pragma once

#include "growth/TabScreen.h"

/// The tab of what the hero wears: equipment and costumes.
class OrvanEquipCtr : public TabScreen {
public:
    void Init() override;
    void Open() override;
    /// Called when the player has changed character.
    void Refresh() override;
};
