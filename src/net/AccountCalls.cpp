#include "engine/Device.h"
#include "net/DataUpdateManager.h"

/// The reward comes by mail.
void DataUpdateManager::UseCoupon(const std::string& coupon, Callback<int> end) {
    Request("api/User/UseCouponEX")
        .Add("player_id", Data().p_account->player_id)
        .Add("coupon", coupon)
        .DroppedIfBusy(is_commu)
        .Send(end, 0);
}

void DataUpdateManager::AccountSecession(Callback<int> end) {
    Request("api/User/AccountSecessionEX")
        .Player()
        .DroppedIfBusy(is_commu)
        .BlockClicks()
        .CodeIn("RT")
        .DeletesAccount()
        .OnSuccess([](Reply& reply) { reply.OnCommit([] { Data().EndLogin(); }); })
        .Send(end, 0);
}

void DataUpdateManager::AccountLink(const std::string& account_id, Callback<int> end) {
    Request("api/Login/Account_LinkEX")
        .Player()
        .Add("userId", account_id)
        .Add("userPw", Device::ShortId())
        .OnReply([](Reply& reply) { reply.ServerTime(); })
        .Send(end, 0);
}

void DataUpdateManager::ConfirmAttendance(Callback<int> end) {
    Request("api/User/ConfirmAttendanceEX").Player().WithoutCode().Send(end, 0);
}
