/*
 * Shows the join requests that are still open and lets the player withdraw them. Replies to both
 * opening and cancelling go through UpdateWaitToJoinGuildList, which matches the requests in Data
 * with the guilds in the reply. A row's cancel button opens the dialog, whose confirmation hands
 * the request's id to Withdraw, and the reply to that redraws the list.
 */
#include "guild/join/WaitToJoinGuildListPanelCtr.h"

#include "core/Lookup.h"
#include "core/state/Message.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/join/GuildInfoPopupCtr.h"
#include "guild/join/GuildListPanelCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(WaitToJoinGuildListPanelCtr);
COMPONENT(WaitToJoinItemCtr);
COMPONENT(GuildJoinCancelPopupCtr);

// ---- the list

void WaitToJoinGuildListPanelCtr::OnCreate() {
    Bind(rows, "Scrollview");
    Bind(goEmpty, "Empty");
    BindClick(this, "Title/CloseButton", &WaitToJoinGuildListPanelCtr::ClickClose);
}

void WaitToJoinGuildListPanelCtr::Open() {
    PopupCtr::Open();
    DataUpdateManager::Ins().GuildRequestList(
        {this, &WaitToJoinGuildListPanelCtr::UpdateWaitToJoinGuildList});
}

void WaitToJoinGuildListPanelCtr::Open(const GuildList& asked) {
    PopupCtr::Open();
    UpdateWaitToJoinGuildList(asked);
}

// Closing leads back to the guild list, which is opened anew.
void WaitToJoinGuildListPanelCtr::ClickClose(Object* button) {
    PopupCtr::ClickClose(button);
    GuildUi().guildListPanelCtr->Open();
}

void WaitToJoinGuildListPanelCtr::Withdraw(int request_id) {
    DataUpdateManager::Ins().GuildRequestCancel(
        request_id, {this, &WaitToJoinGuildListPanelCtr::UpdateWaitToJoinGuildList});
}

void WaitToJoinGuildListPanelCtr::UpdateWaitToJoinGuildList(std::optional<GuildList> asked) {
    if (!asked) return Guilds::ShowRequestLost();
    // The requests come from Data and the reply adds only guilds and masters, so the empty note
    // depends on Data alone.
    const bool isEmpty = Data().p_guild_request_list.empty();
    goEmpty->SetActive(isEmpty);
    const auto loaded = [this] {
        // The panel may have been closed before the guild data arrives; the screen must not change
        // then.
        if (Showing()) GuildScreen().OpenIfJoined();
    };
    // If no request is left, a guild may have accepted the player.
    if (isEmpty) DataUpdateManager::Ins().GuildDataGet({this, loaded});
    std::vector<std::pair<ListedGuild, int>> requests;
    for (const auto& request : Data().p_guild_request_list) {
        // A request whose guild is not in the reply gets no row: three requests with two known
        // guilds give two rows. Indexes can therefore differ from those in Data, which is why each
        // id is stored with its guild.
        if (const auto guild = FindFirst(asked->guilds, &Model::p_guild::guild_uid, request->guild_uid))
            requests.emplace_back(ListedGuild(guild, *asked), request->request_id);
    }
    const auto shown = rows->Show<WaitToJoinItemCtr>(requests.size());
    for (size_t i = 0; i < shown.size(); ++i) shown[i]->Init(requests[i].first, requests[i].second);
}

// ---- a row

void WaitToJoinItemCtr::OnCreate() {
    ListedGuildRow::OnCreate();
    BindClickWithSound(this, "Buttons/InfoButton", &WaitToJoinItemCtr::ClickGuildInfoButton);
    BindClick(this, "Buttons/CancelButton", &WaitToJoinItemCtr::ClickCancelButton);
}

void WaitToJoinItemCtr::Init(const ListedGuild& shown, int request_id) {
    UpdateGuildData(shown);
    requestId = request_id;
}

void WaitToJoinItemCtr::ClickGuildInfoButton() {
    GuildUi().guildInfoPopupCtr->OpenFromWaitToJoinGuildListPanel(listed);
}

void WaitToJoinItemCtr::ClickCancelButton() {
    SoundManager::Click();
    GuildUi().guildJoinCancelPopupCtr->Open(*listed.guild, requestId);
}

// ---- the question

void GuildJoinCancelPopupCtr::Open(const Model::p_guild& guild, int request_id) {
    // Remembered until OnConfirm, which is given no arguments.
    requestId = request_id;
    Ask(Message::GetMessage("GUILD_JOIN_REQUEST_CANCEL_PANEL_TEXT", {guild.guild_name}));
}

void GuildJoinCancelPopupCtr::OnConfirm() {
    GuildUi().waitToJoinGuildListPanel->Withdraw(requestId);
    Close();
}
