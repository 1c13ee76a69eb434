#include "engine/Device.h"
#include "engine/Preferences.h"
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

// The preferences with a request to link the account, from its sending until its outcome is saved: its key,
// the player, and the id that the player signs in with once it is carried out.
static constexpr auto linkKey = "link_request", linkPlayer = "link_player", linkId = "link_id";

void DataUpdateManager::AccountLink(const std::string& account_id, Callback<int> end) {
    const auto answered = [end](int code) {
        if (end) Preferences::Delete(linkKey); // else the screen is gone, and the next login asks
        end(code);
    };
    Request("api/Login/Account_LinkEX")
        .Player()
        .Add("userId", account_id)
        .Add("userPw", Device::ShortId())
        .OnReply([](Reply& reply) { reply.ServerTime(); })
        .SaveRequestKey([account_id](const std::string& requestKey) {
            Preferences::SetText(linkKey, requestKey);
            Preferences::SetInt(linkPlayer, Data().p_account->player_uid);
            Preferences::SetText(linkId, account_id);
            Preferences::Save();
        })
        .Send(answered, [end] { end(0); });
}

Task<std::string> DataUpdateManager::RecoverLink() {
    const std::string requestKey = Preferences::GetText(linkKey);
    if (requestKey.empty()) co_return "";
    Data().EndLogin(); // else the request may still be sent again
    const auto call = std::make_shared<ServerCall>("api/Login/Account_LinkEX");
    call->Add("player_uid", Preferences::GetInt(linkPlayer));
    const Delivery outcome = (co_await QueryOutcome(call, requestKey)).value_or(Delivery::Unknown);
    if (outcome != Delivery::Answered && outcome != Delivery::Lost)
        throw std::runtime_error("can't find out whether the account is linked");
    Preferences::Delete(linkKey);
    co_return call->code == 1 ? Preferences::GetText(linkId) : "";
}

void DataUpdateManager::ConfirmAttendance(Callback<int> end) {
    Request("api/User/ConfirmAttendanceEX").Player().InBackground().WithoutCode().Send(end, 0);
}
