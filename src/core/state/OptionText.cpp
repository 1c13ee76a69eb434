/*
 * Turns stat values into the texts that screens show, choosing between decimals and the short form
 * by the whole part and taking the unit from the stat's reference row.
 */
#include "core/state/OptionText.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"

#include <stdexcept>

const Model::r_option& OptionRow(State::OPTION option) {
    for (const auto& row : Data().r_option_list)
        if (row->option_id == option) return *row;
    throw std::runtime_error("there is no stat " + std::to_string(option));
}

std::string OptionNumber(const BigInteger& value) {
    const BigInteger whole = Num::OptionValueConversionBigInt(value);
    // OptionValueConversionFloat gives 0 from 10,000 on, so larger values must take the other
    // branch: 9,999.5 reads "9999.5", 10,000 reads "10.00a".
    return whole < abbreviatedFrom ? Num::Text(Num::OptionValueConversionFloat(value)) : Num::MarkNum(whole);
}

std::string WithUnit(const Model::r_option& option, const BigInteger& whole, const std::string& number) {
    return (whole < abbreviatedFrom ? number : Num::MarkNum(whole)) + OptionSuffix(option);
}

std::string OptionSuffix(const Model::r_option& option) {
    if (option.option_value == 1) return "%";
    return Common::isOptionTimeMark(option.option_id) ? Message::GetMessage("SECOND") : "";
}
