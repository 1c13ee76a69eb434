#include "core/model/FixedNumbers.h"
#include "core/state/EventManager.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"

#include <nlohmann/json.hpp>

static Form NetworkCheckForm(bool onlyServer) {
    Form form;
    form["pi"] = onlyServer ? 0 : Data().p_account->player_uid;
    form["pw"] = onlyServer ? "" : Device::ShortId();
    const auto store = Define::Ins().store_type;
    form["store_type"] = store == State::STORE_TYPE::EDITOR ? "" : State::Name(store);
    return form;
}

/// Reads whether this player may go on: 1 means yes. None when the reply can't be read.
static std::optional<int> ReadState(const Document& reply) {
    try {
        std::optional<int> state;
        for (Row row : reply.Table("server_state")) state = row.Get<int>("rt");
        for (Row row : reply.Table("b_data_save_time"))
            Data().b_data_save_time.delaytime_sec = row.Get<int>("delaytime_sec");
        return state;
    } catch (const JsonError& failure) {
        LogError(std::string("network check: ") + failure.what());
        return std::nullopt;
    }
}

/// Loads the start scene, which says why: the account is in use on another device, or banned, or the server
/// is closed.
static void ReturnToStartScene(DataUpdateManager& sender, int state) {
    if (Scenes::Current() == "StartScene") return; // another check was faster
    Data().serviceState = state;
    hooks.endLoading();
    Post(BACK_TO_START, &sender, {});
    sender.MoveStart();
}

Task<bool> DataUpdateManager::GetNetworkState(bool onlySeverCheck) {
    constexpr double timeout = 5, retryAfter = 2.5;
    const Form form = NetworkCheckForm(onlySeverCheck);
    const std::string loginId = Data().loginId;
    int failuresUntilPopup = 1;
    int presses = popupPresses_;
    for (;;) {
        // While the account is being deleted, the server may no longer know the player, before this device
        // gets the answer. So the check waits for the end of the deletion.
        while (!onlySeverCheck && !accountDeletion_.expired()) co_await NextFrame();
        if (Data().loginId != loginId) co_return false;
        const auto reply = co_await Post("api/Common/verifyNetworkStateEX", form, timeout);
        const std::shared_ptr<Document> answer = reply.value_or(nullptr);
        const std::optional<int> state = !answer ? std::nullopt : onlySeverCheck ? 1 : ReadState(*answer);
        if (Data().loginId != loginId) co_return false;
        if (!onlySeverCheck && !accountDeletion_.expired()) continue;
        if (state) {
            const double outage = Clock::RealTime() - disconnectedAt_;
            if (!std::exchange(Data().isConnectNetwork, true) && outage > longestUnpaidOfflineTime)
                hooks.reconnected();
            if (connectionPopup_) hooks.closeMessage(connectionPopup_);
            if (*state != 1) ReturnToStartScene(*this, *state);
            co_await NextFrame();
            co_return *state == 1;
        }
        // After the player has closed the popup, it comes back at the third failure.
        if (std::exchange(presses, popupPresses_) != popupPresses_) failuresUntilPopup = 3;
        if (--failuresUntilPopup <= 0) ShowConnectionPopup();
        co_await RealSeconds(retryAfter);
    }
}

/// Opens the popup that all waiting checks share. They go on without it while another popup is open.
void DataUpdateManager::ShowConnectionPopup() {
    if (std::exchange(Data().isConnectNetwork, false)) disconnectedAt_ = Clock::RealTime();
    if (connectionPopup_ || !hooks.showMessage) return;
    connectionPopup_ =
        hooks.showMessage(Message::GetMessage("CONECT_ERROR"), Callback<>(this, [this] { ++popupPresses_; }));
}
