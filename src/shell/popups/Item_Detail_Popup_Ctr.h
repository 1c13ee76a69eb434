#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/popups/PopupCtr.h"

/// The name of an item and what it is good for. A picture with class="PopUpItem" opens it.
class Item_Detail_Popup_Ctr : public PopupCtr {
public:
    /// Describes an item, a piece of equipment or a costume's design. For other ids the popup stays closed.
    void OpenItemPopup(int id);

    void OnCreate() override;

private:
    void Show(int id, const std::string& nameKey, const std::string& explanationKey);

    WeakRef<Sprite> itemSprite;
    WeakRef<Label> itemNameTxt;
    WeakRef<Label> popupTxt;
};
