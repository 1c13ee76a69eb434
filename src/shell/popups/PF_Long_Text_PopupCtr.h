#pragma once

#include "core/state/State.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "shell/popups/PopupCtr.h"

/// Shows the terms of use or the privacy policy. Every screen that offers them has a copy of it.
class PF_Long_Text_PopupCtr : public QuietPopupCtr {
public:
    void OpenPopup(State::TERM_STATE state);

    /// Puts the popup above the screen that it belongs to. `order` is for a screen with a sorting order.
    void SetDepth(int depth, std::optional<int> order = {});

    void OnCreate() override;
    void Fields(FieldList& field) override;

private:
    WeakRef<Label> titleTxt;
    WeakRef<Label> labelTxt_Term;
    WeakRef<Label> labelTxt_Privacy;
    WeakRef<ScrollView> scrollView;
};
