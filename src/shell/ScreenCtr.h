#pragma once

#include "core/state/Parameter.h"
#include "engine/Object.h"

class Widget;

/// A screen of the main scene: it stands there as long as the scene lives, and is only shown and hidden.
/// UIManager knows all of them by these operations, also those of folders that are built on top of this one.
class ScreenCtr : public Component {
public:
    /// Once, shown or not: the place to register for events. Whoever holds the screen calls it: its tab, or
    /// `UIManager::OnStart`, which names those that need it.
    virtual void Init() {}
    virtual void Open() { object().SetActive(true); }
    /// For a tab that has several pages.
    virtual void OpenAt(int /*page*/) { Open(); }
    /// Harmless when it isn't open.
    virtual void Close() { object().SetActive(false); }
    /// Shows what has changed while it's open.
    virtual void Refresh() {}

    /// Whether there is something new in it to look at or to take.
    virtual bool NewMarkCheck() { return false; }

    /// For tabs that can be drawn up over the battle: this bar stands at the handle from now on. The handle
    /// itself goes beside `icon`, if there is one.
    virtual void SetChatBtnAnchorTarget(Widget& /*bar*/, Ref<Object> /*icon*/ = {}) {}
};
