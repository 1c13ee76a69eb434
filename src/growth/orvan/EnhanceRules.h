#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"

// The hero's enhancements and evolutions interlock: after every tenth enhancement an evolution must follow.

inline constexpr int enhancesPerEvolution = 10;

/// Also true at the very end, where none is left.
bool IsEvolutionDue(const Model::p_orvan& orvan);
bool MayEnhance(const Model::p_orvan& orvan);
bool MayEvolve(const Model::p_orvan& orvan);

// The prices of the step that follows this one.
BigInteger EnhanceSoulStones(const Model::r_orvan_enhance& rule, int enhance);
BigInteger EvolutionSoulStones(const Model::r_orvan_enhance& rule, int evolution);
BigInteger EvolutionEssence(const Model::r_orvan_evolution& rule, int evolution);
