#include "boot/LoginDataManager.h"

#include "engine/World.h"
#include "net/Define.h"
#include "phone/CloudAuth.h"
#include "phone/ServiceSettings.h"
#include "shell/services/PushManager.h"

#include <nlohmann/json.hpp>

LoginDataManager& LoginDataManager::Ins() { return Single<LoginDataManager>(); }
void LoginDataManager::OnCreate() { World::MakePersistent(object()); }

void LoginDataManager::init() {
    if (std::exchange(configured, true)) return;
    const bool appStore = Define::Ins().store_type == State::STORE_TYPE::APPSTORE;
    CloudAuth::Ins().Configure(ServiceSettings().value(appStore ? "cloudClientAppStore" : "cloudClient", ""));
    PushManager::Ins().init();
}

void LoginDataManager::OnSignIn(Callback<> action, Callback<> endAction) {
    const auto answered = [this, action, endAction](bool signedIn) {
        if (!signedIn) return endAction();
        email = CloudAuth::Ins().CurrentUser()->email;
        action();
    };
    CloudAuth::Ins().SignIn({this, answered});
}

void LoginDataManager::SignOut() { CloudAuth::Ins().SignOut(); }
