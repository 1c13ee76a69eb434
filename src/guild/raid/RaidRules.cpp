/*
 * Answers the raid screens' questions from the records in Data() and puts numbers into localized
 * messages for them. Nothing is kept between calls, so an answer holds only for the records of
 * that moment. The functions that return a row or a message key can return null, which callers
 * have to check.
 */
#include "guild/raid/RaidRules.h"

#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "guild/GuildRules.h"

#include <algorithm>

namespace Raid {

BigInteger TicketCount() { return Data().GetMarkItemAmount(Item::RaidTicket); }

bool IsOutOfBattles() { return Data().p_guild_raid_attack_list.size() >= raidBattlesADay; }

bool IsSameGameDay(DateTime a, DateTime b) {
    // Moves the start of the game day to midnight and compares the dates. With a start at 05:00
    // the shift is 19 hours: 04:59 on the 2nd becomes 23:59 on the 2nd, but 05:00 becomes 00:00 on
    // the 3rd.
    const auto dayOf = [](DateTime time) { return time.AddHours(24 - dayBegins).Date(); };
    return dayOf(a) == dayOf(b);
}

// The first reason that applies is returned, so the order sets which message wins. The membership
// must be tested before join_time is read.
const char* WhyNoBattle() {
    if (!Model::b_guild_raid::CheckGuildRaidTime()) return "GUILD_RAID_END_TXT";
    if (IsOutOfBattles()) return "GUILDRIAD_ATTACKCOUNT_OVER";
    const auto own = Guilds::OwnMember();
    if (!own) return "GUILD_FIRE_MESSAGE";
    if (IsSameGameDay(own->join_time, ServerNow())) return "GUILDRIAD_FIRSTDAY";
    return nullptr;
}

std::shared_ptr<Model::r_guild_raid_boss> BossRow() {
    // Takes the first row with the boss's id, whatever its number.
    return FindFirst(Data().r_guild_raid_boss_list, &Model::r_guild_raid_boss::raid_boss_id,
                     Data().p_guild_raid_boss->raid_boss_id);
}

Model::List<Model::r_guild_raid_reward> RewardBands(RewardKind kind) {
    Model::List<Model::r_guild_raid_reward> bands;
    for (const auto& band : Data().r_guild_raid_reward_list)
        if (band->reward_type == kind || (kind == ForPlayerRank && band->reward_type == ForPlayerPercent))
            bands.push_back(band);
    // Ranks and percentages can be mixed in the table, so this list is ordered by reward1_id, with
    // equal ids left in table order. The reward popup frames by position and depends on it. The
    // other kinds keep the table's order.
    if (kind == ForPlayerRank) std::ranges::stable_sort(bands, {}, &Model::r_guild_raid_reward::reward1_id);
    return bands;
}

// ---- texts

static std::string WithNumber(std::string_view key, int number) {
    return Message::GetMessageWith(key, std::to_string(number));
}

std::string RoundText(int round) { return WithNumber("COMMON_ROUND", round); }

std::string SpanText(TimeSpan left) {
    const auto line = [](const char* unitKey, int count) {
        return Message::GetMessage(unitKey, {std::to_string(count)});
    };
    // Fractions are cut off, not rounded: 2 days and 20 hours read as 2 days.
    if (left.TotalDays() > 1) return line("MAIL_REMAIN_DAY", int(left.TotalDays()));
    if (left.TotalHours() > 1) return line("MAIL_REMAIN_HOUR", int(left.TotalHours()));
    return line("MAIL_REMAIN_MINUTE", std::max(left.Minutes(), 1));
}

std::string TimeLeftText(TimeSpan left) {
    return "[" + Message::GetMessage("IN_BATTLE") + "] " + SpanText(left);
}

std::string BandText(const Model::r_guild_raid_reward& band) {
    // This max_value marks a band that is open at the top.
    constexpr int endless = 99999;
    const char* key = band.reward_type == ForRounds          ? "COMMON_ROUND"
                      : band.reward_type == ForPlayerPercent ? "COMMON_PERCENT"
                                                             : "COMMON_PLACE";
    const std::string upperEnd = band.max_value == endless ? "" : WithNumber(key, band.max_value);
    return WithNumber(key, band.min_value) + "~" + upperEnd;
}

std::string RankChangeText(int before, int after) {
    const std::string rank = std::to_string(after);
    // Tested first, because 0 is no rank: going from 0 to 3 would otherwise read as a fall by 3.
    if (before == 0) return rank + "(new)";
    if (before == after) return rank + "(-)";
    // A smaller number is the better rank, so 5 to 3 points up and 3 to 5 gives 5(▼2).
    return rank + (after < before ? "(▲" : "(▼") + std::to_string(std::abs(before - after)) + ")";
}

std::string CoolTimeText(const Model::r_guild_raid_skill& skill) {
    constexpr int passive = 1, timed = 2;
    if (skill.skill_type == passive) return Message::GetMessage("PASSIVE");
    const std::string time = Message::GetMessage("COOL_TIME_VALUE", {std::to_string(skill.cool_time)});
    // Passive skills have returned already; one that isn't timed either gets a dash for its time.
    return Message::GetMessage("COOL_TIME") + " " + (skill.skill_type == timed ? time : "-");
}

std::string SkillText(const Model::r_guild_raid_skill& skill) {
    const std::pair<std::string_view, std::string> gaps[] = {
        {"#buff1_rate", Num::Text(skill.buff_1_rate)},
        {"#buff1_turn", std::to_string(skill.buff_1_time)},
        {"#buff2_rate", Num::Text(skill.buff_2_rate)},
        {"#buff2_turn", std::to_string(skill.buff_2_time)}};
    std::string text = Message::GetMessage(skill.skill_explanation_tk);
    // Replaces every occurrence of each mark, searching from the start each time. A value must not
    // contain its own mark, or the loop would never end.
    for (const auto& [gap, value] : gaps)
        for (size_t at; (at = text.find(gap)) != text.npos;) text.replace(at, gap.size(), value);
    return text;
}

} // namespace Raid
