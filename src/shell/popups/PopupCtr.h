#pragma once

#include "shell/BackButtons.h"
#include "shell/ScreenCtr.h"

class SceneManager;

/// A screen that the back key closes. Its entry is there exactly while it shows, so no way out can leave one
/// behind.
class PopupCtr : public ScreenCtr {
public:
    /// What the back key does. Bind the close button and the backdrop to it.
    virtual void ClickClose(Object* button);
    /// Whether the back key would close this one: nothing has been opened over it.
    bool IsInFront();

    void OnShow() final;
    void OnHide() final;

protected:
    /// In place of OnShow and OnHide.
    virtual void Shown() {}
    virtual void Hidden() {}
    /// For one that lies over the screens or under them.
    virtual BackButtons::Place Place() const { return BackButtons::AmongScreens; }

private:
    Ref<SceneManager> scene; // which may be gone already when the scene ends
};

/// One that the back key closes without a sound.
class QuietPopupCtr : public PopupCtr {
public:
    void ClickClose(Object* button) override;
};

/// Of the style <Overlay>: a popup that hangs below a tab. It stands in the middle of the screen, wherever
/// its tab has been drawn to, and stays closed when it has gone with the tab.
class Overlay : public Component {
public:
    void OnShow() override { object().SetWorldPosition({}); }
    void OnHide() override { object().SetActive(false); }
};
