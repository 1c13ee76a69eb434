#include "core/state/CostumeRules.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"

Model::List<Model::r_costume> CharacterCostumes() {
    Model::List<Model::r_costume> costumes;
    for (const auto& costume : Data().r_costume_list)
        if (costume->gender == Data().p_account->gender) costumes.push_back(costume);
    return costumes;
}

std::shared_ptr<Model::r_costume> CostumeOf(int origin_id, int gender) {
    return FindFirst(Data().r_costume_list, [=](const Model::r_costume& each) {
        return each.origin_id == origin_id && each.gender == gender;
    });
}

BigInteger CostumeValue(const Model::r_costume& costume, int level) {
    return Num::OptionValueConversionBigInt_Multiply(costume.costume_reward) +
           Num::OptionValueConversionBigInt_Multiply(costume.costume_reward_glowth * float(level - 1));
}

void AddCostumeOptions(const Model::r_costume& costume, int level) {
    const auto stat = Common::Contribution(costume.costume_effect, CostumeValue(costume, level));
    Data().p_costume_option_list.push_back(stat);
    Data().p_costume_profile_option_list.push_back(std::make_shared<Model::p_option>(
        State::OPTION(costume.frame_effect),
        Num::OptionValueConversionBigInt_Multiply(costume.frame_effect_value), stat->option_value,
        stat->option_battle));
}

void CostumeOptionCal() {
    Data().p_costume_option_list.clear();
    Data().p_costume_profile_option_list.clear();
    for (const auto& costume : CharacterCostumes())
        if (const auto own = Data().p_costume_list.Find(costume->costume_id))
            AddCostumeOptions(*costume, own->costume_level);
}
