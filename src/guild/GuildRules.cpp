#include "guild/GuildRules.h"

#include "core/Lookup.h"
#include "core/model/RuleIds.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"

#include <algorithm>

namespace Guilds {

using Model::GUILD_TIER;

// ---- members

std::shared_ptr<Model::p_guild_member> FindMember(int player_uid) {
    if (!Data().Guild) return nullptr;
    return FindFirst(Data().p_guild_member_list, &Model::p_guild_member::player_uid, player_uid);
}

std::shared_ptr<Model::p_guild_member> OwnMember() { return FindMember(Data().p_account->player_uid); }

GUILD_TIER OwnTier() {
    const auto own = OwnMember();
    return own ? own->tier : GUILD_TIER::MEMBER;
}

bool HasPermission(Model::VICE_GUILD_MASTER_PERMISSION permission) {
    if (OwnTier() != GUILD_TIER::VICE_MASTER) return OwnTier() == GUILD_TIER::MASTER;
    return (int(Data().Guild->vice_guild_master_permission) & int(permission)) == int(permission);
}

bool IsMasterOverdue() {
    const int days = Data().GuildSystem->guild_master_validity_day;
    if (days <= 0 || OwnTier() == GUILD_TIER::MASTER) return false;
    const auto master =
        FindFirst(Data().p_guild_member_list, &Model::p_guild_member::tier, GUILD_TIER::MASTER);
    if (!master || !master->memberAccount) return false;
    return ServerNow() - master->memberAccount->connect_datetime > TimeSpan::FromDays(days);
}

int GetGuildMaxMemberCount(const Model::p_guild& guild,
                           const Model::List<Model::p_guild_treasure>& treasures) {
    const auto more = FindFirst(treasures, [&](const Model::p_guild_treasure& each) {
        return each.guild_uid == guild.guild_uid && each.treasure_id == GuildTreasure::MemberCount;
    });
    return guild.max_member_count + (more ? more->treasure_value : 0);
}

// ---- levels

std::shared_ptr<Model::r_guild_level> Level(int guild_level) {
    return FindOne(Data().r_guild_level_list, &Model::r_guild_level::guild_level, guild_level);
}

int LowestLevel() {
    return std::ranges::min(Data().r_guild_level_list, {}, &Model::r_guild_level::guild_level)->guild_level;
}

int HighestLevel() {
    return std::ranges::max(Data().r_guild_level_list, {}, &Model::r_guild_level::guild_level)->guild_level;
}

float LevelProgress(const Model::p_guild& guild) {
    if (guild.guild_level >= HighestLevel()) return 1;
    const int begin = Level(guild.guild_level)->guild_exp, end = Level(guild.guild_level + 1)->guild_exp;
    return float(guild.guild_exp - begin) / float(end - begin);
}

// ---- treasures

std::shared_ptr<Model::r_guild_treasure> TreasureRow(const Model::p_guild_treasure& treasure) {
    return FindOne(Data().r_guild_treasure_list, &Model::r_guild_treasure::treasure_id, treasure.treasure_id);
}

const char* TreasureUnit(const Model::r_guild_treasure& row) {
    const int id = row.treasure_id;
    return id == GuildTreasure::MemberCount || id == GuildTreasure::Experience ? "" : "%";
}

Bonuses TreasureBonuses() {
    Bonuses bonuses;
    for (const auto& row : Data().r_guild_treasure_list)
        bonuses[row->effect_id] = Common::OptionValueSumForGuildTreasuer(row->effect_id, 0);
    return bonuses;
}

// ---- texts

std::string LevelText(int level) { return "Lv." + std::to_string(level); }

std::string MemberCountText(std::string_view key) {
    const Model::p_guild& guild = *Data().Guild;
    const int maximum = GetGuildMaxMemberCount(guild, Data().p_guild_treasure_list);
    return Message::GetMessage(key, {Num::TwoDigits(guild.current_member_count), Num::TwoDigits(maximum)});
}

static bool IsOpenToAll(const Model::p_guild& guild) {
    return guild.join_type == Model::JOIN_TYPE::FREE_JOIN;
}

std::string JoinButtonText(const Model::p_guild& guild) {
    return Message::GetMessage(IsOpenToAll(guild) ? "GUILD_SIGN_UP_IMMEDIATELY" : "GUILD_JOIN_REQUEST");
}

std::string JoinConditionText(const Model::p_guild& guild) {
    const std::string level = guild.join_level_type == 0
                                  ? Message::GetMessage("GUILD_JOIN_CONDITION_SET_INFO_2")
                                  : Message::GetMessageWith("GUILD_JOIN_CONDITION_SET_INFO_3",
                                                            std::to_string(guild.join_level_type));
    return level + "\n" +
           Message::GetMessage(IsOpenToAll(guild) ? "GUILD_JOIN_CONDITION_TYPE_2"
                                                  : "GUILD_JOIN_CONDITION_TYPE_1");
}

} // namespace Guilds
