#include "guild/join/GuildCreatePopupCtr.h"

#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/TextRules.h"
#include "engine/Utf8.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/join/GuildJoinSelectCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/ChatManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildCreatePopupCtr);

/// Whether the player can pay for a guild.
static bool GuildCreateCheck() {
    const Model::b_guild_system& rules = *Data().GuildSystem;
    return CanPay(rules.guild_create_use_item_id, rules.guild_create_cost);
}

void GuildCreatePopupCtr::OnCreate() {
    GuildPopup::OnCreate();
    Bind(nameInput, "Panel/Main/GuildNameInput/NameInput");
    Bind(warningLabel, "Panel/Main/GuildNameInput/WarningLabel");
    Bind(joinCondition, "Panel/Main/JoinCondition");
    joinCondition->onLevelEntered = {this, &GuildCreatePopupCtr::CheckGuildName};
    Bind(createButton, "Panel/Main/CreateButton");
    Bind(createPriceLabel, "Panel/Main/CreateButton/Price/Label");
    BindClickWithSound(this, "Panel/Main/CreateButton", &GuildCreatePopupCtr::ClickCreateButton);
    BindClick(this, "BlackBG", &GuildCreatePopupCtr::CheckGuildName);
    nameInput->OnSubmit({this, &GuildCreatePopupCtr::CheckGuildName});
}

void GuildCreatePopupCtr::Open() {
    Guilds::ClearToHint(*nameInput, Message::GetMessage("GUILD_INPUT_GUILD_NAME_INFO_TEXT_2"));
    joinCondition->Show(0, Model::JOIN_TYPE::NEED_PERMISSION);
    createPriceLabel->SetText("x" + std::to_string(Data().GuildSystem->guild_create_cost));
    createPriceLabel->SetColor(Color::Hex(GuildCreateCheck() ? 0xffffff : 0xff8d7a));
    warningLabel->SetActive(false);
    createButton->SetEnabled(false);
    GuildPopup::Open();
}

void GuildCreatePopupCtr::ClickClose(Object* button) {
    GuildPopup::ClickClose(button);
    GuildUi().guildJoinSelectCtr->Open();
}

void GuildCreatePopupCtr::CheckGuildName() {
    constexpr int shortest = 2, longest = 10, hasBlanks = -3;
    const std::string& name = nameInput->Value();
    const int length = Utf16Length(name), verdict = NickNameClientCheck(name);
    const bool hasForm = length >= shortest && length <= longest && verdict != hasBlanks;
    warningLabel->SetActive(hasForm && verdict != 0);
    SoundManager::Click();
    createButton->SetEnabled(hasForm && verdict == 0 && GuildCreateCheck());
}

void GuildCreatePopupCtr::ClickCreateButton(Object* button) {
    const std::string title = Message::GetMessage("GUILD_CREATE");
    const std::string price = std::to_string(Data().GuildSystem->guild_create_cost);
    PopupManager::Ins().PopupCommonYesNo(Message::GetMessage("CONFIRM_USE_DIA_1", {title, price}), title,
                                         DisableButtonUntil(*button, this, &GuildCreatePopupCtr::Create));
}

void GuildCreatePopupCtr::Create() {
    Close();
    DataUpdateManager::Ins().GuildCreate(nameInput->Value(), joinCondition->levelLimit,
                                         joinCondition->joinType, {this, &GuildCreatePopupCtr::OnCreated});
}

void GuildCreatePopupCtr::OnCreated(int code) {
    GuildScreen().OpenState();
    if (code == 1 || code == 0) ChatManager::Ins().CreateChannel(ChatManager::guildChannel);
    if (code == 0) ShowMessage("GUILD_AREADY_JOINED_A_GUILD");
    if (code == -2) ShowMessage("GUILD_TEXT_CREATE_FAIL_SAME_NAME");
    if (code == -3) ShowMessage("GUILD_TEXT_JOIN_FAIL_TIME_REMAIN");
    if (code == Guilds::lostOfJoining) Guilds::ShowRequestLost();
}
