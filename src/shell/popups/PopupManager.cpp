#include "shell/popups/PopupManager.h"

#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/App.h"
#include "engine/World.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TouchArea.h"
#include "shell/SceneManager.h"
#include "shell/services/PrefabManager.h"
#include "shell/services/SoundManager.h"

PopupManager& PopupManager::Ins() { return Single<PopupManager>(); }

void PopupManager::OnCreate() {
    World::MakePersistent(object());
    hooks.showMessage = [](const std::string& message, Callback<> pressed) {
        return Ins().PopupCommonMsg(message, {&Ins(), [pressed](Object*) { pressed(); }});
    };
    hooks.closeMessage = [](WeakRef<Object> popup) { Ins().Close(popup); };
    hooks.askYesNo = {this, [this](std::string message, std::string title, std::string yes, Callback<> then) {
                          if (!PopupCommonYesNo(message, title, {this, [then](Object*) { then(); }})) return;
                          SetYesBtnTxt(yes);
                          Input::IgnoreTaps(1); // it comes by itself, and wants to be read first
                      }};
}

static void SetText(Object& popup, std::string_view path, const std::string& text) {
    if (const auto label = popup.Find(path)) label->Get<Label>()->SetText(text);
}

WeakRef<Object> PopupManager::Open(const Object* prefab, const std::string& message, WeakRef<Object> parent,
                                   bool backbutton) {
    if (popupObject || !prefab) return nullptr;
    SceneManager& scene = SceneManager::Ins();
    if (!backbutton) scene.BackButtonList.Add({this, &PopupManager::DestroyPopUpOneBtn}, BackStack::OverAll);
    OnClickNo = {}; // an action may be left from a popup that went with its scene

    popupObject = prefab->CopyTo(parent ? *parent : *scene.popup_top);
    const auto panel = popupObject->Get<Panel>();
    panel->SetDepth(9999); // above every screen
    panel->SetSortingOrder(9999);
    SetText(*popupObject, "Panel/Label", message);
    popupObject->SetActive(true);
    return popupObject;
}

void PopupManager::CloseOnTap(std::string_view path, const Action& action) {
    const auto button = popupObject->Find(path);
    if (!button) return;
    const auto tapped = [this, action](Object* go) {
        action(go);
        DestroyPopUpOneBtn(go);
    };
    SetClick(*button, {this, tapped});
}

void PopupManager::DestroyPopUpOneBtn(Object* go) {
    SoundManager::Click();
    std::exchange(OnClickNo, {})(go);
    RemovePopup();
}

void PopupManager::Close(WeakRef<Object> popup) {
    if (!popup || popup != popupObject) return;
    Input::IgnoreTaps(0.5);
    RemovePopup();
}

void PopupManager::RemovePopup() {
    if (!popupObject) return;
    SceneManager::Ins().BackButtonList.Remove({this, &PopupManager::DestroyPopUpOneBtn});
    popupObject->Destroy();
    popupObject = nullptr;
}

// ---- one button

WeakRef<Object> PopupManager::PopupCommonMsg(const std::string& message, Action voidDelegate,
                                             WeakRef<Object> target_parent, bool backbutton,
                                             bool closeButtonHide) {
    if (!Open(PrefabManager::Ins().PF_CommonMsg, message, target_parent, backbutton)) return nullptr;
    CloseOnTap("BG", voidDelegate);
    CloseOnTap("Panel/CloseButton", voidDelegate);
    if (closeButtonHide) popupObject->Find("Panel/CloseButton")->SetActive(false);
    return popupObject;
}

WeakRef<Object> PopupManager::PopupCommonMsg(const std::string& message, int layer, Action voidDelegate) {
    const auto popup = PopupCommonMsg(message, std::move(voidDelegate));
    if (popup) popup->SetLayer(layer);
    return popup;
}

WeakRef<Object> PopupManager::PopupCommonMsgPush(const std::string& message, WeakRef<Object> target_parent) {
    if (!Open(PrefabManager::Ins().PF_CommonMsg, message, target_parent)) return nullptr;
    CloseOnTap("Panel/CloseButton");
    return popupObject;
}

WeakRef<Object> PopupManager::PopupCommonMsgGameQuit(const std::string& message, Action voidDelegate,
                                                     WeakRef<Object> target_parent) {
    if (!Open(PrefabManager::Ins().PF_CommonMsg_GameQuit, message, target_parent)) return nullptr;
    CloseOnTap("Panel/OkButton", voidDelegate);
    CloseOnTap("Panel/CloseButton");
    return popupObject;
}

// ---- yes or no

WeakRef<Object> PopupManager::PopupCommonYesNo(const std::string& message, const std::string& title,
                                               WeakRef<Object> parents, Action onClickYes, Action onClickNo) {
    if (!Open(PrefabManager::Ins().PF_CommonYesNo, message, parents)) return nullptr;
    SetText(*popupObject, "Panel/LabelTitle", title);
    OnClickNo = std::move(onClickNo);
    const auto yes = [this, onClickYes](Object* go) {
        OnClickNo = {};
        onClickYes(go);
    };
    CloseOnTap("Panel/YesButton", {this, yes});
    CloseOnTap("Panel/NoButton");
    return popupObject;
}

WeakRef<Object> PopupManager::PopupCommonYesNo(const std::string& message, const std::string& title,
                                               Action onClickYes, Action onClickNo) {
    return PopupCommonYesNo(message, title, WeakRef<Object>(), std::move(onClickYes), std::move(onClickNo));
}

void PopupManager::SetYesBtnTxt(const std::string& str) {
    if (popupObject) SetText(*popupObject, "Panel/YesButton/Label", str);
}

WeakRef<Object> ShowMessage(std::string_view key, const std::vector<std::string>& values) {
    return PopupManager::Ins().PopupCommonMsg(Message::GetMessage(key, values));
}

void AskToQuit() {
    PopupManager& popups = PopupManager::Ins();
    popups.PopupCommonMsgGameQuit(Message::GetMessage("CONFIRM_GAMEQUIT"),
                                  {&popups, [](Object*) { App::Quit(); }});
}
