#include "boot/PF_TermPopupCtr.h"

#include "engine/Fields.h"
#include "engine/Preferences.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TwoStateButton.h"

COMPONENT(PF_TermPopupCtr);

void PF_TermPopupCtr::Fields(FieldList& field) {
    field("termPopup", termPopup);
    field("all_AgreeCheckIconObj", all_AgreeCheckIconObj);
    field("privacyAndServiceCheckIconObj", privacyAndServiceCheckIconObj);
    field("termOfServiceCheckIconObj", termOfServiceCheckIconObj);
    field("privacyCheckIconObj", privacyCheckIconObj);
    field("notificationCheckIconObj", notificationCheckIconObj);
    field("nighttimeCheckIconObj", nighttimeCheckIconObj);
}

void PF_TermPopupCtr::Init() {
    initUI = true;
    const auto panel = object().Get<Panel>();
    SetDepth(panel->Depth(), panel->SortingOrder());
    BindClick(this, "BG/OKBtn", &PF_TermPopupCtr::ClickOKBtn);
    BindClick(this, "BG/CloseBtn", &PF_TermPopupCtr::Close);
    BindClick(this, "BG/All_Agree/Box", &PF_TermPopupCtr::ClickCheckBox_All_Agree);
    BindClick(this, "BG/Terms/PrivacyAndService/Box", &PF_TermPopupCtr::ClickCheckBox_PrivacyAndService);
    BindClick(this, "BG/Terms/PrivacyAndService/TermOfService/Box",
              &PF_TermPopupCtr::ClickCheckBox_TermOfService);
    BindClick(this, "BG/Terms/PrivacyAndService/Privacy/Box", &PF_TermPopupCtr::ClickCheckBox_Privacy);
    BindClick(this, "BG/Terms/Notification/Box", &PF_TermPopupCtr::ClickCheckBox_Notification);
    BindClick(this, "BG/Terms/Nighttime/Box", &PF_TermPopupCtr::ClickCheckBox_Nighttime);
    BindClickWithSound(this, "BG/Terms/PrivacyAndService/TermOfService/View",
                       &PF_TermPopupCtr::ClickViewTerm);
    BindClickWithSound(this, "BG/Terms/PrivacyAndService/Privacy/View", &PF_TermPopupCtr::ClickViewPrivacy);
}

void PF_TermPopupCtr::SetDepth(int depth, std::optional<int> order) {
    const auto panel = object().Get<Panel>();
    panel->SetDepth(depth);
    panel->SetSortingOrder(order);
    termPopup->SetDepth(depth + 1, order ? std::optional(*order + 1) : std::nullopt);
}

std::array<WeakRef<Object>, 6> PF_TermPopupCtr::Marks() const {
    return {all_AgreeCheckIconObj, privacyAndServiceCheckIconObj, termOfServiceCheckIconObj,
            privacyCheckIconObj,   notificationCheckIconObj,      nighttimeCheckIconObj};
}

static void Toggle(const WeakRef<Object>& mark) {
    SoundManager::Click();
    mark->SetActive(!mark->Active());
}

void PF_TermPopupCtr::OpenPopup(Callback<> endAction) {
    if (!initUI) Init();
    endAction_ = std::move(endAction);
    for (const auto& mark : Marks()) mark->SetActive(false);
    ShowOKBtn();
    object().SetActive(true);
}

void PF_TermPopupCtr::Close(Object* button) {
    if (button) SoundManager::Click();
    object().SetActive(false);
}

void PF_TermPopupCtr::ClickOKBtn() {
    if (!privacyAndServiceCheckIconObj->Active()) return;
    SoundManager::Click();
    object().SetActive(false);
    Preferences::SetInt("OptionWeeklyPush", notificationCheckIconObj->Active());
    Preferences::SetInt("OptionNightPush", nighttimeCheckIconObj->Active());
    endAction_();
}

// ---- boxes

void PF_TermPopupCtr::ClickCheckBox_TermOfService() {
    Toggle(termOfServiceCheckIconObj);
    CheckPrivacyAndServiceBox();
}

void PF_TermPopupCtr::ClickCheckBox_Privacy() {
    Toggle(privacyCheckIconObj);
    CheckPrivacyAndServiceBox();
}

void PF_TermPopupCtr::CheckPrivacyAndServiceBox() {
    privacyAndServiceCheckIconObj->SetActive(termOfServiceCheckIconObj->Active() &&
                                             privacyCheckIconObj->Active());
    CheckAllAgreeBox();
}

void PF_TermPopupCtr::ClickCheckBox_PrivacyAndService() {
    Toggle(privacyAndServiceCheckIconObj);
    termOfServiceCheckIconObj->SetActive(privacyAndServiceCheckIconObj->Active());
    privacyCheckIconObj->SetActive(privacyAndServiceCheckIconObj->Active());
    CheckAllAgreeBox();
}

void PF_TermPopupCtr::ClickCheckBox_Notification() {
    Toggle(notificationCheckIconObj);
    CheckAllAgreeBox();
}

void PF_TermPopupCtr::ClickCheckBox_Nighttime() {
    Toggle(nighttimeCheckIconObj);
    CheckAllAgreeBox();
}

void PF_TermPopupCtr::CheckAllAgreeBox() {
    all_AgreeCheckIconObj->SetActive(privacyAndServiceCheckIconObj->Active() &&
                                     notificationCheckIconObj->Active() && nighttimeCheckIconObj->Active());
    ShowOKBtn();
}

void PF_TermPopupCtr::ClickCheckBox_All_Agree() {
    Toggle(all_AgreeCheckIconObj);
    for (const auto& mark : Marks()) mark->SetActive(all_AgreeCheckIconObj->Active());
    ShowOKBtn();
}

void PF_TermPopupCtr::ShowOKBtn() {
    Find<TwoStateButton>("BG/OKBtn")->ShowEnabled(privacyAndServiceCheckIconObj->Active());
}

// ---- the texts to read

void PF_TermPopupCtr::ClickViewTerm() { termPopup->OpenPopup(State::TERM_STATE::TERM); }

void PF_TermPopupCtr::ClickViewPrivacy() { termPopup->OpenPopup(State::TERM_STATE::PRIVACY); }
