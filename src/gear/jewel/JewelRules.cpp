#include "gear/jewel/JewelRules.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/OptionSums.h"
#include "core/state/OptionText.h"
#include "gear/LevelOffers.h"
#include "growth/Prices.h"

std::shared_ptr<Model::r_treasure> JewelRow(int treasure_id) {
    return FindOne(Data().r_treasure_list, &Model::r_treasure::treasure_id, treasure_id);
}

BigInteger JewelValueAfter(const Model::r_treasure& jewel, const BigInteger& value, int levels) {
    const bool growsByFactor = jewel.hold_effect_type == 0;
    if (growsByFactor) return Grown(value, jewel.hold_effect_glowth, levels);
    return value + Num::OptionValueConversionBigInt_Multiply(jewel.hold_effect_glowth) * levels;
}

BigInteger JewelValue(const Model::r_treasure& jewel, int level) {
    return JewelValueAfter(jewel, Num::OptionValueConversionBigInt_Multiply(jewel.hold_effect_value),
                           level - 1);
}

void JewelOptionCal() {
    Model::List<Model::p_option> all;
    for (const auto& [id, own] : Data().p_treasure_list) {
        const auto jewel = JewelRow(id);
        all.push_back(
            Common::Contribution(State::OPTION(jewel->hold_effect), JewelValue(*jewel, own->level)));
    }
    Data().p_treasure_option_list = std::move(all);
}

std::string JewelValueText(const Model::r_option& option, const BigInteger& value) {
    const BigInteger whole = Num::OptionValueConversionBigInt(value);
    const bool hasDecimals = Common::isOptionFloatMark(option.option_id);
    return WithUnit(option, whole,
                    hasDecimals ? Num::Fixed(Num::OptionValueConversionFloat(value), 3) : whole.Text());
}

std::string JewelGainText(const Model::r_option& option, const BigInteger& gain, int levels) {
    return "+" + OptionNumber(gain) + PercentSign(option) + "(" + std::to_string(levels) + ")";
}
