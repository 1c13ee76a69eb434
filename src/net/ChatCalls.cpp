#include "net/DataUpdateManager.h"

void DataUpdateManager::ChatUserReport(int player, Call<int> end) {
    Request("api/Profile/ChatUserReportEX")
        .Player()
        .Add("target_uid", player)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess([](Reply& reply) { reply.InfoSetting(reply.document.FirstRow<Model::p_info>()); })
        .Report(end, 0);
}

void DataUpdateManager::ChatUserBan(int player, Call<int> end) {
    Request("api/Profile/ChatUserBanEX")
        .Player()
        .Add("target_uid", player)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess([](Reply& reply) {
            reply.ReplaceRows(Data().p_chat_blacklist_list, &Model::p_chat_blacklist::ban_user_uid);
        })
        .Report(end, 0);
}

void DataUpdateManager::ChatUserBanCancel(int player, Call<int> end) {
    Request("api/Profile/ChatUserBanCancelEX")
        .Player()
        .Add("target_uid", player)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess([player](Reply& reply) {
            reply.Note([player] {
                std::erase_if(Data().p_chat_blacklist_list,
                              [=](const auto& banned) { return banned->ban_user_uid == player; });
            });
        })
        .Report(end, 0);
}
