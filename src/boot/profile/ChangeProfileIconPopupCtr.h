#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"

/// A costume as an icon for the profile, with what its frame brings.
class ProfileIconListCtr : public Component {
public:
    void SetData(const Model::r_costume& costume);

    void OnCreate() override;

private:
    void ClickEquipBtn();

    WeakRef<Object> button;
    WeakRef<Label> btnTxt;
    int origin_id = 0;
};

/// All costumes of the player's character; one that the player owns can become the profile's icon.
class ChangeProfileIconPopupCtr : public PopupCtr {
public:
    void OpenPopup();
    /// Closes the popup, unless a choice is being sent.
    void ClickClose(Object* button) override;

    void OnCreate() override;

private:
    void OnIconChanged();

    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
};
