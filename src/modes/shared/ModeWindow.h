#pragma once

#include "core/state/EventManager.h"
#include "shell/popups/PopupCtr.h"

class ResourceInfoCtr;

/// The screen from which a mode is entered. It covers the main scene, and shows the mode's own items in place
/// of the resource bar.
class ModeWindow : public PopupCtr {
public:
    void OnCreate() override;

protected:
    void OnOpened() override;
    void OnClosed() override;

private:
    void Update();

    WeakRef<ResourceInfoCtr> resInfo;
};
