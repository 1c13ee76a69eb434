#pragma once

#include "core/model/Model.h"
#include "engine/Callback.h"

/// What the reward popup says that the player has got.
enum class TITLE_TYPE { UNIT_GET, EQUIP_GET, ITEM_GET };

struct RewardOptions {
    TITLE_TYPE title = TITLE_TYPE::ITEM_GET;
    bool isRewardAD = false; // a tap beside the boxes doesn't close: it may have been meant for the advert
    Callback<> closed;       // runs once, when the popup has closed
};

/// Opens the reward popup. It only shows the rewards: the player has got them already.
///
///     ShowRewards({Reward(Item::Dia, 50)});
///     ShowRewards(units, {.title = TITLE_TYPE::UNIT_GET, .closed = {this, &GachaCtr::Refresh}});
void ShowRewards(const Model::List<Model::reward_item>& rewards, const RewardOptions& options = {});

/// `first`: the player has never had one. The popup celebrates that for units and ancient equipment.
inline std::shared_ptr<Model::reward_item> Reward(int item_id, const BigInteger& count, bool first = false) {
    return std::make_shared<Model::reward_item>(item_id, count, first);
}
