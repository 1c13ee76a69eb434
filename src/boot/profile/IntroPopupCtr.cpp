/*
 * Lets the player edit the intro text and sends it to the server. A change of the text is checked
 * at once, and `isOk` then decides between the warning and the confirm button. While `commu` is
 * pending, neither a second send nor a click on the close button gets through.
 */
#include "boot/profile/IntroPopupCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/TextRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(IntroPopupCtr);

void IntroPopupCtr::OnCreate() {
    Bind(input, "NickBG/Input");
    Bind(badTxt, "NickBG/BadTxt");
    Bind(confirmButton, "NickBG/ConfirmButton");
    BindClick(this, "NickBG/ConfirmButton", &IntroPopupCtr::ClickIntroBtn);
    BindClick(this, "NickBG/CloseButton", &IntroPopupCtr::ClickClose);
    input->OnChange({this, &IntroPopupCtr::introOnChange});
}

void IntroPopupCtr::OpenPopup(Callback<> saved) {
    endAction = std::move(saved);
    input->SetValue(Data().p_account->intro);
    if (input->Value().empty()) isOk = false; // `isOk` may be that of an earlier text, which wasn't saved
    // Opens without a warning even if the text is empty. ClickIntroBtn still refuses to send it,
    // because `isOk` is false then.
    SwitchButton(true);
    Open();
}

void IntroPopupCtr::ClickClose(Object* button) {
    if (!commu) PopupCtr::ClickClose(button);
}

void IntroPopupCtr::introOnChange() {
    isOk = CheckNGWord(input->Value());
    badTxt->SetText(Message::GetMessage(input->Value().empty() ? "CHECK_WORD_BLANK" : "CHECK_WORD_BAN"));
    SwitchButton(isOk);
}

void IntroPopupCtr::SwitchButton(bool on) {
    badTxt->object().SetActive(!on);
    confirmButton->SetEnabled(on);
}

void IntroPopupCtr::ClickIntroBtn() {
    if (!isOk || commu) return;
    SoundManager::Click();
    DataUpdateManager::Ins().SetIntro(input->Value(), commu.Until(this, &IntroPopupCtr::OnSaved));
}

void IntroPopupCtr::OnSaved(int result) {
    if (result == 1) endAction();
    // A failed save closes the popup too, but without running `endAction`.
    Close();
}
