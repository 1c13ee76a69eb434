#pragma once

#include "net/Envelope.h"
#include "net/Reply.h"
#include "net/Totals.h"

#include <functional>
#include <string>
#include <type_traits>

/// One request to the game server, written like its line in the server's list of calls:
///
///     Request("api/Orvan/OrvanLevelUpEX")
///         .Player().Add("orvan_level", level).Balance("gold", {Item::Gold, gold})
///         .OnSuccess([](Reply& reply) { reply.Replace(Data().p_orvan); })
///         .Send(end, 0);
///
/// DataUpdateManager does what all requests share: it checks the network, encrypts and posts the form, waits,
/// reads the reply, finds out what became of a request without one (Delivery), sends again what never
/// arrived, and releases the click block and the busy flags, however the request ends.
///
/// Requests are sent one at a time (RequestTurn) unless they are Concurrent. While a request waits, its
/// totals follow the balances (Totals).
class ServerCall {
public:
    explicit ServerCall(std::string endpoint);

    // ---- the form, its keys in this order
    /// Adds "player_uid", with which most forms begin.
    ServerCall& Player();
    ServerCall& Add(std::string_view key, int value);
    ServerCall& Add(std::string_view key, const std::string& value);
    ServerCall& Add(std::string_view key, const Form& list);
    /// Adds a big number as its decimal text.
    ServerCall& Add(std::string_view key, const BigInteger& value);
    /// Adds the new total of an item, which follows the item's balance until the form is sent.
    ServerCall& Add(std::string_view key, const ItemTotal& total);
    /// Adds a total, and its short form under the same key with "log_" in front, or under `logKey`.
    ServerCall& Balance(std::string_view key, const ItemTotal& total);
    ServerCall& Balance(std::string_view key, const ItemTotal& total, std::string_view logKey);
    /// Adds several totals: first all of them, then their short forms.
    ServerCall& Balances(std::initializer_list<std::pair<std::string_view, ItemTotal>> totals);
    /// Adds only the short form of a total, for forms in which the two aren't side by side.
    ServerCall& AddLogText(std::string_view key, const ItemTotal& total);
    /// Adds reward lines. Their amounts are totals, except for items that the server counts itself.
    ServerCall& Add(std::string_view key, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards);
    /// Adds "server_state", the server chosen at sign-in, which most guild requests send.
    ServerCall& ServerState();
    /// Runs `fill` right before each sending, to add values that must be up to date then.
    ServerCall& WhenSent(std::function<void(ServerCall&)> fill) { return onSend = std::move(fill), *this; }

    // ---- while it runs
    /// Sends another request first. This request follows even if the other one was lost.
    ServerCall& After(ServerCall other);
    /// Sends the request without queueing. Its reply must change nothing of the player's or the guild's, or
    /// else one that comes late replaces newer rows with older ones.
    ServerCall& Concurrent() { return takesTurn = false, *this; }
    /// Names the level that the request raises, as its price is only right for that. If the player's level is
    /// another one right before the sending, the request isn't sent and ends as if it had got lost.
    ServerCall& RaisesFrom(int level, std::function<int()> levelNow) {
        return DroppedWhen([level, levelNow = std::move(levelNow)] { return levelNow() != level; });
    }
    /// For a purchase whose price or limit is that of today. If the day is over right before the sending, the
    /// request isn't sent and ends as if it had got lost.
    ServerCall& OnlyToday() {
        return DroppedWhen([end = Data().p_reset->reset_time] { return end <= ServerNow(); });
    }
    /// If `outdated` is true right before the sending, the request isn't sent and ends as if it had got lost.
    ServerCall& DroppedWhen(std::function<bool()> outdated) {
        return dropConditions.push_back(std::move(outdated)), *this;
    }
    /// For what the game sends by itself. The player doesn't wait for the answer, so that no spinner shows.
    ServerCall& InBackground(bool isBackground = true) { return isAwaited = !isBackground, *this; }
    /// Nothing can be tapped until the end callback is due.
    ServerCall& BlockClicks() { return blocksClicks = true, *this; }
    /// Sets the flag until the end callback is due. If another request has set it already, this one is
    /// dropped, and `refused` runs in place of the end callback.
    ServerCall& DroppedIfBusy(bool& flag, std::function<void()> refused = {}) {
        return busyFlag = &flag, onRefused = std::move(refused), *this;
    }
    /// Sets the flag until the end callback is due. If another request has set it already, this one ends as
    /// if it had got lost.
    ServerCall& FailsIfBusy(bool& flag) { return busyFlag = &flag, failsIfBusy = true, *this; }
    /// Repeats the request until there is an answer.
    ServerCall& UntilAnswered() { return repeatsLost = repeatsUnknown = true, *this; }
    /// Repeats the request until it has arrived, but not when nobody can say whether it was carried out: a
    /// repeat might add the same twice.
    ServerCall& UntilArrived() { return repeatsLost = true, *this; }
    /// Calls `save`, right before each sending, with the key by which the server can be asked what became of
    /// the request. If the program ends before the reply comes, the next start can ask with it.
    ServerCall& SaveRequestKey(std::function<void(const std::string& requestKey)> save) {
        return onRequestKey = std::move(save), *this;
    }
    /// Marks the request after which the server no longer knows the player.
    ServerCall& DeletesAccount() { return deletesAccount = true, *this; }

