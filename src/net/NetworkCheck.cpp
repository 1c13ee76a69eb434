#include "core/state/EventManager.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"

#include <nlohmann/json.hpp>

static Form CheckForm(bool onlyServer) {
    Form form;
    form["pi"] = onlyServer ? 0 : Data().p_account->player_uid;
    form["pw"] = onlyServer ? "" : Device::Account();
    const auto store = Define::Ins().store_type;
    form["store_type"] = store == State::STORE_TYPE::EDITOR ? "" : State::Name(store);
    return form;
}

/// The server's word on whether this player may go on: 1 is yes. None when it can't be read.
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

/// The player is in use on another device, banned, or the server is closed: the start scene says which.
static void SendBack(DataUpdateManager& sender, int state) {
    if (Scenes::Current() == "StartScene") return; // another check was faster
    Data().serviceState = state;
    hooks.endLoading();
    Post(BACK_TO_START, &sender, {});
    sender.MoveStart();
}

Task<bool> DataUpdateManager::GetNetworkState(bool onlySeverCheck) {
    constexpr double timeout = 5, retryAfter = 2.5;
    const Form form = CheckForm(onlySeverCheck);
    const std::string login = Data().login;
    double patience = 2; // of silence before the popup, in seconds
    int presses = popupPresses_;
    for (;;) {
        // The server might already know nothing of the player, and neither need the device know why.
        while (!onlySeverCheck && !accountEnds_.expired()) co_await NextFrame();
        if (Data().login != login) co_return false;
        const auto reply = co_await Post("api/Common/verifyNetworkStateEX", form, timeout);
        const std::shared_ptr<Document> answer = reply.value_or(nullptr);
        const std::optional<int> state = !answer ? std::nullopt : onlySeverCheck ? 1 : ReadState(*answer);
        if (Data().login != login) co_return false;
        if (!onlySeverCheck && !accountEnds_.expired()) continue;
        if (state) {
            if (!std::exchange(Data().isConnectNetwork, true)) hooks.reconnected();
            if (connectionPopup_) hooks.closeMessage(connectionPopup_);
            if (*state != 1) SendBack(*this, *state);
            co_await NextFrame();
            co_return *state == 1;
        }
        if (std::exchange(presses, popupPresses_) != popupPresses_) patience = 5;
        patience -= retryAfter;
        if (patience < 0) ShowConnectionPopup();
        co_await RealSeconds(retryAfter);
    }
}

/// All checks under way share one popup. They don't depend on it: another popup may be open.
void DataUpdateManager::ShowConnectionPopup() {
    Data().isConnectNetwork = false;
    if (connectionPopup_ || !hooks.showMessage) return;
    connectionPopup_ =
        hooks.showMessage(Message::GetMessage("CONECT_ERROR"), Call<>(this, [this] { ++popupPresses_; }));
}
