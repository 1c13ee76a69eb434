#pragma once

#include "GameTest.h"
#include "core/state/OptionSums.h"

/// A grown player with the relics tab open.
struct RelicsTest : GameTest {
    using OPTION = State::OPTION;
    static constexpr long one = 1'000'000; // of a stat
    /// Without the rows of the success that was turned into it: these calls take them whatever the code.
    static Server::Fault Refusal() {
        Server::Fault fault = Refused();
        for (const char* table :
             {"p_item", "p_treasure", "r_treasure_cost", "p_artifact", "p_artifact_store", "p_ancient_equip"})
            fault.lists[table] = Server::Json::array();
        return fault;
    }
    const Server::Fault failures[2] = {lost, Refusal()};

    RelicsTest()
        : GameTest("grown") {
        Enter();
    }

    void Enter() {
        EventManager::Ins().AddListener({CONSUM_DIA_EFFECT, CONSUM_ELIXIR_EFFECT},
                                        {&Data(), [this](EVENT_TYPE, Component*, const Parameters& told) {
                                             spent.push_back(told[0].Big());
                                         }});
        Tap("BottomUI/Button/ButtonOoparts");
    }
    /// Comes back to a tab after a restart.
    void Return(const std::string& tab, TimeSpan away = {}) {
        Restart(away);
        Enter();
        Tap("Relics/Button/" + tab);
    }

    /// As the battle knows it: the sums only change when it has heard of a change.
    static BigInteger Stat(OPTION option) { return Common::OptionValueSum(option); }
    static std::string TextIn(const Object& row, std::string_view path) {
        return row.Find(path)->Get<Label>()->Text();
    }
    /// Lets the running reveal of a purchase end, and closes it.
    void WatchReveal(const std::string& reveal) {
        PressBack();
        ASSERT_TRUE(IsShown(reveal));
        EXPECT_FALSE(IsShown(reveal + "/Icon"));
        Shot("RevealBegins");
        Play(2.2);
        EXPECT_TRUE(IsShown(reveal + "/Icon"));
        Shot("Reveal");
        PressBack();
        EXPECT_TRUE(IsAllClosed());
    }

    std::vector<BigInteger> spent; // what the resource bar was told to show as spent
};
