#include "shell/popups/PF_Long_Text_PopupCtr.h"

#include "core/state/Message.h"
#include "engine/Fields.h"
#include "engine/ui/TouchArea.h"
#include "shell/SceneManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(PF_Long_Text_PopupCtr);

void PF_Long_Text_PopupCtr::Fields(FieldList& field) {
    field("titleTxt", titleTxt);
    field("labelTxt_Term", labelTxt_Term);
    field("labelTxt_Privacy", labelTxt_Privacy);
    field("scrollView", scrollView);
}

void PF_Long_Text_PopupCtr::Init() {
    initUI = true;
    BindClick(this, "BG/CloseBtn", &PF_Long_Text_PopupCtr::Close);
}

void PF_Long_Text_PopupCtr::OpenPopup(State::TERM_STATE state) {
    if (!initUI) Init();
    const bool terms = state == State::TERM_STATE::TERM;
    titleTxt->SetText(Message::GetMessage(terms ? "SUPPORT_TERMS" : "SUPPORT_PRIVACY"));
    labelTxt_Term->object().SetActive(terms);
    labelTxt_Privacy->object().SetActive(!terms);
    scrollView->Reset();
    SceneManager::Ins().BackButtonList.Add({this, &PF_Long_Text_PopupCtr::Close});
    object().SetActive(true);
}

void PF_Long_Text_PopupCtr::SetDepth(int depth, std::optional<int> order) {
    const auto panel = object().Get<Panel>();
    panel->SetDepth(depth);
    panel->SetSortingOrder(order);
    scrollView->SetDepth(depth + 1);
    scrollView->SetSortingOrder(order ? std::optional(*order + 1) : std::nullopt);
}

void PF_Long_Text_PopupCtr::Close(Object* button) {
    if (button) SoundManager::Click();
    SceneManager::Ins().BackButtonList.Remove({this, &PF_Long_Text_PopupCtr::Close});
    object().SetActive(false);
}
