#include "core/state/HeroGrowth.h"

#include "core/state/DataManager.h"
#include "core/state/Num.h"

#include <cmath>

BigInteger StatAtLevel(int base, float growth, float tenGrowth, int level) {
    BigInteger sum = Num::OptionValueConversionBigInt_Multiply(base);
    BigInteger step = Num::OptionValueConversionBigInt_Multiply(int(std::nearbyint(growth * float(base))));
    for (int n = 2; n <= level; ++n) {
        if (n > 10 && n % 10 == 1) step = Num::MultiplyRound(step, tenGrowth + 1);
        sum += n % 10 == 0 ? Num::MultiplyRound(step, float(n / 10) + 0.9f) : step;
    }
    return Num::OptionValueConversionBigInt(sum);
}

int LevelWithOptions() { return LevelWithOptions(*Data().p_orvan, Data().p_option_list); }

int LevelWithOptions(const Model::p_orvan& orvan, const Model::List<Model::p_option>& options) {
    int level = orvan.orvan_level;
    for (const auto& option : options)
        if (option->option_id == State::OPTION::ORVAN_LEVEL_UP)
            level += Num::OptionValueConversionInt(option->valueList);
    return level;
}
