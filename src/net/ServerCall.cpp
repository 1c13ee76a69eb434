#include "net/ServerCall.h"

#include "core/state/ClickBlock.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "core/state/RequestTurn.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"

#include <nlohmann/json.hpp>

// ---- what a call says of itself

ServerCall::ServerCall(std::string endpoint)
    : endpoint(std::move(endpoint))
    , form(std::make_shared<Form>(Form::object()))
    , login(DataManager::Ins().logins)
    , isOfStartScene(Scenes::Current() == "StartScene") {}

ServerCall& ServerCall::Add(const char* key, int value) { return (*form)[key] = value, *this; }
ServerCall& ServerCall::Add(const char* key, const std::string& value) { return (*form)[key] = value, *this; }
ServerCall& ServerCall::Add(const char* key, const Form& list) { return (*form)[key] = list, *this; }

ServerCall& ServerCall::Add(const char* key, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards) {
    Form list = Form::array();
    for (const auto& reward : rewards) {
        const std::string line = "/" + std::string(key) + "/" + std::to_string(list.size());
        list.push_back(ToJson(reward));
        const auto amount = BigInteger::Parse(reward.reward_amount);
        if (!amount || CheckDBItem(reward.reward_id)) continue;
        totals.Note(line + "/reward_amount", {reward.reward_id, *amount}, Totals::Digits);
        totals.Note(line + "/log_reward_amount", {reward.reward_id, *amount}, Totals::ShortForm);
    }
    return Add(key, list);
}

ServerCall& ServerCall::Player() { return Add("player_uid", DataManager::Ins().p_account->player_uid); }

ServerCall& ServerCall::Add(const char* key, const BigInteger& value) { return Add(key, value.Text()); }

ServerCall& ServerCall::Add(const char* key, const ItemTotal& total) {
    totals.Note("/" + std::string(key), total, Totals::Digits);
    return Add(key, total.amount);
}

ServerCall& ServerCall::Log(const char* key, const ItemTotal& total) {
    totals.Note("/" + std::string(key), total, Totals::ShortForm);
    return Add(key, Num::MarkNum(total.amount));
}

ServerCall& ServerCall::Balance(const char* key, const ItemTotal& total) {
    return Balance(key, total, ("log_" + std::string(key)).c_str());
}

ServerCall& ServerCall::Balance(const char* key, const ItemTotal& total, const char* logKey) {
    return Add(key, total).Log(logKey, total);
}

ServerCall& ServerCall::Balances(std::initializer_list<std::pair<const char*, ItemTotal>> all) {
    for (const auto& [key, total] : all) Add(key, total);
    for (const auto& [key, total] : all) Log(("log_" + std::string(key)).c_str(), total);
    return *this;
}

ServerCall& ServerCall::ServerState() { return Add("server_state", Preferences::GetInt("loginServer")); }

ServerCall& ServerCall::After(ServerCall other) {
    before = std::make_shared<ServerCall>(std::move(other));
    return *this;
}

void ServerCall::Report(Call<int> end, int lost) {
    Report([end](int code) { end(code); }, [end, lost] { end(lost); });
}

void ServerCall::Report(std::function<void(int code)> answered, std::function<void()> lost) {
    onAnswered = std::move(answered);
    onLost = std::move(lost);
    Send();
}

void ServerCall::ReportAnswer(Call<> end) {
    Report([end](int) { end(); }, {});
}

void ServerCall::ReportAnswer(Call<int> end) {
    Report([end](int code) { end(code); }, {});
}

void ServerCall::ReportEnd(Call<> end) {
    Report([end](int) { end(); }, [end] { end(); });
}

void ServerCall::Send() { DataUpdateManager::Ins().Send(std::move(*this)); }

// ---- the frame

/// Sets a flag for as long as it lives, or until released.
class FlagHeld {
public:
    explicit FlagHeld(bool* flag)
        : flag_(flag) {
        if (flag_) *flag_ = true;
    }
    FlagHeld(const FlagHeld&) = delete;
    ~FlagHeld() { Release(); }
    void Release() {
        if (bool* flag = std::exchange(flag_, nullptr)) *flag = false;
    }

private:
    bool* flag_;
};

/// Reads the whole reply, then changes the player's state. Gives the result code; none when the reply is
/// unreadable, which counts as a lost one.
static std::optional<int> Apply(const ServerCall& call, const Document& document, const Earnings& whenSent) {
    try {
        Reply reply(document, call.codeKey);
        reply.earnedWhenSent = whenSent;
        if (call.onReply) call.onReply(reply);
        if (call.onSuccess && reply.Code() == 1) call.onSuccess(reply);
        reply.Commit();
        return reply.Code();
    } catch (const std::exception& failure) {
        LogError(call.endpoint + ": " + failure.what());
        return std::nullopt;
    }
}

void DataUpdateManager::Send(ServerCall call) {
    if (call.heldFlag && *call.heldFlag) {
        if (call.onRefused) call.onRefused();
        return;
    }
    Start(Run(std::make_shared<ServerCall>(std::move(call))));
}

/// Brings the form up to date. False when the call has been overtaken by those before it.
static bool MakeReady(ServerCall& call) {
    if (call.onSend) call.onSend(call);
    if (call.isOutdated && call.isOutdated()) return false;
    return call.totals.Move(*call.form);
}

Routine DataUpdateManager::Run(std::shared_ptr<ServerCall> call) {
    const bool isSecond = call->runningFlag && *call->runningFlag;
    FlagHeld running(isSecond ? nullptr : call->runningFlag);
    FlagHeld held(call->heldFlag);
    std::optional<ClickBlock> clicks;
    if (call->blocksClicks) clicks.emplace();
    if (call->before) co_await Run(call->before);

    std::optional<int> code;
    std::optional<RequestTurn> turn; // lasts until the end callback, which may change balances too, has run
    do {
        if (call->takesTurn && !isSecond) turn.emplace();
        while (turn && !turn->HasCome()) co_await NextFrame();
        if (Data().logins != call->login) co_return;
        if (!(co_await GetNetworkState(call->isOfStartScene)).value_or(false)) co_return;
        if (isSecond || !MakeReady(*call)) break;
        const Earnings whenSent = Earnings::Now();
        const auto read = [&](const Document& answer) {
            code = Apply(*call, answer, whenSent);
            return code.has_value();
        };
        const auto end =
            co_await Deliver(call->endpoint, *call->form, call->takesTurn ? call->longestTurn : 0,
                             call->isOfStartScene || call->endsAccount, read);
        if (end == Delivery::Over) co_return;
        if (code || !call->pausesWhenLost) break;
        turn.reset();
        co_await RealSeconds(1);
    } while (call->repeats);

    if (call->refusedAsLost && code != 1) code.reset();
    running.Release();
    held.Release();
    clicks.reset();
    if (code && call->onAnswered) call->onAnswered(*code);
    if (!code && call->onLost) call->onLost();
}
