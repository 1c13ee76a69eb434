#pragma once

#include "shell/popups/PopupCtr.h"

/// A page that shows in place of another one of its screen: class="PageCtr" replaces="../List". The back key
/// leads back to the other one.
class PageCtr : public PopupCtr {
public:
    void Fields(FieldList& field) override;

private:
    void OnOpened() override;
    void OnClosed() override;

    WeakRef<Object> replaces;
};
