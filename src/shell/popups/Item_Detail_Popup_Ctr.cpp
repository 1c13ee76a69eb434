#include "shell/popups/Item_Detail_Popup_Ctr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"

COMPONENT(Item_Detail_Popup_Ctr);

/// The item whose texts describe `id`: equipment and two costumes have those of the goods that bring them.
static int DescribedBy(int id) {
    constexpr std::pair<int, int> goods[] = {{751101, 710304}, {752101, 710305},  {754101, 710307},
                                             {755101, 710321}, {1000029, 710319}, {1000030, 710320}};
    for (const auto& [shown, item] : goods)
        if (shown == id) return item;
    return id;
}

void Item_Detail_Popup_Ctr::OnCreate() {
    Bind(itemSprite, "Info/ItemBG/Icon");
    Bind(itemNameTxt, "Info/LabelName");
    Bind(popupTxt, "Info/LabelText");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    BindClick(this, "BG", &PopupCtr::ClickClose);
}

void Item_Detail_Popup_Ctr::OpenItemPopup(int id) {
    const int described = DescribedBy(id);
    if (const auto costume = FindFirst(Data().r_costume_list, &Model::r_costume::origin_id, described))
        Show(id, costume->costume_name_tk, "r_item_explaination_710314");
    else if (const auto item = FindItem(described))
        Show(id, item->item_name_tk, item->item_explaination_tk);
}

void Item_Detail_Popup_Ctr::Show(int id, const std::string& nameKey, const std::string& explanationKey) {
    itemSprite->SetSprite(std::to_string(id));
    itemNameTxt->SetText(Message::GetMessage(nameKey));
    popupTxt->SetText(Message::GetMessage(explanationKey));
    Open();
}
