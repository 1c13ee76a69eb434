#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"

// The hero's enhancements and evolutions interlock: after every tenth enhancement an evolution must follow.

inline constexpr int enhancesPerEvolution = 10;

/// Whether an evolution must come next. Also true after the last enhancement, though no evolution is left.
bool IsEvolutionDue(const Model::p_orvan& orvan);
bool MayEnhance(const Model::p_orvan& orvan);
bool MayEvolve(const Model::p_orvan& orvan);

// The prices of the next enhancement or evolution. The number counts those that are done.
BigInteger EnhanceSoulStones(const Model::r_orvan_enhance& rule, int enhance);
BigInteger EvolutionSoulStones(const Model::r_orvan_enhance& rule, int evolution);
BigInteger EvolutionEssence(const Model::r_orvan_evolution& rule, int evolution);
