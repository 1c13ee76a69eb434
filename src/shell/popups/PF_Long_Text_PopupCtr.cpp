#include "shell/popups/PF_Long_Text_PopupCtr.h"

#include "core/state/Message.h"
#include "engine/Fields.h"
#include "engine/ui/TouchArea.h"

COMPONENT(PF_Long_Text_PopupCtr);

void PF_Long_Text_PopupCtr::Fields(FieldList& field) {
    field("titleTxt", titleTxt);
    field("labelTxt_Term", labelTxt_Term);
    field("labelTxt_Privacy", labelTxt_Privacy);
    field("scrollView", scrollView);
}

void PF_Long_Text_PopupCtr::OnCreate() { BindClick(this, "BG/CloseBtn", &PF_Long_Text_PopupCtr::ClickClose); }

void PF_Long_Text_PopupCtr::OpenPopup(State::TERM_STATE state) {
    const bool terms = state == State::TERM_STATE::TERM;
    titleTxt->SetText(Message::GetMessage(terms ? "SUPPORT_TERMS" : "SUPPORT_PRIVACY"));
    labelTxt_Term->object().SetActive(terms);
    labelTxt_Privacy->object().SetActive(!terms);
    scrollView->Reset();
    Open();
}

void PF_Long_Text_PopupCtr::SetDepth(int depth, std::optional<int> order) {
    const auto panel = object().Get<Panel>();
    panel->SetDepth(depth);
    panel->SetSortingOrder(order);
    scrollView->SetDepth(depth + 1);
    scrollView->SetSortingOrder(order ? std::optional(*order + 1) : std::nullopt);
}
