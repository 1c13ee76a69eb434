#pragma once

#include "engine/ui/Label.h"
#include "guild/GuildRows.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/Portrait.h"
#include "shell/widgets/Waiting.h"

/// The players who have asked to join the guild, each to be accepted or rejected.
class RequestJoinUserListPanelCtr : public PopupCtr {
public:
    void OnCreate() override;
    using PopupCtr::Open;
    void Open(const GuildApplicants& applicants);
    void ClickClose(Object* button) override;

    void Accept(const Model::p_guild_request& request);
    void Reject(const Model::p_guild_request& request);

private:
    bool MayDecide() const;
    void OnDecided(int code, std::optional<GuildApplicants> remaining);
    void UpdateRequestJoinUserListPanel(const GuildApplicants& applicants);

    WeakRef<GuildRows> rows;
    WeakRef<Object> goEmpty;
    Pending decision; // one at a time: a second tap would be answered as if the applicant had a guild
    double decidedAt = 0;
};

class RequestJoinUserItemCtr : public Component {
public:
    void OnCreate() override;
    void Init(std::shared_ptr<Model::p_guild_request> shown,
              const std::shared_ptr<Model::p_account>& account);

private:
    void ClickConfirmButton();
    void ClickCancelButton();

    std::shared_ptr<Model::p_guild_request> request;
    WeakRef<Portrait> portrait;
    WeakRef<Label> levelLabel;
    WeakRef<Label> userNameLabel;
};
