#include "growth/unit/UnitInfoCtr.h"

#include "core/state/DataManager.h"
#include "engine/ui/TouchArea.h"
#include "growth/unit/UnitOptions.h"
#include "growth/unit/UnitRules.h"
#include "shell/services/SoundManager.h"

COMPONENT(UnitInfoCtr);

void UnitInfoCtr::init(std::shared_ptr<Model::r_unit> unit) {
    Bind(card, "");
    Bind(gradeAble, "GradeAble");
    SetClick(object(), {this, &UnitInfoCtr::PopupOpen});
    r_unit = std::move(unit);
    card->Show(*r_unit);
}

void UnitInfoCtr::Refresh() {
    p_unit = Data().p_unit_list.Find(r_unit->unit_id);
    card->Show(*r_unit, p_unit.get());
    gradeAble->SetActive(p_unit && CanPay(*r_unit, EnhancePrice(*r_unit, p_unit.get())));
}

void UnitInfoCtr::PopupOpen(Object*) {
    SoundManager::Click();
    ShowPopup();
}

void UnitInfoCtr::ShowPopup() {
    Post(UNIT_POPUP_OPEN, this,
         {r_unit, p_unit, p_unit ? GetOption(*r_unit, *p_unit) : Model::List<Model::p_option>(),
          p_unit ? JoinOption(*r_unit, *p_unit) : Model::List<Model::p_option>()});
}
