#include "boot/LocalDataManager.h"
#include "net/DataUpdateManager.h"

/// Gives a developer's scene what the start scene gives the game: the server calls, and the reference tables
/// as the last start of the game has left them on this device.
class ToolSceneManager : public Component {
public:
    void OnStart() override {
        DataUpdateManager::Ins();
        Start(LocalDataManager::Ins().LoadRefInitData({}));
    }
};

COMPONENT(ToolSceneManager);
