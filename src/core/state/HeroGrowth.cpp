#include "core/state/HeroGrowth.h"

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
