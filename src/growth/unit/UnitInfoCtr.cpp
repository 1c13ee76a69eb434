#include "growth/unit/UnitInfoCtr.h"

#include "core/state/DataManager.h"
#include "engine/ui/TouchArea.h"
#include "growth/Prices.h"
#include "growth/unit/UnitOptions.h"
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
    gradeAble->SetActive(p_unit && CanPayEnhancement());
}

bool UnitInfoCtr::CanPayEnhancement() const {
    const auto canPay = [](int item, int cost, float factor, int levels) {
        return Data().GetMarkItemAmount(item) >= Grown(cost, factor, levels);
    };
    return canPay(r_unit->cost_num, r_unit->cost, r_unit->cost_glowth, p_unit->enhance_lv - 1) &&
           (p_unit->link == 0 || canPay(r_unit->exceed_num, r_unit->exceed_cost, r_unit->exceed_cost_glowth,
                                        p_unit->enhance_lv - 100));
}

void UnitInfoCtr::PopupOpen(Object*) {
    SoundManager::Click();
    ShowPopup();
}

void UnitInfoCtr::ShowPopup() {
    EventManager::Ins().PostNotification(
        UNIT_POPUP_OPEN, this,
        {r_unit, p_unit, p_unit ? GetOption(*r_unit, *p_unit) : Model::List<Model::p_option>(),
         p_unit ? JoinOption(*r_unit, *p_unit) : Model::List<Model::p_option>()});
}
