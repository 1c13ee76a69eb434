#pragma once

#include "engine/ui/Label.h"
#include "shell/popups/PopupCtr.h"

/// Tells how much more gold and elixir everybody gets in the current bonus hours, and when these end.
class BuffInfoPopup : public PopupCtr {
public:
    void OnCreate() override;
    void Open() override;

private:
    WeakRef<Label> buffEndTime;
    WeakRef<Label> buffEffect;
};
