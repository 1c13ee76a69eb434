#include "shell/popups/PopupCtr.h"

#include "shell/SceneManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(PopupCtr);
COMPONENT(Overlay);

void PopupCtr::Open() {
    opening = std::make_unique<Opening>();
    ScreenCtr::Open();
}

void PopupCtr::ClickClose(Object*) {
    SoundManager::Click();
    Close();
}

bool PopupCtr::IsInFront() {
    return SceneManager::Ins().BackButtonList.Newest() == BackStack::Action(this, &PopupCtr::ClickClose);
}

void QuietPopupCtr::ClickClose(Object* button) {
    if (button) SoundManager::Click();
    Close();
}

void PopupCtr::OnShow() {
    scene = &SceneManager::Ins();
    scene->BackButtonList.Add({this, &PopupCtr::ClickClose}, BackLayer());
    OnOpened();
}

void PopupCtr::OnHide() {
    if (!object().Active()) opening.reset(); // else it comes back with its parent, as it was
    if (scene) scene->BackButtonList.Remove({this, &PopupCtr::ClickClose});
    OnClosed();
}
