#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"

// How units grow, and what that costs.

/// The price of a unit's next level.
struct UnitPrice {
    BigInteger cost;   // amount of the item `cost_num`
    BigInteger exceed; // amount of the item `exceed_num`; 0 before the link
};
/// The price of a unit's next level; that of the second level for a unit that isn't owned.
UnitPrice EnhancePrice(const Model::r_unit& unit, const Model::p_unit* owned);
bool CanPay(const Model::r_unit& unit, const UnitPrice& price);

bool AwaitsLink(const Model::p_unit& owned);
/// Whether the unit can gain a level now: it neither has the highest one nor waits for its link.
bool HasNextLevel(const Model::p_unit& owned);

/// What a unit's spare copies can be changed into: the unit of the same class, one grade up, or else the
/// lowest grade of the next rarity. None at the top.
std::shared_ptr<Model::r_unit> ChangeTarget(const Model::r_unit& unit);

/// The stats that a unit's effects raise, each once. They must be computed again when the unit has grown.
std::vector<State::OPTION> AffectedOptions(const Model::r_unit& unit);
