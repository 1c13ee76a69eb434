#include "guild/chat/ChatPopupSimpleCtr.h"

#include "engine/ui/TouchArea.h"

COMPONENT(ChatPopupSimpleCtr);

void ChatPopupSimpleCtr::OnCreate() {
    Bind(txtLabel, "Label");
    Bind(btn, "BtnOK");
    BindClick(this, "BtnClose", &PopupCtr::ClickClose);
}

void ChatPopupSimpleCtr::OpenPopup(const std::string& txt, Callback<Object*> btnFunc) {
    txtLabel->SetText(txt);
    SetClick(*btn, std::move(btnFunc));
    Open();
}
