#pragma once

#include "shell/popups/PopupCtr.h"

/// A page of a screen that takes the place of another one while it shows: class="PageCtr" replaces="../List".
/// The back key leads back to that.
class PageCtr : public PopupCtr {
public:
    void Fields(FieldList& field) override;

private:
    void Shown() override;
    void Hidden() override;

    Ref<Object> replaces;
};
