#include "guild/manage/WriteNoticePopupCtr.h"

#include "core/state/Message.h"
#include "engine/Utf8.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/manage/GuildManagementPopupCtr.h"
#include "net/DataUpdateManager.h"

COMPONENT(WriteNoticePopupCtr);
COMPONENT(WirteCommentPopupCtr);

void WirteCommentPopupCtr::Open() { Edit(COMMENT, Data().Guild->guild_comment); }

void WriteNoticePopupCtr::OnCreate() {
    GuildConfirmPopup::OnCreate();
    Bind(input, "Panel/Main/InputText");
    Bind(confirmButton, "Panel/Main/ConfirmButton");
    input->OnSubmit({this, &WriteNoticePopupCtr::CheckText});
}

void WriteNoticePopupCtr::Edit(TEXT_TYPE edited, const std::string& text) {
    type = edited;
    defaultString = text;
    Guilds::ClearToHint(
        *input, Message::GetMessage(type == NOTICE ? "GUILD_NOTICE_WRITE_INFO_TEXT2" : "GUILD_COMMENT_HINT"));
    input->SetValue(text);
    CheckText();
    GuildPopup::Open();
}

void WriteNoticePopupCtr::CheckText() {
    constexpr int longest = 50;
    const std::string& text = input->Value();
    confirmButton->SetEnabled(!text.empty() && text != defaultString && Utf16Length(text) <= longest);
}

void WriteNoticePopupCtr::OnConfirm() {
    const std::string text = input->Value();
    DataUpdateManager::Ins().GuildTextUpload(Data().Guild->guild_uid, text, type,
                                             request.Until(this, [this, text] { OnAnswered(text); }));
}

/// Compares the sent text with the guild's record, since the reply has no code that would show a failure.
void WriteNoticePopupCtr::OnAnswered(const std::string& sent) {
    CloseAnswered();
    if (GuildScreen().CloseIfExpelled()) return;
    GuildUi().guildManagementPopupCtr->Refresh();
    const Model::p_guild& guild = *Data().Guild;
    if (sent != (type == NOTICE ? guild.guild_notice : guild.guild_comment)) Guilds::ShowRequestLost();
}
