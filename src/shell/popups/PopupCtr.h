#pragma once

#include "shell/BackStack.h"
#include "shell/ScreenCtr.h"

class SceneManager;

/// One opening of a popup, from when it opens until it closes. An answer of the server may come after that,
/// when the popup already shows something else. So whoever waits for an answer keeps a WeakRef to the
/// opening, and doesn't touch the popup once that reference is empty:
///
///     const auto answered = [this, opening = ThisOpening()](int result) {
///         if (opening) Close();
///     };
///     DataUpdateManager::Ins().UseCoupon(code, {this, answered});
class Opening : public Weakable {};

/// A screen that the back key closes. While it shows, and only then, it is on the back key's list.
class PopupCtr : public ScreenCtr {
public:
    void Open() override;
    /// None while the popup is closed.
    WeakRef<Opening> ThisOpening() const { return opening.get(); }
    /// What the back key does. Bind the close button and the backdrop to it.
    virtual void ClickClose(Object* button);
    /// Whether the back key would close this one: nothing has been opened over it.
    bool IsInFront();

    void OnShow() final;
    void OnHide() final;

protected:
    /// To be overridden in place of OnShow and OnHide.
    virtual void OnOpened() {}
    virtual void OnClosed() {}
    /// Where the popup lies: among the screens, under or over them. The back key closes the foremost first.
    virtual BackStack::Layer BackLayer() const { return BackStack::AmongScreens; }

private:
    std::unique_ptr<Opening> opening;
    WeakRef<SceneManager> scene; // may be gone already when the scene ends
};

/// A popup that the back key closes without a sound.
class QuietPopupCtr : public PopupCtr {
public:
    void ClickClose(Object* button) override;
};

/// The class of the style <Overlay>: a popup that is part of a tab. It stands in the middle of the screen,
/// wherever its tab has been pulled to, and doesn't come back with a tab that was hidden.
class Overlay : public Component {
public:
    void OnShow() override { object().SetWorldPosition({}); }
    void OnHide() override { object().SetActive(false); }
};
