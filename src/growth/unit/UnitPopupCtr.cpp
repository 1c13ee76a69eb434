#include "growth/unit/UnitPopupCtr.h"

#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

COMPONENT(UnitPopupCtr);

void UnitPopupCtr::Init() {
    Bind(labelName, "LabelName");
    BindClick(this, "ButtonClose", &UnitPopupCtr::ClickClose);
    tabs.Bind(*this, {"Button/ButtonEnhance", "Button/ButtonChange", "Button/ButtonGoodBye"},
              {0xffffff, 0xe1e0e5, 0xdb3800, 0x222836}, {this, &UnitPopupCtr::TabClick});
    Bind(unitEnhanceCtr, "Enhance");
    Bind(unitChangeCtr, "Change");
    Bind(unitGoodbyeCtr, "GoodBye");
    for (ScreenCtr* screen : Screens()) screen->Init();

    EventManager& events = EventManager::Ins();
    events.AddListener(UNIT_POPUP_OPEN, {this, &UnitPopupCtr::OnOpen});
    events.AddListener(UNIT_POPUP_CLOSE, {this, &UnitPopupCtr::Close});
    events.AddListener({UNIT_ENHANCE, UNIT_JOIN, UNIT_LINK, UNIT_CHANGE, UNIT_GOODBYE, GET_ITEM,
                        EXPLORE_START, EXPLORE_CANCEL, EXPLORE_END},
                       {this, &UnitPopupCtr::OnChange});
}

std::array<ScreenCtr*, 3> UnitPopupCtr::Screens() const {
    return {unitEnhanceCtr.Get(), unitChangeCtr.Get(), unitGoodbyeCtr.Get()};
}

void UnitPopupCtr::OnOpen(EVENT_TYPE, Component*, const Parameters& parameters) {
    using Option = std::shared_ptr<Model::p_option>;
    r_unit = parameters[0].Record<Model::r_unit>();
    unitEnhanceCtr->init(r_unit, parameters[2].List<Option>(), parameters[3].List<Option>());
    if (Showing()) return; // it shows this unit already: the tab and the chosen counts stay
    labelName->SetText(Message::GetMessage(r_unit->unit_name_tk));
    unitChangeCtr->init(r_unit);
    unitGoodbyeCtr->init(r_unit);
    tabs.Select(0);
    TabClick(0);
    Open();
}

/// Redraws all tabs, also when another unit has changed: all units are paid for from the same balances.
void UnitPopupCtr::OnChange() {
    if (!Showing()) return;
    for (ScreenCtr* screen : Screens()) screen->Refresh();
}

void UnitPopupCtr::TabClick(int tab) {
    for (ScreenCtr* screen : Screens()) screen->Close();
    Screens()[tab]->Open();
}

void UnitPopupCtr::ClickClose(Object*) {
    SoundManager::Click();
    Post(UNIT_POPUP_CLOSE, this);
}
