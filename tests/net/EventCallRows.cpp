#include "AllCalls.h"

static void PrepareEvent(Server::Account& account) {
    account.SetItem(Item::EventPoint, 1000);
    account.SetItem(Item::FrogCake, 10);
}

static const std::vector<Model::ADD_MAIL_LIST_TABLE> goods = {{Item::MemoryChest, "1", "1", 0},
                                                              {Item::Dia, "0", "0", 5}};

static const CallRows
    events("Events", PrepareEvent,
           {
               CallRow("api/Event/EventCheckEX", CALL(EventCheck(86010201, 30, false, end)))
                   .CallsBackWith("", "")
                   .Commits(),
               CallRow("api/Event/GetEventDataEX", CALL(GetEventData(end)))
                   .CallsBackWith("1", "0")
                   .Changes("p_event")
                   .Commits(),
               CallRow("api/Event/GetEventRewardEX", CALL(GetEventReward(86010201, end)))
                   .CallsBackWith("1", "-7", "-99")
                   .Changes("p_event")
                   .AlsoIfRefused(),
               CallRow("api/Event/BuyEventShopEX", CALL(BuyEventShop(860103, Item::MemoryStone, 2, end)))
                   .CallsBackWith("1", "-7", "-99")
                   .Changes("p_event_shop p_item")
                   .Commits(),
               CallRow("api/Event/GetEventPointStoreEX", CALL(GetEventPointStore(end)))
                   .HoursLater(24)
                   .CallsBackWith("1", "0")
                   .Changes("p_event_shop"),
               CallRow("api/Event/GetEventDataCardEX", CALL(GetEventDataCard(end)))
                   .CallsBackWith("1", "0")
                   .Changes("p_event p_event_card p_event_card_data")
                   .Commits(),
               CallRow("api/Event/Event_Card_SelectEX", CALL(EventCardSelect(860104, 1, end)))
                   .CallsBackWith("3", "-7", "-99")
                   .Changes("p_event_card p_event_card_data"),

               CallRow("api/FrogShop/LoadFrogShopMissionEX", CALL(LoadFrogShopMission(end)))
                   .CallsBackWith("1", "0")
                   .Concurrent()
                   .Changes("b_frog_shop_rank p_account_frogshop p_mission_my_rank"),
               CallRow("api/FrogShop/GachaFrogShopEX", CALL(GachaFrogShop(0, goods, end)))
                   .Changes("p_info p_item serverTime")
                   .IfRefused("serverTime"),
               CallRow("api/FrogShop/BuyFrogShopStoreEX", CALL(BuyFrogShopStore(7841001, goods, end)))
                   .Changes("p_item"),
           });
