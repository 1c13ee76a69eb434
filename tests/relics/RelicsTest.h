#pragma once

#include "GearTest.h"

/// A grown player with the relics tab open.
struct RelicsTest : GearTest {
    /// A refusal whose reply has no changed rows: these calls apply the rows whatever the result code is.
    static Server::Fault Refusal() {
        Server::Fault fault = Refused();
        for (const char* table :
             {"p_item", "p_treasure", "r_treasure_cost", "p_artifact", "p_artifact_store", "p_ancient_equip"})
            fault.lists[table] = Server::Json::array();
        return fault;
    }
    const Server::Fault failures[2] = {lost, Refusal()};

    RelicsTest() { Enter(); }

    void Enter() {
        WatchSpending();
        Tap("BottomUI/Button/ButtonOoparts");
    }
    /// Comes back to a tab after a restart.
    void Return(const std::string& tab, TimeSpan away = {}) {
        Restart(away);
        Enter();
        Tap("Relics/Button/" + tab);
    }

    /// Lets the running reveal of a purchase end, and closes it.
    void WatchReveal(const std::string& reveal) {
        PressBack();
        ASSERT_TRUE(IsShown(reveal));
        EXPECT_FALSE(IsShown(reveal + "/Icon"));
        Screenshot("RevealBegins");
        Play(2.2);
        EXPECT_TRUE(IsShown(reveal + "/Icon"));
        Screenshot("Reveal");
        EXPECT_FALSE(BackMakesSound());
        EXPECT_TRUE(IsAllClosed());
    }
};
