/*
 * Decides whether the hero's next step is an enhancement or an evolution, and what it costs.
 * MayEnhance and MayEvolve are never both true, as they need opposite answers from IsEvolutionDue.
 * The prices apply one growth factor per section of levels.
 */
#include "growth/orvan/EnhanceRules.h"

#include "core/model/FixedNumbers.h"
#include "growth/Prices.h"

#include <algorithm>

bool IsEvolutionDue(const Model::p_orvan& orvan) {
    // The division drops the remainder: at enhancement 10 with 0 evolutions, 0 < 1 makes one due;
    // after it, none is due up to 19.
    return orvan.orvan_evolution < orvan.orvan_enhance / enhancesPerEvolution;
}

bool MayEnhance(const Model::p_orvan& orvan) {
    return orvan.orvan_enhance < highestEnhance && !IsEvolutionDue(orvan);
}

bool MayEvolve(const Model::p_orvan& orvan) {
    return orvan.orvan_evolution < highestEvolution && IsEvolutionDue(orvan);
}

/// The price grows with every enhancement, and also with every evolution in between.
BigInteger EnhanceSoulStones(const Model::r_orvan_enhance& rule, int enhance) {
    BigInteger price = rule.cost;
    if (enhance == 0) return price;
    int begin = 0;
    for (size_t i = 0; i < rule.ev_section.size() && enhance + 1 >= begin; ++i) {
        const int end = rule.ev_section[i];
        const int levels = std::min(enhance + 1, end) - std::max(begin, 1);
        const int evolutions = ((enhance + 1 < end ? enhance : end) - begin) / enhancesPerEvolution;
        // For `enhance` 60 and sections ending at 50 and 100, the first factor applies 49 + 5
        // times and the second 11 + 1 times. That makes 66: 60 enhancements and 6 evolutions.
        price = Grown(price, rule.glowth[i], levels + evolutions);
        begin = end;
    }
    return price;
}

/// The rule's cost is that of step 1; it grows by the factor of each section up to `step`.
static BigInteger PriceOfStep(const auto& rule, int step) {
    BigInteger price = rule.cost;
    int begin = 1;
    for (size_t i = 0; i < rule.ev_section.size(); ++i) {
        // With the same sections, step 60 grows 49 times by the first factor and 10 times by the
        // second. Sections beyond the step give a negative count, which changes nothing.
        price = Grown(price, rule.glowth[i], std::min(step, rule.ev_section[i]) - begin);
        begin = rule.ev_section[i];
    }
    return price;
}

BigInteger EvolutionSoulStones(const Model::r_orvan_enhance& rule, int evolution) {
    // An evolution is the eleventh step of its round: evolution 0 is priced as step 11, evolution
    // 1 as step 22.
    return PriceOfStep(rule, (enhancesPerEvolution + 1) * (evolution + 1));
}

BigInteger EvolutionEssence(const Model::r_orvan_evolution& rule, int evolution) {
    return PriceOfStep(rule, evolution + 1);
}
