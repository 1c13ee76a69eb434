#pragma once

#include "core/model/GuildRecords.h"
#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "shell/widgets/Portrait.h"

/// A row of the stage ranking or of the guild raid's: the style <RankingRow>.
class StageRankingItemCtr : public Component {
public:
    // ---- stages
    void Init(const Model::p_stage_ranking& player);
    void Init(const Model::p_stage_my_rank& own);

    // ---- guild raid
    void Init(const Model::b_guild_raid_ranking& guild);
    /// Shows the raid attacks of a member of the player's guild, who may have left it since.
    void Init(int rank, const Model::p_guild_raid_attack_all& attacks);
    /// Shows a player's rank and damage. None, or rank 0, shows the player's own row without a rank.
    void Init(const std::shared_ptr<Model::b_guild_raid_ranking_user>& player);

    void OnCreate() override;

private:
    void ShowRank(int rank);
    void ShowName(int level, const std::string& name);
    void ShowLines(const std::string& second, const std::string& value);

    WeakRef<Object> goStandard;
    WeakRef<Label> label_rank;
    WeakRef<Sprite> sprite_rank_bg;
    WeakRef<Sprite> sprite_rank;
    WeakRef<Portrait> portrait;
    WeakRef<Label> label_level;
    WeakRef<Label> label_nickname;
    WeakRef<Label> label_guildname;
    WeakRef<Label> label_stage;
};
