#include "guild/manage/RequestJoinUserListPanelCtr.h"

#include "core/Lookup.h"
#include "engine/Clock.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/lobby/GuildMainLobbyCtr.h"
#include "guild/lobby/GuildMainPanelCtr.h"
#include "guild/manage/GuildManagementPopupCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(RequestJoinUserListPanelCtr);
COMPONENT(RequestJoinUserItemCtr);

void RequestJoinUserListPanelCtr::OnCreate() {
    Bind(rows, "Scrollview");
    Bind(goEmpty, "Empty");
    BindClick(this, "Title/CloseButton", &RequestJoinUserListPanelCtr::ClickClose);
}

void RequestJoinUserListPanelCtr::Open(const GuildApplicants& applicants) {
    UpdateRequestJoinUserListPanel(applicants);
    Open();
}

void RequestJoinUserListPanelCtr::ClickClose(Object*) {
    Close();
    GuildUi().guildMainPanelCtr->Open(); // which plays the click
    GuildUi().guildManagementPopupCtr->Open();
}

void RequestJoinUserListPanelCtr::UpdateRequestJoinUserListPanel(const GuildApplicants& applicants) {
    goEmpty->SetActive(applicants.requests.empty());
    const auto shown = rows->Show<RequestJoinUserItemCtr>(applicants.requests.size());
    for (size_t i = 0; i < shown.size(); ++i) {
        const auto& request = applicants.requests[i];
        shown[i]->Init(request,
                       FindFirst(applicants.accounts, &Model::p_account::player_uid, request->player_uid));
    }
}

/// Whether a tap may decide now. After each decision the next applicant moves into the same row, and a double
/// click mustn't decide about both.
bool RequestJoinUserListPanelCtr::MayDecide() const {
    return !decision && Clock::RealTime() > decidedAt + 0.3;
}

void RequestJoinUserListPanelCtr::Accept(const Model::p_guild_request& request) {
    if (!MayDecide()) return;
    DataUpdateManager::Ins().GuildRequestConfirm(
        request.guild_uid, request.request_id, decision.Until(this, &RequestJoinUserListPanelCtr::OnDecided));
}

void RequestJoinUserListPanelCtr::Reject(const Model::p_guild_request& request) {
    if (!MayDecide()) return;
    const auto rejected = [this](std::optional<GuildApplicants> remaining) { OnDecided(1, remaining); };
    DataUpdateManager::Ins().GuildRequestReject(request.guild_uid, request.request_id,
                                                decision.Until(this, rejected));
}

void RequestJoinUserListPanelCtr::OnDecided(int code, std::optional<GuildApplicants> remaining) {
    decidedAt = Clock::RealTime();
    if (GuildScreen().CloseIfExpelled()) return;
    if (!remaining) return Guilds::ShowRequestLost();
    GuildUi().guildMainLobbyCtr->UpdateGuildInfo();
    if (!Guilds::HasPermission(Model::VICE_GUILD_MASTER_PERMISSION::NEW_GUILD_MEMBER_JOIN)) {
        if (Showing()) ClickClose(nullptr); // the options there show which rights are left
        return Guilds::ShowRequestLost();
    }
    if (code == -1) ShowMessage("GUILD_MEMBER_FULL");
    if (code == -2) ShowMessage("GUILD_MEMBER_ALREADY");
    if (code == -3) ShowMessage("GUILD_TEXT_JOIN_FAIL_GUILD_RAID_BAN_USER");
    UpdateRequestJoinUserListPanel(*remaining);
}

// ---- a row

void RequestJoinUserItemCtr::OnCreate() {
    Bind(portrait, "Portrait");
    Bind(levelLabel, "Line/Level");
    Bind(userNameLabel, "Line/UserName");
    BindClickWithSound(this, "Buttons/ConfirmButton", &RequestJoinUserItemCtr::ClickConfirmButton);
    BindClickWithSound(this, "Buttons/CancelButton", &RequestJoinUserItemCtr::ClickCancelButton);
}

void RequestJoinUserItemCtr::Init(std::shared_ptr<Model::p_guild_request> shown,
                                  const std::shared_ptr<Model::p_account>& account) {
    request = std::move(shown);
    Guilds::UpdateProfileIcon(*portrait, account);
    levelLabel->SetText(account ? Guilds::LevelText(account->player_level) : "");
    userNameLabel->SetText(account ? account->nickname : "");
}

void RequestJoinUserItemCtr::ClickConfirmButton() { GuildUi().requestJoinUserListPanelCtr->Accept(*request); }

void RequestJoinUserItemCtr::ClickCancelButton() { GuildUi().requestJoinUserListPanelCtr->Reject(*request); }
