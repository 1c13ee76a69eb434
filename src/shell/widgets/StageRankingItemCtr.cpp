/*
 * Fills one row layout from five kinds of ranking record. Each Init maps its record onto the same
 * parts: ShowRank for the medal or number, the portrait, ShowName for level and name, and
 * ShowLines for the two remaining labels. Rows can be filled again, so an Init has to set every
 * part, even if only to an empty text.
 */
#include "shell/widgets/StageRankingItemCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/Stages.h"

COMPONENT(StageRankingItemCtr);

/// A stage such as "Amberdune 3 - 7"; "-" for a position that doesn't exist.
static std::string RankedStageName(int continent_id, int chapter_id, int stage) {
    const auto chapter = ChapterWithId(chapter_id);
    // The chapter's record must belong to the given continent, and stage 0 means that there is
    // none. The name then shows the record's own chapter number, not chapter_id.
    if (!chapter || chapter->continent_id != continent_id || stage == 0) return "-";
    return ContinentName(continent_id) + " " + std::to_string(chapter->chapter) + " - " +
           std::to_string(stage);
}

static std::string GuildOrNone(const std::string& name) {
    return name.empty() ? Message::GetMessage("INDEPENDENT") : name;
}

static std::string ShortNumber(const std::string& decimal) {
    // Text that can't be parsed as a number counts as 0.
    return Num::MarkNum(BigInteger::Parse(decimal).value_or(0));
}

void StageRankingItemCtr::OnCreate() {
    Bind(goStandard, "RankBGStandard");
    Bind(label_rank, "RankBGStandard/LabelRank");
    Bind(sprite_rank_bg, "RankBGTop");
    Bind(sprite_rank, "RankBGTop/RankIcon");
    Bind(portrait, "AccountBG");
    Bind(label_level, "LevelBG/Label");
    Bind(label_nickname, "LabelNickName");
    Bind(label_guildname, "LabelGuildName");
    Bind(label_stage, "StageBG/Label");
}

void StageRankingItemCtr::Init(const Model::p_stage_ranking& player) {
    ShowRank(player.rank);
    portrait->Show(player.char_icon, player.gender);
    ShowName(player.player_level, player.nickname);
    ShowLines(GuildOrNone(player.guild_name),
              RankedStageName(player.continent_id, player.chapter, player.stage));
}

void StageRankingItemCtr::Init(const Model::p_stage_my_rank& own) {
    const Model::p_account& account = *Data().p_account;
    ShowRank(own.my_ranking_count);
    // An empty ranking gives no meaningful place, so this replaces the number that ShowRank has
    // just written and must come after it.
    if (own.total_ranking_count == 0) label_rank->SetText("-");
    portrait->ShowOwn();
    ShowName(account.player_level, account.nickname);
    ShowLines(GuildOrNone(account.guild_name),
              RankedStageName(own.my_continent, own.my_chapter, own.my_stage));
}

// The guild takes the place of the player here: its level and name go where a player's would, the
// round goes into the guild label, and the boss's remaining health into the stage label.
void StageRankingItemCtr::Init(const Model::b_guild_raid_ranking& guild) {
    ShowRank(guild.rank);
    portrait->Show(guild.char_icon, guild.gender);
    ShowName(guild.guild_level, guild.guild_name);
    ShowLines(Message::GetMessageWith("COMMON_ROUND", std::to_string(guild.round_no)),
              Message::GetMessage("GUILDRAIDBOSS_HPREMAIN", {ShortNumber(guild.remainHp)}));
}

void StageRankingItemCtr::Init(int rank, const Model::p_guild_raid_attack_all& attacks) {
    ShowRank(rank);
    // Rank and lines come first because they need only the attack record; the branches below
    // differ just in where portrait, level and name come from, and two of them return early.
    ShowLines(Message::GetMessage("BATTLE_COUNT") + " : " + std::to_string(attacks.attack_count) +
                  Message::GetMessage("COMMON_TIMES"),
              ShortNumber(attacks.damage));
    // The parameter is generic because the same test searches two lists with different record
    // types, which both have a player_uid.
    const auto isSamePlayer = [&](const auto& each) { return each.player_uid == attacks.player_uid; };
    const auto member = FindFirst(Data().p_guild_member_list, isSamePlayer);
    // A member can be listed without an account. The search then goes on in the players' ranking,
    // and the member's name is used at the end if that fails too.
    if (member && member->memberAccount) {
        portrait->Show(*member->memberAccount);
        return ShowName(member->memberAccount->player_level, member->player_name);
    }
    // A player who has joined since the members were loaded is found in the players' ranking, which is newer.
    if (const auto player = FindFirst(Data().guild_raid_ranking_user_list, isSamePlayer)) {
        portrait->Show(player->char_icon, player->gender);
        return ShowName(player->player_level, player->nick_name);
    }
    // Neither list knows the account, so the row gets the default portrait and no level. This also
    // clears what another player may have left in it.
    portrait->ShowDefault();
    label_level->SetText("");
    label_nickname->SetText(member ? member->player_name : "");
}

void StageRankingItemCtr::Init(const std::shared_ptr<Model::b_guild_raid_ranking_user>& player) {
    // The player's own account fills the row here, with "-" as the rank and a damage of 0.
    if (!player || player->rank == 0) {
        const Model::p_account& account = *Data().p_account;
        ShowRank(0);
        portrait->Show(account);
        ShowName(account.player_level, account.nickname);
        return ShowLines("", "0");
    }
    ShowRank(player->rank);
    portrait->Show(player->char_icon, player->gender);
    ShowName(player->player_level, player->nick_name);
    ShowLines("", ShortNumber(player->damage));
}

// Ranks 1 to 3 show a medal instead of the number: rank 2 takes "rank2_icon" on "arena_rank_2".
// Rank 4 shows "4", and rank 0 shows "-".
void StageRankingItemCtr::ShowRank(int rank) {
    const bool hasMedal = rank >= 1 && rank <= 3;
    const std::string number = std::to_string(rank);
    goStandard->SetActive(!hasMedal);
    sprite_rank_bg->object().SetActive(hasMedal);
    // The label lies below goStandard, so for a medal it is written but hidden along with its
    // parent.
    label_rank->SetText(rank == 0 ? "-" : number);
    if (!hasMedal) return;
    sprite_rank->SetSprite("rank" + number + "_icon");
    sprite_rank_bg->SetSprite("arena_rank_" + number);
}

void StageRankingItemCtr::ShowName(int level, const std::string& name) {
    label_level->SetText(Message::GetMessage("TREASURE_LEVEL", {std::to_string(level)}));
    label_nickname->SetText(name);
}

// The labels are named after the stage ranking, but the guild raid's rows put rounds, battle
// counts, health or damage into them.
void StageRankingItemCtr::ShowLines(const std::string& second, const std::string& value) {
    label_guildname->SetText(second);
    label_stage->SetText(value);
}
