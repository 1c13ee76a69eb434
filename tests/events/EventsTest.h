#pragma once

#include "RewardsTest.h"
#include "commerce/event/EventRules.h"

struct EventsTest : RewardsTest {
    using RewardsTest::RewardsTest;

    static constexpr auto claim = "api/Event/GetEventRewardEX", banners = "Event/Panel/Grid",
                          dayMissions = "Event/Mission/List", days = "Event/Mission/Clear/Day",
                          pointQuests = "MonthMission/ScrollView/Grid",
                          products = "PointStore/ScrollView/Grid", cards = "Event/Card/Grid",
                          inMailbox = "The reward is in your mailbox.";
    /// The banners in the order of the list.
    enum Banner { Guild, Days, Level, Points, Cards };

    void OpenEvent(Banner banner) {
        if (!IsShown("UI/Event")) Tap("TopLeftUI/Event");
        Tap(*At(banners).Child(banner));
    }
    /// Adds to the count of an event's quest on the server, as playing on other screens would.
    void Count(const char* quest, int count) {
        ChangeAccount([=](Server::Account& account) { CountEvent(account, quest, count); });
    }
    /// Claims a quest's reward, and returns the message that follows.
    std::string Claim(Object& row) {
        Tap(*row.Find("Button"));
        return TakeMessage();
    }

    /// The indices of the two cards of a kind.
    std::vector<int> PairOf(int kind) {
        std::vector<int> indices;
        for (const auto& card : Data().p_event_card_list)
            if (card->card_id == kind) indices.push_back(card->card_num - 1);
        return indices;
    }
    void TurnCard(int index) {
        Tap(Row(cards, index));
        Play(0.7);
    }
    /// Turns both cards of a kind, and returns the message that follows.
    std::string TurnPair(int kind) {
        for (const int index : PairOf(kind)) TurnCard(index);
        return TakeMessage();
    }
    int FacesUp() {
        int count = 0;
        for (int index = 0; index < RowCount(cards); ++index) count += ShowsIn(Row(cards, index), "Face");
        return count;
    }
};
