#pragma once

#include "battle/BattleUnit.h"
#include "core/model/Model.h"
#include "engine/art/SkeletonData.h"

/// What a player has saved, as far as a duel needs it.
struct DuelistRecords {
    std::shared_ptr<Model::p_orvan> p_orvan;
    int player_level = 1;
    Model::List<Model::p_option> p_option_list;
    Model::List<Model::p_option> opponent_option_list;
};

/// Works out all of a duelist's numbers except the hit points left.
void BasicStatCal(Model::battle_unit& duelist, const DuelistRecords& records);
/// Whether this duelist has learnt the anima rise.
bool KnowsAnimaRise(int player_uid);
/// Raises a duelist's numbers for the anima rise.
void AnimaRiseOptionCal(Model::battle_unit& duelist, const DuelistRecords& records);
float AnimaRiseSeconds(const DuelistRecords& records);

/// The figure of a ranked player's hero, in its costume.
SkeletonData DuelistFigure(const Model::p_account_arena& account);
