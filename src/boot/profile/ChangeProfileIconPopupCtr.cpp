/*
 * Lists the costumes of the player's gender and lets one that the player owns become the profile's
 * icon. OpenPopup fills the rows from the shared game data at every opening. A row's button sends
 * its choice to the server, and an answer of 1 posts EQUIP_CHAR_ICON. The popup listens for that
 * event and closes itself, so a row needs no link to the popup.
 */
#include "boot/profile/ChangeProfileIconPopupCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Portrait.h"
#include "shell/widgets/TableRows.h"

COMPONENT(ProfileIconListCtr);
COMPONENT(ChangeProfileIconPopupCtr);

/// Shows a costume with its name and text: in a row of the list, or above the list.
static void DescribeIcon(const Object& parent, const Model::r_costume& costume,
                         const std::string& more = {}) {
    parent.Find("Icon")->Get<Portrait>()->ShowCostume(costume.costume_id);
    parent.Find("Name")->Get<Label>()->SetText(Message::GetMessage(costume.costume_name_tk));
    parent.Find("Text")->Get<Label>()->SetText(Message::GetMessage(costume.frame_text_tk) + more);
}

// ---- a row

void ProfileIconListCtr::OnCreate() {
    Bind(button, "Button");
    Bind(btnTxt, "ButtonText");
    BindClick(this, "Button", &ProfileIconListCtr::ClickEquipBtn);
}

void ProfileIconListCtr::SetData(const Model::r_costume& costume) {
    origin_id = costume.origin_id;
    // An effect that isn't in the option list adds no second line to the text.
    const auto effect = FindFirst(Data().r_option_list, &Model::r_option::option_id, costume.frame_effect);
    DescribeIcon(object(), costume,
                 effect ? "\n" + Message::GetOptionMsg(*effect, costume.frame_effect_value) : "");

    const auto showState = [this](const char* key, uint32_t color, bool canBeChosen) {
        btnTxt->SetText(Message::GetMessage(key));
        btnTxt->SetColor(Color::Hex(color));
        button->SetActive(canBeChosen);
    };
    // Ownership goes by `costume_id`, while the icon in use is matched by `origin_id`. As
    // ownership is tested first, a costume that the player lacks is never shown as worn.
    if (!Data().p_costume_list.Has(costume.costume_id))
        return showState("COMMON_COSTUME_WEAR_NONE", 0x5b6dc6, false);
    if (origin_id == Data().p_account->char_icon) return showState("COMMON_COSTUME_WEARING", 0xff7200, false);
    showState("COMMON_COSTUME_WEAR", 0x5d2b01, true);
}

void ProfileIconListCtr::ClickEquipBtn() {
    const auto answered = [this](int result) {
        if (result == 1) Post(EQUIP_CHAR_ICON, this);
    };
    DataUpdateManager::Ins().EquipCharIcon(origin_id, {this, answered});
}

// ---- the popup

void ChangeProfileIconPopupCtr::OnCreate() {
    Bind(scrollView, "Popup/ScrollView");
    Bind(grid, "Popup/ScrollView/Grid");
    BindClick(this, "Popup/CloseBtn", &ChangeProfileIconPopupCtr::ClickClose);
    EventManager::Ins().AddListener(EQUIP_CHAR_ICON, {this, &ChangeProfileIconPopupCtr::OnIconChanged});
}

void ChangeProfileIconPopupCtr::OpenPopup() {
    const Model::p_account& account = *Data().p_account;
    auto costumes = Data().r_costume_list;
    // Erases from a local copy, so the shared list keeps the costumes of both genders.
    std::erase_if(costumes, [&](const auto& each) { return each->gender != account.gender; });
    // `front` below needs at least one costume. With none, the popup stays shut and no click
    // sounds.
    if (costumes.empty()) return;

    // If the current icon belongs to no costume of this gender, the first one is shown above the
    // list instead.
    const auto current = FindFirst(costumes, &Model::r_costume::origin_id, account.char_icon);
    DescribeIcon(*Find("Popup/Current"), current ? *current : *costumes.front());
    const auto rows = ShowRows<ProfileIconListCtr>(*grid, costumes.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetData(*costumes[i]);
    scrollView->Reset();
    Open();
    SoundManager::Click();
}

void ChangeProfileIconPopupCtr::ClickClose(Object* button) {
    if (!DataUpdateManager::Ins().is_commu) PopupCtr::ClickClose(button);
}

void ChangeProfileIconPopupCtr::OnIconChanged() {
    // The listener is added once, in OnCreate, so the event can also arrive while the popup is
    // hidden.
    if (Showing()) ClickClose(nullptr);
}
