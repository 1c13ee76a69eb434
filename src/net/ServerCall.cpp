#include "net/ServerCall.h"

#include "core/state/ClickBlock.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "core/state/RequestTurn.h"
#include "core/state/ServerWait.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"

#include <nlohmann/json.hpp>

// ---- what a request consists of

ServerCall::ServerCall(std::string endpoint)
    : endpoint(std::move(endpoint))
    , form(std::make_shared<Form>(Form::object()))
    , loginId(Data().loginId)
    , checksOnlyServer(Scenes::Current() == "StartScene") {}

ServerCall& ServerCall::Add(std::string_view key, int value) { return (*form)[key] = value, *this; }
ServerCall& ServerCall::Add(std::string_view key, const std::string& value) {
    return (*form)[key] = value, *this;
}
ServerCall& ServerCall::Add(std::string_view key, const Form& list) { return (*form)[key] = list, *this; }

ServerCall& ServerCall::Add(std::string_view key, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards) {
    Form list = Form::array();
    for (const auto& reward : rewards) {
        const std::string line = "/" + std::string(key) + "/" + std::to_string(list.size());
        list.push_back(ToJson(reward));
        const auto amount = BigInteger::Parse(reward.reward_amount);
        if (!amount || CheckDBItem(reward.reward_id)) continue;
        totals.Add(line + "/reward_amount", {reward.reward_id, *amount}, Totals::Digits);
        totals.Add(line + "/log_reward_amount", {reward.reward_id, *amount}, Totals::ShortForm);
    }
    return Add(key, list);
}

ServerCall& ServerCall::Player() { return Add("player_uid", Data().p_account->player_uid); }

ServerCall& ServerCall::Add(std::string_view key, const BigInteger& value) { return Add(key, value.Text()); }

ServerCall& ServerCall::Add(std::string_view key, const ItemTotal& total) {
    totals.Add("/" + std::string(key), total, Totals::Digits);
    return Add(key, total.amount);
}

ServerCall& ServerCall::AddLogText(std::string_view key, const ItemTotal& total) {
    totals.Add("/" + std::string(key), total, Totals::ShortForm);
    return Add(key, Num::MarkNum(total.amount));
}

ServerCall& ServerCall::Balance(std::string_view key, const ItemTotal& total) {
    return Balance(key, total, "log_" + std::string(key));
}

ServerCall& ServerCall::Balance(std::string_view key, const ItemTotal& total, std::string_view logKey) {
    return Add(key, total).AddLogText(logKey, total);
}

ServerCall& ServerCall::Balances(std::initializer_list<std::pair<std::string_view, ItemTotal>> all) {
    for (const auto& [key, total] : all) Add(key, total);
    for (const auto& [key, total] : all) AddLogText("log_" + std::string(key), total);
    return *this;
}

ServerCall& ServerCall::ServerState() { return Add("server_state", Preferences::GetInt("loginServer")); }

ServerCall& ServerCall::After(ServerCall other) {
    before = std::make_shared<ServerCall>(std::move(other));
    return *this;
}

void ServerCall::Send(Callback<int> end, int lost) {
    Send([end](int code) { end(code); }, [end, lost] { end(lost); });
}

void ServerCall::Send(std::function<void(int code)> answered, std::function<void()> lost,
                      std::function<void()> unknown) {
    onAnswered = std::move(answered);
    onLost = std::move(lost);
    onUnknown = unknown ? std::move(unknown) : onLost;
    Send();
}

void ServerCall::SendForAnswer(Callback<> end) {
    Send([end](int) { end(); }, {});
}

void ServerCall::SendForAnswer(Callback<int> end) {
    Send([end](int code) { end(code); }, {});
}

void ServerCall::SendForEnd(Callback<> end) {
    Send([end](int) { end(); }, [end] { end(); });
}

void ServerCall::Send() { DataUpdateManager::Ins().Send(std::move(*this)); }

// ---- what all requests share

bool ServerCall::UpdateForm() {
    if (onSend) onSend(*this);
    if (std::ranges::any_of(dropConditions, [](const auto& holds) { return holds(); })) return false;
    return totals.Update(*form);
}

bool ServerCall::Read(const Document& document) {
    try {
        Reply reply(document, codeKey);
        reply.sentAt = sentAt;
        reply.earnedWhenSent = earnedWhenSent;
        for (const auto& read : onReply) read(reply);
        reply.Commit();
        code = reply.Code();
        return true;
    } catch (const std::exception& failure) {
        LogError(endpoint + ": " + failure.what());
        return false;
    }
}

void DataUpdateManager::Send(ServerCall call) {
    if (call.busyFlag && *call.busyFlag) {
        if (const auto& callback = call.failsIfBusy ? call.onLost : call.onRefused) callback();
        return;
    }
    Start(Run(std::make_shared<ServerCall>(std::move(call))));
}

Routine DataUpdateManager::Run(std::shared_ptr<ServerCall> call) {
    const auto pending = pendingCalls_;
    std::unique_ptr<bool, decltype([](bool* flag) { *flag = false; })> busy(call->busyFlag);
    if (busy) *busy = true;
    std::optional<ServerWait> wait;
    if (call->isAwaited) wait.emplace();
    std::optional<ClickBlock> clicks;
    if (call->blocksClicks) clicks.emplace();
    if (call->before) co_await Run(call->before);

    Delivery end = Delivery::Outdated;
    std::optional<RequestTurn> turn; // held until the end callback, which may change balances too, has run
    for (bool goesOn = true, isRepeat = false; goesOn; isRepeat = true) {
        if (isRepeat) {
            turn.reset(); // lets the others in the queue go first
            co_await RealSeconds(1);
            if (call->IsAbandoned()) co_return;
        }
        if (call->takesTurn) turn.emplace(isRepeat);
        while (turn && !turn->HasCome() && !call->IsAbandoned()) co_await NextFrame();
        // If Deliver has thrown, it would throw again: there is no repeat.
        end = (co_await Deliver(call)).value_or(Delivery::Outdated);
        goesOn = (end == Delivery::Lost && call->repeatsLost) ||
                 (end == Delivery::Unknown && call->repeatsUnknown);
    }
    if (end == Delivery::Abandoned) co_return;

    busy.reset();
    clicks.reset();
    const bool isRefused = call->refusedAsLost && call->code != 1;
    if (end == Delivery::Answered && !isRefused) {
        if (call->onAnswered) call->onAnswered(call->code);
    } else if (const auto& callback = end == Delivery::Unknown ? call->onUnknown : call->onLost) {
        callback();
    }
}
