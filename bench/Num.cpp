/*
 * Times the sum of a thousand growing, discounted prices, once with Num and once with plain GMP,
 * and the marking of one long number. The two sums must agree as text before they are timed, so a
 * change of rounding in Num has to be repeated in PriceWithGmp.
 */
#include "core/state/Num.h"
#include "Ratio.h"

// Prices and number texts, which are asked for at every hit, kill and level-up.

namespace {

constexpr int Levels = 1000;
constexpr float Growth = 1.05f;
const BigInteger Discount = 25'000'000;

std::string Price() {
    BigInteger cost = 500, sum;
    Num::Percent discount(Discount);
    for (int level = 0; level < Levels; level++) {
        sum += Num::ReduceValue(cost, discount);
        cost = Num::MultiplyRound(cost, Growth);
    }
    return sum.Text();
}

std::string PriceWithGmp() {
    mpz_t cost, grown, discount, divisor, reduced, sum;
    mpz_inits(cost, grown, discount, divisor, reduced, sum, nullptr);
    mpz_set_ui(cost, 500);
    mpz_set_ui(discount, 25'000'000);
    // 25'000'000 / 100 + 1'000'000 = 1'250'000, which divides a price by 1.25.
    mpz_tdiv_q_ui(divisor, discount, 100);
    mpz_add_ui(divisor, divisor, 1'000'000);
    for (int level = 0; level < Levels; level++) {
        // Multiplied before the division, so only the last step cuts off a fraction: 500 becomes
        // 400.
        mpz_mul_ui(reduced, cost, 1'000'000);
        mpz_tdiv_q(reduced, reduced, divisor);
        mpz_add(sum, sum, reduced);

        // 500 grows to 525, and 525 to 551, as the quarter is cut off.
        mpz_mul_ui(grown, cost, (unsigned long)(Growth * 1'000'000));
        mpz_tdiv_q_ui(grown, grown, 1'000'000);
        // A price must rise by at least 1: 10 would stay 10 and becomes 11. From 500 on this
        // doesn't occur, but the comparison is paid for.
        if (mpz_cmp(grown, cost) == 0) mpz_add_ui(grown, grown, 1);
        mpz_swap(cost, grown);
    }
    // GMP allocates the digits itself, by default with malloc, hence the free.
    char* digits = mpz_get_str(nullptr, 10, sum);
    std::string text = digits;
    free(digits);
    mpz_clears(cost, grown, discount, divisor, reduced, sum, nullptr);
    return text;
}

void PriceOfThousandLevels(benchmark::State& state) {
    if (Price() != PriceWithGmp()) state.SkipWithError("the prices differ");
    CompareToBare(state, Price, PriceWithGmp);
}
BENCHMARK(PriceOfThousandLevels)->UseManualTime()->Unit(benchmark::kMicrosecond); // at most 1.3 times bare

void MarkNumOfSixtyDigits(benchmark::State& state) {
    BigInteger value = BigInteger::FromText(std::string(60, '7'));
    for (auto _ : state) benchmark::DoNotOptimize(Num::MarkNum(value));
}
BENCHMARK(MarkNumOfSixtyDigits); // under a microsecond

} // namespace

BENCHMARK_MAIN();
