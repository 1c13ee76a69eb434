#pragma once

#include "engine/ui/Label.h"
#include "net/DataUpdateManager.h"
#include "shell/widgets/Portrait.h"

/// What a list of guilds shows of one of them.
struct ListedGuild {
    ListedGuild() = default;
    ListedGuild(std::shared_ptr<Model::p_guild> listed, const GuildList& list);

    std::shared_ptr<Model::p_guild> guild;
    std::shared_ptr<Model::p_account> master; // may be none
    int maxMemberCount = 0;
};

/// What the rows of both lists of guilds have in common: the style <ListedGuildRow>.
class ListedGuildRow : public Component {
public:
    void OnCreate() override;

protected:
    void UpdateGuildData(const ListedGuild& shown);

    ListedGuild listed;

private:
    WeakRef<Portrait> portrait;
    WeakRef<Label> guildNameLabel;
    WeakRef<Label> guildLevelLabel;
    WeakRef<Label> currentMemberLabel;
    WeakRef<Label> maxMemberLabel;
};
