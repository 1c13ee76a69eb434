/*
 * Gathers what a row shows of a guild from the lists of one reply, and writes it to the labels.
 * The constructor looks up the master and the member limit once; UpdateGuildData keeps the result
 * in listed, where derived rows find it when a button is clicked.
 */
#include "guild/join/ListedGuild.h"

#include "core/Lookup.h"
#include "core/state/Num.h"
#include "guild/GuildLooks.h"
#include "guild/GuildRules.h"

// Members are initialised in the order of their declaration, so guild is already set when the
// limit is worked out from it. The parameter has been moved from by then.
ListedGuild::ListedGuild(std::shared_ptr<Model::p_guild> listed, const GuildList& list)
    : guild(std::move(listed))
    , maxMemberCount(Guilds::GetGuildMaxMemberCount(*guild, list.treasures)) {
    if (const auto member = FindFirst(list.masters, &Model::p_guild_member::guild_uid, guild->guild_uid))
        master = member->memberAccount;
}

void ListedGuildRow::OnCreate() {
    Bind(portrait, "Portrait");
    Bind(guildNameLabel, "Line/GuildName");
    Bind(guildLevelLabel, "Line/Level");
    Bind(currentMemberLabel, "Line/CurrentMember");
    Bind(maxMemberLabel, "Line/MaxMember");
}

void ListedGuildRow::UpdateGuildData(const ListedGuild& shown) {
    listed = shown;
    Guilds::UpdateProfileIcon(*portrait, listed.master);
    guildNameLabel->SetText(listed.guild->guild_name);
    guildLevelLabel->SetText(Guilds::LevelText(listed.guild->guild_level));
    currentMemberLabel->SetText(Num::TwoDigits(listed.guild->current_member_count));
    maxMemberLabel->SetText("/" + Num::TwoDigits(listed.maxMemberCount));
}
