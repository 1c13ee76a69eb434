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
    /// The player's own row.
    void Init(const Model::p_stage_my_rank& own);

    // ---- guild raid
    void Init(const Model::b_guild_raid_ranking& guild);
    /// A member of the player's guild, or one who has left it.
    void Init(int rank, const Model::p_guild_raid_attack_all& attacks);
    /// None, or place 0: the player, who has no place yet.
    void Init(const std::shared_ptr<Model::b_guild_raid_ranking_user>& player);

    void OnCreate() override;

private:
    void ShowPlace(int place);
    void ShowName(int level, const std::string& name);
    void ShowLines(const std::string& second, const std::string& value);

    Ref<Object> goStandard;
    Ref<Label> label_rank;
    Ref<Sprite> sprite_rank_bg;
    Ref<Sprite> sprite_rank;
    Ref<Portrait> portrait;
    Ref<Label> label_level;
    Ref<Label> label_nickname;
    Ref<Label> label_guildname;
    Ref<Label> label_stage;
};
