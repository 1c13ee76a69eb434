#include "CallTest.h"
#include "core/Lookup.h"
#include "core/model/RuleIds.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;

using EventCallsTest = CallTest;

TEST_F(EventCallsTest, TodaysKillsAreReportedBeforeTheirRewardIsClaimed) {
    constexpr int kills = 86010101; // the quest for 300 kills
    data.mission_count.today_monster_kill_count = 299;
    EXPECT_EQ(RESULT_OF(GetEventReward(kills, end)), "-2");
    EXPECT_EQ(server->host->ReceivedBy("api/Event/EventCheckEX").count, 0);

    data.mission_count.today_monster_kill_count = 450;
    server->host->SetFault("api/Event/EventCheckEX", {.isRequestLost = true});
    EXPECT_EQ(RESULT_OF(GetEventReward(kills, end)), "-2") << "the claim follows also a lost report";
    server->host->SetFault("api/Event/EventCheckEX", {});
    EXPECT_EQ(RESULT_OF(GetEventReward(kills, end)), "1");
    EXPECT_EQ(Sent("api/Event/EventCheckEX").at("count"), 300);
    EXPECT_EQ(RESULT_OF(GetEventReward(kills, end)), "-1");
}

TEST_F(EventCallsTest, YesterdaysKillsFinishNoQuestAndTurnNoCard) {
    data.mission_count.today_monster_kill_count = 1000;
    now = data.p_reset->reset_time;
    for (const int clockLag : {60, 0}) {
        data.serverTime->reset_time = now.load().AddSeconds(-clockLag);
        RESULT_OF(GetEventDataCard(end));
        EXPECT_EQ(Sent("api/Event/GetEventDataCardEX").at("today_monster_kill"), clockLag > 0 ? "1000" : "0");
        EXPECT_EQ(data.p_event_card_data_list.at(0)->select_count, 10);
    }
    EXPECT_EQ(RESULT_OF(GetEventReward(86010101, end)), "-2");
    EXPECT_EQ(server->host->ReceivedBy("api/Event/EventCheckEX").count, 0);
}

TEST_F(EventCallsTest, TheSyncRaisesTheCountsOfKillsAndLevelsButNotByYesterdaysKills) {
    const auto countOf = [this](int quest) {
        return FindOne(data.p_event_list, &Model::p_event::event_quest_id, quest)->cur_cnt;
    };
    data.p_account->player_level = 12;
    for (const int kills : {150, 100}) {
        data.mission_count.today_monster_kill_count = kills;
        RESULT_OF(UpdateUserData(end));
        for (const int quest : {EventQuest::KillsOfFirstDay, EventQuest::KillsForPoints})
            EXPECT_EQ(countOf(quest), 150);
    }
    EXPECT_EQ(countOf(86010201), 12);

    now = data.p_reset->reset_time;
    data.serverTime->reset_time = now.load().AddSeconds(-60); // to this device, the day isn't over
    RESULT_OF(UpdateUserData(end));
    EXPECT_EQ(Sent("api/User/UpdateUserDataEX").at("today_monster_kill"), "100");
    EXPECT_EQ(countOf(EventQuest::KillsForPoints), 0);
}

TEST_F(EventCallsTest, AClaimOrACardThatWouldHaveToWaitSaysSoAtOnce) {
    calls.GetEventData(end);
    calls.GetEventReward(86010201, end);
    calls.EventCardSelect(860104, 1, end);
    calls.GetEventPointStore(end);
    EXPECT_THAT(results, ElementsAre("-9999", "-9999"));
    Until([this] { return !calls.is_commu; });
    EXPECT_THAT(results, ElementsAre("-9999", "-9999", "1"));
}

TEST_F(EventCallsTest, TheStoreSellsWithinItsLimitAndThePlayersPoints) {
    using namespace Item;
    Change([](Server::Account& account) { account.SetItem(EventPoint, 1000); });
    const struct {
        int item, count;
        const char* code;
    } cases[] = {{AncientTicket, 3, "1"},
                 {AncientTicket, 3, "-2"},
                 {AncientTicket, 2, "1"},
                 {MemoryStone, -1, "-2"},
                 {710203, 1, "-1"}};
    for (const auto& each : cases)
        EXPECT_EQ(RESULT_OF(BuyEventShop(860103, each.item, each.count, end)), each.code) << each.item;
    EXPECT_EQ(data.GetMarkItemAmount(Item::EventPoint), 250);
    ASSERT_EQ(data.p_event_shop_list.size(), 1u);
    EXPECT_EQ(data.p_event_shop_list[0]->buy_count, 5);
}

TEST_F(EventCallsTest, CardsAreTurnedInPairsUntilTheBoardIsCleared) {
    data.mission_count.today_monster_kill_count = 1000; // earn ten turns beside the first ten
    RESULT_OF(GetEventDataCard(end));
    auto cards = data.p_event_card_list;
    std::ranges::sort(cards, {}, [](const auto& card) { return card->card_id; });
    std::string codes;
    const auto turn = [&](const auto& card) {
        codes += RESULT_OF(EventCardSelect(860104, card->card_num, end));
    };
    turn(cards.front());
    turn(cards.back());
    for (const auto& card : cards) turn(card);
    turn(cards.front());
    EXPECT_EQ(codes, "32"
                     "3131313131313131"
                     "34"
                     "0"); // no pair, eight pairs, the last one, no turn left
    EXPECT_EQ(data.p_event_card_data_list.at(0)->step, 2);
}

TEST_F(EventCallsTest, TheFrogTakesCoinsOrAnAdvertAndRanksTheWeeksDraws) {
    const std::vector<Model::ADD_MAIL_LIST_TABLE> won = {{Item::Dia, "0", "0", 5}};
    EXPECT_EQ(RESULT_OF(GachaFrogShop(10, won, end)), "0"); // the player has only 3 coins
    EXPECT_EQ(RESULT_OF(GachaFrogShop(1, won, end)), "1");
    EXPECT_EQ(RESULT_OF(GachaFrogShop(0, won, end)), "1");
    EXPECT_EQ(RESULT_OF(GachaFrogShop(0, won, end)), "0") << "the next advert has to wait";
    EXPECT_EQ(data.GetMarkItemAmount(Item::FrogCoin), 2);
    EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 310);

    RESULT_OF(LoadFrogShopMission(end));
    EXPECT_EQ(data.p_mission_my_rank->my_mission_count, 2);
    EXPECT_EQ(data.p_account_frogshop_list.at(data.p_mission_my_rank->my_ranking_count - 1)->nickname,
              data.p_account->nickname);
}
