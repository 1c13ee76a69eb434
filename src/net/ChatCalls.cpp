/*
 * Reports, bans and unbans other players in the chat. All three requests are dropped if another
 * call is busy, and read their code from "RT". On success they update the player's info or the
 * list of banned players.
 */
#include "net/DataUpdateManager.h"

void DataUpdateManager::ChatUserReport(int player, Callback<int> end) {
    Request("api/Profile/ChatUserReportEX")
        .Player()
        .Add("target_uid", player)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess([](Reply& reply) { reply.InfoSetting(reply.document.FirstRow<Model::p_info>()); })
        .Send(end, 0);
}

void DataUpdateManager::ChatUserBan(int player, Callback<int> end) {
    Request("api/Profile/ChatUserBanEX")
        .Player()
        .Add("target_uid", player)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess([](Reply& reply) {
            // Rows are matched by the banned player's id.
            reply.ReplaceRows(Data().p_chat_blacklist_list, &Model::p_chat_blacklist::ban_user_uid);
        })
        .Send(end, 0);
}

void DataUpdateManager::ChatUserBanCancel(int player, Callback<int> end) {
    Request("api/Profile/ChatUserBanCancelEX")
        .Player()
        .Add("target_uid", player)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess([player](Reply& reply) {
            reply.OnCommit([player] {
                // The entry is removed here by its id, without reading a list from the reply. If
                // there is none, nothing happens.
                std::erase_if(Data().p_chat_blacklist_list,
                              [=](const auto& banned) { return banned->ban_user_uid == player; });
            });
        })
        .Send(end, 0);
}
