#pragma once

#include "battle/BattleUnit.h"
#include "core/model/Model.h"
#include "engine/motion/SkeletonData.h"

/// What a player has saved, as far as a duel asks for it.
struct DuelistRecords {
    std::shared_ptr<Model::p_orvan> p_orvan;
    int player_level = 1;
    Model::List<Model::p_option> p_option_list;
    Model::List<Model::p_option> opponent_option_list;
};

/// Works out all of a duelist's numbers but its hit points left.
void BasicStatCal(Model::battle_unit& duelist, const DuelistRecords& records);
/// Whether one of the two has learned the anima rise.
bool KnowsAnimaRise(int player_uid);
/// Raises them for the anima rise.
void AnimaRiseOptionCal(Model::battle_unit& duelist, const DuelistRecords& records);
/// How long that lasts.
float AnimaRiseSeconds(const DuelistRecords& records);

/// A ranked player's hero in its costume, or in the first one.
SkeletonData DuelistFigure(const Model::p_account_arena& account);
