#pragma once

#include "growth/TabScreen.h"

/// The tab of what the hero bears: equipment and costumes.
class OrvanEquipCtr : public TabScreen {
public:
    void Init() override;
    void Open() override;
    /// After a change of the character.
    void Refresh() override;
};
