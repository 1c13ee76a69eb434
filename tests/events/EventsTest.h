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

    /// The places of the two cards of a kind, from 1 to 9.
    std::vector<int> PairOf(int kind) {
        std::vector<int> places;
        for (const auto& card : Data().p_event_card_list)
            if (card->card_id == kind) places.push_back(card->card_num - 1);
        return places;
    }
    void Turn(int place) {
        Tap(Row(cards, place));
        Play(0.7);
    }
    /// Gives the message that follows.
    std::string TurnPair(int kind) {
        for (const int place : PairOf(kind)) Turn(place);
        return TakeMessage();
    }
    int FacesUp() {
        int count = 0;
        for (int place = 0; place < RowCount(cards); ++place) count += ShowsIn(Row(cards, place), "Face");
        return count;
    }
};