    // ---- the reply
    /// Sets the key of the result code in the reply: "RT" for older requests, "rt_type" unless set.
    ServerCall& CodeIn(const char* key) { return codeKey = key, *this; }
    /// Counts any readable answer as a success: the reply has no result code.
    ServerCall& WithoutCode() { return codeKey = nullptr, *this; }
    /// Reports a refusal like a lost answer.
    ServerCall& RefusedAsLost() { return refusedAsLost = true, *this; }
    /// Runs `read` on the reply whatever its code. The readers run in the order in which they were added.
    ServerCall& OnReply(std::function<void(Reply&)> read) {
        return onReply.push_back(std::move(read)), *this;
    }
    /// Runs `read` on a reply whose code is 1, to apply what it changes.
    ServerCall& OnSuccess(std::function<void(Reply&)> read) {
        return OnReply([read = std::move(read)](Reply& reply) {
            if (reply.Code() == 1) read(reply);
        });
    }
    /// Runs `read` on a reply whose code is above 0. Some replies have a number for a code, such as the uid
    /// of a battle.
    ServerCall& OnPositive(std::function<void(Reply&)> read) {
        return OnReply([read = std::move(read)](Reply& reply) {
            if (reply.Code() > 0) read(reply);
        });
    }

    // ---- the end; one of these sends the request
    /// Sends the request. Calls back with the result code, or with `lost` when there was no readable answer.
    void Send(Callback<int> end, int lost);
    /// Sends the request. Runs `answered` once the reply is applied, `lost` when there was no readable
    /// answer, and `unknown`, if there is one, when the request may have been carried out all the same.
    void Send(std::function<void(int code)> answered, std::function<void()> lost,
              std::function<void()> unknown = {});
    /// Sends the request. Calls back with what `read` makes of the reply, or with an empty value when there
    /// was no readable answer.
    template <class T>
    void SendAndRead(Callback<T> end, std::function<std::type_identity_t<T>(Reply&)> read) {
        const auto made = ReadInto<T>(std::move(read));
        Send([=](int) { end(*made); }, [=] { end({}); });
    }
    /// Sends the request. Calls back with the result code and what `read` makes of the reply, or with `lost`
    /// and an empty value when there was no readable answer.
    template <class T>
    void SendAndRead(Callback<int, T> end, int lost, std::function<std::type_identity_t<T>(Reply&)> read) {
        const auto made = ReadInto<T>(std::move(read));
        Send([=](int code) { end(code, *made); }, [=] { end(lost, {}); });
    }
    /// Sends the request. Calls back only when there was a readable answer.
    void SendForAnswer(Callback<> end);
    void SendForAnswer(Callback<int> end);
    /// Sends the request. Calls back whether there was an answer or not.
    void SendForEnd(Callback<> end);
    /// Sends the request without a callback.
    void Send();

    // ---- for DataUpdateManager
    /// Whether the login under which the request was made has ended.
    bool IsAbandoned() const { return loginId != Data().loginId; }
    /// Brings the form up to date. False when earlier requests have spent the price or raised the level.
    bool UpdateForm();
    /// Reads the whole reply, then changes the player's state. False when it is unreadable.
    bool Read(const Document& document);

    std::string endpoint;
    std::shared_ptr<Form> form;
    Totals totals;
    bool takesTurn = true;
    std::vector<std::function<bool()>> dropConditions; // any of them suffices
    std::string loginId;                               // under which the request was made
    bool checksOnlyServer; // the network check doesn't ask whether the player may go on
    bool deletesAccount = false;
    bool isAwaited = true; // by the player
    bool blocksClicks = false;
    bool repeatsLost = false;
    bool repeatsUnknown = false;
    bool* busyFlag = nullptr;
    bool failsIfBusy = false;
    const char* codeKey = "rt_type";
    bool refusedAsLost = false;
    std::shared_ptr<ServerCall> before;
    std::function<void(ServerCall&)> onSend;
    std::function<void(const std::string& requestKey)> onRequestKey;
    std::function<void()> onRefused;
    std::vector<std::function<void(Reply&)>> onReply;
    std::function<void(int code)> onAnswered;
    std::function<void()> onLost;
    std::function<void()> onUnknown;
    double sentAt = 0;
    Earnings earnedWhenSent;
    int code = 0; // of the answer

private:
    template <class T> std::shared_ptr<T> ReadInto(std::function<T(Reply&)> read) {
        auto made = std::make_shared<T>();
        OnReply([made, read = std::move(read)](Reply& reply) { *made = read(reply); });
        return made;
    }
};

inline ServerCall Request(std::string endpoint) { return ServerCall(std::move(endpoint)); }
