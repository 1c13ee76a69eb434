#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "guild/GuildRows.h"

/// What has happened in the guild, the newest first.
class GuildHistoryFeed : public Component {
public:
    void OnCreate() override;
    /// Asks the server for the history. Until it has answered, the rows stay, unless
    /// they are another guild's.
    void HistoryUpdate(int guild_uid);

private:
    void GuildHistoryUpdate(std::optional<Model::List<Model::p_guild_history>> history);

    WeakRef<GuildRows> rows;
    int shownGuild = 0;
};

class GuildHistoryItemCtr : public Component {
public:
    void OnCreate() override { Bind(historyLabel, ""); }
    void Init(const Model::p_guild_history& event);

private:
    WeakRef<Label> historyLabel;
};
