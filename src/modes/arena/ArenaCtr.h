#pragma once

#include "modes/shared/ModeWindow.h"
#include "shell/widgets/TabRow.h"

/// The arena's window with its three tabs. The window and each tab open only when their data has arrived:
/// when the request is lost, a message shows and everything else stays as it was. The window hides during a
/// duel and shows again after it.
class ArenaCtr : public ModeWindow {
public:
    void OnCreate() override;
    void Open() override { Load(shown); }

private:
    enum Tab { Opponents, Records, Ranking };
    void TabClick(int tab);
    void Load(Tab tab);
    void OnLoaded(Tab tab);
    void HideForMode();
    void ShowAfterMode();

    TabRow tabs;
    std::array<WeakRef<ScreenCtr>, 3> panels;
    Tab shown = Opponents;
};
