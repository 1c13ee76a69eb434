#pragma once

#include "core/state/Parameter.h"
#include "engine/Object.h"

class Widget;

/// A screen of the main scene. It lives as long as the scene, and is only shown and hidden. UIManager uses
/// all screens by these operations, also those of folders that are built on top of this one.
class ScreenCtr : public Component {
public:
    /// Called once, whether the screen shows or not: the place to register for events. The caller is the tab
    /// that holds the screen, or `UIManager::OnStart` for the screens named there.
    virtual void Init() {}
    virtual void Open() { object().SetActive(true); }
    /// Opens the screen at one of its pages. Screens without pages just open.
    virtual void OpenAt(int /*page*/) { Open(); }
    /// Closes the screen. Harmless when it isn't open.
    virtual void Close() { object().SetActive(false); }
    /// Shows what has changed since the screen opened.
    virtual void Refresh() {}

    /// Whether the screen has something new to look at or to collect.
    virtual bool NewMarkCheck() { return false; }

    /// For tabs that can be pulled up over the battle. Without an icon, the bar stands above the tab and goes
    /// up with it. With one, the bar stays at the tab's foot, and the tab's handle stands at the icon.
    virtual void SetChatBtnAnchorTarget(Widget& /*bar*/, WeakRef<Object> /*icon*/ = {}) {}
};
