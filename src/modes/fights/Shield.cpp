#include "modes/fights/Shield.h"

#include "shell/SceneManager.h"
#include "shell/UIManager.h"

std::shared_ptr<void> RaiseShield() {
    const auto raise = [scene = Ref<SceneManager>(&SceneManager::Ins()),
                        shield = Ui().Find("ModeShield")](bool isUp) {
        if (!scene || !shield) return; // the scene has ended before the request
        shield->SetActive(isUp);
        scene->BackKeyStateChange(!isUp);
    };
    raise(true);
    return {new char, [raise](char* held) {
                delete held;
                raise(false);
            }};
}
