#include "guild/GuildPopup.h"

#include "shell/services/SoundManager.h"

void GuildPopup::OnCreate() { BindClick(this, "Panel/CloseButton", &GuildPopup::ClickClose); }

void GuildPopup::ClickClose(Object* button) {
    if (button && request) return;
    PopupCtr::ClickClose(button);
}

void GuildQuestion::OnCreate() {
    GuildPopup::OnCreate();
    Bind(infoText, "Panel/Main/InfoText");
    BindClick(this, "Panel/Main/ConfirmButton", &GuildQuestion::ClickConfirmButton);
}

void GuildQuestion::Ask(const std::string& question) {
    infoText->SetText(question);
    GuildPopup::Open();
}

void GuildQuestion::ClickConfirmButton() {
    if (request) return;
    SoundManager::Click();
    isSent = true;
    Confirmed();
}
