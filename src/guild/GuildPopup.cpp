#include "guild/GuildPopup.h"

#include "shell/services/SoundManager.h"

void GuildPopup::OnCreate() { BindClick(this, "Panel/CloseButton", &GuildPopup::ClickClose); }

void GuildPopup::ClickClose(Object* button) {
    if (button && request) return;
    PopupCtr::ClickClose(button);
}

void GuildConfirmPopup::OnCreate() {
    GuildPopup::OnCreate();
    BindClick(this, "Panel/Main/ConfirmButton", &GuildConfirmPopup::ClickConfirmButton);
}

void GuildConfirmPopup::ClickConfirmButton() {
    if (request) return;
    SoundManager::Click();
    requestOpening = ThisOpening();
    OnConfirm();
}

void GuildDialog::OnCreate() {
    GuildConfirmPopup::OnCreate();
    Bind(infoText, "Panel/Main/InfoText");
}

void GuildDialog::Ask(const std::string& question) {
    infoText->SetText(question);
    GuildPopup::Open();
}
