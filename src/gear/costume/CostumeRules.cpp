/*
 * Works out what costumes are worth to the player's stats. CostumeOptionCal goes through the
 * character's costumes, takes the level of each owned one and replaces two lists in Data(), one
 * for the stats and one for the frames. It only fills these lists; applying them is up to the
 * caller.
 */
#include "gear/costume/CostumeRules.h"

#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "gear/GearParts.h"

Model::List<Model::r_costume> CharacterCostumes() {
    Model::List<Model::r_costume> costumes;
    for (const auto& costume : Data().r_costume_list)
        if (costume->gender == Data().p_account->gender) costumes.push_back(costume);
    return costumes;
}

// Level 1 has no bonus, so levels must start at 1.
static float LevelBonus(const Model::r_costume& costume, int level) {
    return costume.costume_reward_glowth * float(level - 1);
}

int CostumeValue(const Model::r_costume& costume, int level) {
    // The fraction is cut off: a reward of 10 with a growth of 0.5 gives 11.5 at level 4, and so
    // 11.
    return int(float(costume.costume_reward) + LevelBonus(costume, level));
}

static BigInteger StatValue(const Model::r_costume& costume, int level, Fractions fractions) {
    using Num::OptionValueConversionBigInt_Multiply;
    if (fractions == Fractions::Dropped)
        return OptionValueConversionBigInt_Multiply(CostumeValue(costume, level));
    // Reward and bonus are converted apart, so the bonus of 1.5 in that example enters the
    // conversion whole.
    return OptionValueConversionBigInt_Multiply(costume.costume_reward) +
           OptionValueConversionBigInt_Multiply(LevelBonus(costume, level));
}

void CostumeOptionCal(Fractions fractions) {
    Model::List<Model::p_option> stats, frames;
    for (const auto& costume : CharacterCostumes()) {
        const auto own = Data().p_costume_list.Find(costume->costume_id);
        if (!own) continue;
        const auto stat =
            GearOption(costume->costume_effect, StatValue(*costume, own->costume_level, fractions));
        stats.push_back(stat);
        frames.push_back(std::make_shared<Model::p_option>(
            State::OPTION(costume->frame_effect),
            Num::OptionValueConversionBigInt_Multiply(costume->frame_effect_value), stat->option_value,
            stat->option_battle));
    }
    // Both lists are complete before they replace the old ones.
    Data().p_costume_option_list = std::move(stats);
    Data().p_costume_profile_option_list = std::move(frames);
}

const char* CostumeBox(const Model::r_costume& costume) {
    switch (costume.costume_amount) {
    case 500:
        return "costume_box2";
    case 1000:
        return "costume_box3";
    case 2000:
    case 4000:
        return "costume_box4";
    default:
        return "costume_box";
    }
}
