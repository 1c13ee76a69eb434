#pragma once

#include "net/Envelope.h"
#include "net/Reply.h"

#include <functional>
#include <string>
#include <type_traits>

/// One request to the game server, written like its line in the server's list of calls:
///
///     Request("api/Orvan/OrvanLevelUpEX")
///         .Player().Add("orvan_level", level).Balance("gold", gold)
///         .OnSuccess([](Reply& reply) { reply.Replace(DataManager::Ins().p_orvan); })
///         .Report(end, 0);
///
/// The frame does what all calls share: the network check before, the envelope, the wait, opening and reading
/// the reply, and it releases the click block and the busy flags on every way out.
class ServerCall {
public:
    explicit ServerCall(std::string endpoint);

    // ---- the form, its keys in this order
    /// "player_uid", with which most forms begin.
    ServerCall& Player();
    ServerCall& Add(const char* key, int value);
    ServerCall& Add(const char* key, const std::string& value);
    ServerCall& Add(const char* key, const Form& list);
    /// A big number travels as its decimal text,
    ServerCall& Add(const char* key, const BigInteger& value);
    /// and a balance once more in short form, under "log_" and its key.
    ServerCall& Balance(const char* key, const BigInteger& balance);
    ServerCall& Balance(const char* key, const BigInteger& balance, const char* logKey);
    /// "server_state", the server chosen at sign-in: most guild calls send it.
    ServerCall& ServerState();
    /// For values that must be as they are when the form is sent, not when the call was made.
    ServerCall& WhenSent(std::function<void(ServerCall&)> fill) { return onSend = std::move(fill), *this; }

    // ---- while it runs
    /// Nothing can be tapped until the end callback is due.
    ServerCall& BlockClicks() { return blocksClicks = true, *this; }
    /// The same, but whoever is called back lifts the block.
    ServerCall& BlockClicksUntilReceiver() { return receiverUnblocks = true, BlockClicks(); }
    /// Held from now until the end callback is due; the caller has looked at the flag.
    ServerCall& Hold(bool& flag) { return heldFlag = &flag, *this; }
    /// One at a time: while another one runs, `refused` is called back instead.
    ServerCall& OneAtATime(bool& flag, std::function<void()> refused) {
        return runningFlag = &flag, onRefused = std::move(refused), *this;
    }
    /// Tried again, a second later, until there is an answer.
    ServerCall& UntilAnswered() { return repeats = true, *this; }

    // ---- the reply
    /// Older calls answer under "RT".
    ServerCall& CodeIn(const char* key) { return codeKey = key, *this; }
    /// The answer is a success by itself.
    ServerCall& WithoutCode() { return codeKey = nullptr, *this; }
    /// What the reply changes when its code is 1,
    ServerCall& OnSuccess(std::function<void(Reply&)> read) { return onSuccess = std::move(read), *this; }
    /// and whatever its code.
    ServerCall& OnReply(std::function<void(Reply&)> read) { return onReply = std::move(read), *this; }

    // ---- the end; one of these sends the call
    /// Calls back with the result code, or with `lost` when there was no readable answer.
    void Report(Call<int> end, int lost);
    /// For other callbacks: what to do with an answer, once it is applied, and what without one.
    void Report(std::function<void(int code)> answered, std::function<void()> lost);
    /// Calls back after the answer, or in any case.
    void ReportAnswer(Call<> end);
    void ReportEnd(Call<> end);
    /// Nobody waits for it.
    void Send();

    std::string endpoint;
    std::shared_ptr<Form> form;
    BigInteger goldBefore; // see Reply
    BigInteger elixirBefore;
    bool blocksClicks = false;
    bool receiverUnblocks = false;
    bool repeats = false;
    bool* heldFlag = nullptr;
    bool* runningFlag = nullptr;
    const char* codeKey = "rt_type";
    std::function<void(ServerCall&)> onSend;
    std::function<void()> onRefused;
    std::function<void(Reply&)> onSuccess;
    std::function<void(Reply&)> onReply;
    std::function<void(int code)> onAnswered;
    std::function<void()> onLost;
};

inline ServerCall Request(std::string endpoint) { return ServerCall(std::move(endpoint)); }
