#pragma once

#include "core/state/State.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "shell/popups/PopupCtr.h"

/// Shows the terms of use or the privacy policy. It stands in every screen that offers them.
class PF_Long_Text_PopupCtr : public QuietPopupCtr {
public:
    void OpenPopup(State::TERM_STATE state);

    /// Above the screen that it belongs to; with a sorting order where that has one.
    void SetDepth(int depth, std::optional<int> order = {});

    void OnCreate() override;
    void Fields(FieldList& field) override;

private:
    Ref<Label> titleTxt;
    Ref<Label> labelTxt_Term;
    Ref<Label> labelTxt_Privacy;
    Ref<ScrollView> scrollView;
};
