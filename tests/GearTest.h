#pragma once

#include "GameTest.h"
#include "core/state/OptionSums.h"

/// A grown player who buys and raises gear.
struct GearTest : GameTest {
    using OPTION = State::OPTION;
    static constexpr long one = 1'000'000; // one whole unit of a stat

    GearTest()
        : GameTest("grown") {}

    /// Collects what the player spends in `spent`, until the next restart.
    void WatchSpending() {
        EventManager::Ins().AddListener(
            {CONSUM_DIA_EFFECT, CONSUM_ELIXIR_EFFECT},
            {&Data(), [this](EVENT_TYPE, Component*, const Parameters& parameters) {
                 spent.push_back(parameters[0].Big());
             }});
    }
    /// A stat as the battle knows it. The sums change only after an event has told the battle.
    static BigInteger Stat(OPTION option) { return Common::OptionValueSum(option); }

    std::vector<BigInteger> spent; // what the resource bar was told to show as spent
};
