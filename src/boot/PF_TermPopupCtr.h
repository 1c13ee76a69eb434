#pragma once

#include "engine/Object.h"
#include "shell/popups/PF_Long_Text_PopupCtr.h"

#include <array>

/// Asks for consent to the terms and the privacy policy, which the game needs, and to notices by day and by
/// night, which it doesn't.
class PF_TermPopupCtr : public Component {
public:
    /// `endAction` runs after OK, not when the popup is only closed.
    void OpenPopup(Callback<> endAction);
    void Close(Object* button);

    void SetDepth(int depth, std::optional<int> order = {});

    void Fields(FieldList& field) override;

private:
    void Init();
    void ClickOKBtn();
    void ClickCheckBox_PrivacyAndService();
    void ClickCheckBox_TermOfService();
    void ClickCheckBox_Privacy();
    void ClickCheckBox_Notification();
    void ClickCheckBox_Nighttime();
    void ClickCheckBox_All_Agree();
    void CheckPrivacyAndServiceBox();
    void CheckAllAgreeBox();
    void ShowOKBtn();
    void ClickViewTerm();
    void ClickViewPrivacy();
    std::array<WeakRef<Object>, 6> Marks() const;

    WeakRef<PF_Long_Text_PopupCtr> termPopup;
    // A box is ticked when its tick mark is shown.
    WeakRef<Object> all_AgreeCheckIconObj;
    WeakRef<Object> privacyAndServiceCheckIconObj; // both of the next two
    WeakRef<Object> termOfServiceCheckIconObj;
    WeakRef<Object> privacyCheckIconObj;
    WeakRef<Object> notificationCheckIconObj;
    WeakRef<Object> nighttimeCheckIconObj;
    Callback<> endAction_;
    bool initUI = false;
};
