#include "engine/Device.h"
#include "net/DataUpdateManager.h"

/// The reward comes by mail.
void DataUpdateManager::UseCoupon(const std::string& coupon, Call<int> end) {
    Request("api/User/UseCouponEX")
        .Add("player_id", Data().p_account->player_id)
        .Add("coupon", coupon)
        .DroppedIfBusy(is_commu)
        .Report(end, 0);
}

void DataUpdateManager::AccountSecession(Call<int> end) {
    Request("api/User/AccountSecessionEX")
        .Player()
        .DroppedIfBusy(is_commu)
        .BlockClicks()
        .CodeIn("RT")
        .EndsAccount()
        .OnSuccess([](Reply& reply) { reply.Note([] { Data().EndLogin(); }); })
        .Report(end, 0);
}

void DataUpdateManager::AccountLink(const std::string& account_id, Call<int> end) {
    Request("api/Login/Account_LinkEX")
        .Player()
        .Add("userId", account_id)
        .Add("userPw", Device::Account())
        .OnReply([](Reply& reply) { reply.ServerTime(); })
        .Report(end, 0);
}

void DataUpdateManager::ConfirmAttendance(Call<int> end) {
    Request("api/User/ConfirmAttendanceEX").Player().WithoutCode().Report(end, 0);
}
