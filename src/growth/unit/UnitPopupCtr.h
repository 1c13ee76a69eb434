#pragma once

#include "growth/unit/UnitChangeCtr.h"
#include "growth/unit/UnitEnhanceCtr.h"
#include "growth/unit/UnitGoodbyeCtr.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

#include <array>

/// The popup of one unit, with three tabs. The events UNIT_POPUP_OPEN and UNIT_POPUP_CLOSE open and close it.
class UnitPopupCtr : public PopupCtr {
public:
    void Init() override;
    void ClickClose(Object* button) override;

    bool Shows(int unit_id) const { return Showing() && r_unit->unit_id == unit_id; }

private:
    void OnOpen(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnChange();
    void TabClick(int tab);
    std::array<ScreenCtr*, 3> Screens() const;

    std::shared_ptr<Model::r_unit> r_unit;
    WeakRef<Label> labelName;
    TabRow tabs;
    WeakRef<UnitEnhanceCtr> unitEnhanceCtr;
    WeakRef<UnitChangeCtr> unitChangeCtr;
    WeakRef<UnitGoodbyeCtr> unitGoodbyeCtr;
};
