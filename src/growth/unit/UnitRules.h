#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"

// How units grow, and what that costs.

/// Of a unit's next level.
struct UnitPrice {
    BigInteger cost;   // in its cost_num
    BigInteger exceed; // in its exceed_num; 0 before the link
};
/// Without a record, that of the second level.
UnitPrice EnhancePrice(const Model::r_unit& unit, const Model::p_unit* owned);
bool CanPay(const Model::r_unit& unit, const UnitPrice& price);

bool AwaitsLink(const Model::p_unit& owned);
/// Whether there is a level that it may take now.
bool HasNextLevel(const Model::p_unit& owned);

/// What its spare copies can be changed into: the unit of the same class, one grade up, or else the lowest
/// grade of the next rarity. None at the top.
std::shared_ptr<Model::r_unit> ChangeTarget(const Model::r_unit& unit);

/// The stats that a unit's effects name, each once: those that have to be worked out anew when it has grown.
std::vector<State::OPTION> TouchedOptions(const Model::r_unit& unit);
