#include "boot/PF_PermissionCtr.h"

#include "core/state/Message.h"
#include "engine/App.h"
#include "engine/ui/Label.h"
#include "phone/StoragePermission.h"

COMPONENT(PF_PermissionCtr);

void PF_PermissionCtr::init(Callback<> action) {
    action_ = std::move(action);
    Find<Label>("BG/Center/Txt")
        ->SetText(Message::GetMessage("PERMISSION_EXPLAIN_1") + "\n" +
                  Message::GetMessage("PERMISSION_EXPLAIN_2"));
    Find("BG/CenterTop/Icon")->SetActive(true);
    object().SetActive(true);
    Start(PermissionCheck());
}

Routine PF_PermissionCtr::PermissionCheck() {
    if (StoragePermission::Ins().Granted()) {
        Granted();
        co_return;
    }
    StoragePermission::Ins().Ask({this, &PF_PermissionCtr::OnFocus});
    co_await EndOfFrame();
    isOpen = true;
}

/// Called when the system's dialog has closed.
void PF_PermissionCtr::OnFocus() {
    if (isOpen && Showing() && !std::exchange(next_, true)) Start(CoNextStep());
}

Routine PF_PermissionCtr::CoNextStep() {
    co_await EndOfFrame();
    if (StoragePermission::Ins().Granted())
        Granted();
    else
        App::Quit();
}

void PF_PermissionCtr::Granted() {
    object().SetActive(false);
    action_();
}
