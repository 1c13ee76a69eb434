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
///         .Report(end, 0);
///
/// The frame does what all calls share: the network check before, the envelope, the wait, opening and reading
/// the reply, finding out what became of a request without one (Delivery), sending again what never arrived,
/// and it releases the click block and the busy flags on every way out. Calls go one at a time (RequestTurn)
/// unless they say otherwise, and their totals follow the balances until they are sent (Totals).
class ServerCall {
public:
    explicit ServerCall(std::string endpoint);

    // ---- the form, its keys in this order
    /// "player_uid", with which most forms begin.
    ServerCall& Player();
    ServerCall& Add(std::string_view key, int value);
    ServerCall& Add(std::string_view key, const std::string& value);
    ServerCall& Add(std::string_view key, const Form& list);
    /// A big number travels as its decimal text.
    ServerCall& Add(std::string_view key, const BigInteger& value);
    /// A total,
    ServerCall& Add(std::string_view key, const ItemTotal& total);
    /// and the same once more in short form, under "log_" and its key.
    ServerCall& Balance(std::string_view key, const ItemTotal& total);
    ServerCall& Balance(std::string_view key, const ItemTotal& total, std::string_view logKey);
    /// Several totals: first all of them, then their short forms.
    ServerCall& Balances(std::initializer_list<std::pair<std::string_view, ItemTotal>> totals);
    /// Only the short form, where it stands apart from its total.
    ServerCall& Log(std::string_view key, const ItemTotal& total);
    /// Reward lines: totals, but for the items that the server counts itself.
    ServerCall& Add(std::string_view key, const std::vector<Model::ADD_MAIL_LIST_TABLE>& rewards);
    /// "server_state", the server chosen at sign-in: most guild calls send it.
    ServerCall& ServerState();
    /// For values that must be as they are when the form is sent, not when the call was made.
    ServerCall& WhenSent(std::function<void(ServerCall&)> fill) { return onSend = std::move(fill), *this; }

    // ---- while it runs
    /// Another call that runs first. This one follows whatever became of it.
    ServerCall& After(ServerCall other);
    /// Waits for no other call, and no other for this one. Its reply must change nothing of the player's or
    /// the guild's, or else one that comes late puts older rows in the place of newer ones.
    ServerCall& OutOfTurn() { return takesTurn = false, *this; }
    /// The price is that of a raise from this level. If the player has another one when the call's turn has
    /// come, it ends as if it had got lost.
    ServerCall& RaisesFrom(int level, std::function<int()> levelNow) {
        return DroppedWhen([level, levelNow = std::move(levelNow)] { return levelNow() != level; });
    }
    /// The same for other reasons not to send it any more.
    ServerCall& DroppedWhen(std::function<bool()> outdated) {
        return isOutdated = std::move(outdated), *this;
    }
    /// Nothing can be tapped until the end callback is due.
    ServerCall& BlockClicks() { return blocksClicks = true, *this; }
    /// Holds a flag from now until the end callback is due. While another call holds it, this one is dropped,
    /// or `refused` is run in its place.
    ServerCall& DroppedIfBusy(bool& flag, std::function<void()> refused = {}) {
        return busyFlag = &flag, onRefused = std::move(refused), *this;
    }
    /// The same, but while another call holds the flag, this one ends as if it had got lost.
    ServerCall& FailsIfBusy(bool& flag) { return busyFlag = &flag, failsIfBusy = true, *this; }
    /// Tried again until there is an answer.
    ServerCall& UntilAnswered() { return repeatsLost = repeatsUnknown = true, *this; }
    /// Tried again until it has arrived. Where nobody can say whether it was carried out, a repeat might add
    /// the same twice.
    ServerCall& UntilArrived() { return repeatsLost = true, *this; }
    /// Hands out the question that finds out what became of it, for when the program ends meanwhile.
    ServerCall& KeepQuestion(std::function<void(const std::string& question)> keep) {
        return onQuestion = std::move(keep), *this;
    }
    /// The server no longer knows the player afterwards.
    ServerCall& EndsAccount() { return endsAccount = true, *this; }

    // ---- the reply
    /// Older calls answer under "RT".
    ServerCall& CodeIn(const char* key) { return codeKey = key, *this; }
    /// The answer is a success by itself.
    ServerCall& WithoutCode() { return codeKey = nullptr, *this; }
    /// Whoever waits hears of a refusal as of a lost answer.
    ServerCall& RefusedAsLost() { return refusedAsLost = true, *this; }
    /// What the reply changes when its code is 1,
    ServerCall& OnSuccess(std::function<void(Reply&)> read) { return onSuccess = std::move(read), *this; }
    /// or whatever its code.
    ServerCall& OnReply(std::function<void(Reply&)> read) { return onReply = std::move(read), *this; }
    /// Some codes tell more than success: what the reply changes when its code is above 0.
    ServerCall& OnPositive(std::function<void(Reply&)> read) {
        return OnReply([read = std::move(read)](Reply& reply) {
            if (reply.Code() > 0) read(reply);
        });
    }

    // ---- the end; one of these sends the call
    /// Calls back with the result code, or with `lost` when there was no readable answer.
    void Report(Call<int> end, int lost);
    /// For other callbacks: what to do with an answer, once it is applied, and what without one. `unknown`
    /// takes the place of `lost` where the request may have been carried out all the same.
    void Report(std::function<void(int code)> answered, std::function<void()> lost,
                std::function<void()> unknown = {});
    /// Calls back with what `read` makes of the reply; with an empty one when there was no readable answer.
    template <class T> void ReportRead(Call<T> end, std::function<std::type_identity_t<T>(Reply&)> read) {
        const auto made = ReadInto<T>(std::move(read));
        Report([=](int) { end(*made); }, [=] { end({}); });
    }
    /// The same after the result code.
    template <class T>
    void ReportRead(Call<int, T> end, int lost, std::function<std::type_identity_t<T>(Reply&)> read) {
        const auto made = ReadInto<T>(std::move(read));
        Report([=](int code) { end(code, *made); }, [=] { end(lost, {}); });
    }
    /// Calls back after the answer, or in any case.
    void ReportAnswer(Call<> end);
    void ReportAnswer(Call<int> end);
    void ReportEnd(Call<> end);
    /// Nobody waits for it.
    void Send();

    // ---- for the frame
    /// Whether the player who made it has left.
    bool IsOver() const { return login != Data().login; }
    /// Brings the form up to date. False when the call has been overtaken by those before it.
    bool GetReady();
    /// Reads the whole reply, then changes the player's state. False when it is unreadable.
    bool Read(const Document& document);

    std::string endpoint;
    std::shared_ptr<Form> form;
    Totals totals;
    bool takesTurn = true;
    std::function<bool()> isOutdated;
    std::string login;     // with which the player made the call
    bool checksOnlyServer; // and not whether the player may go on
    bool endsAccount = false;
    bool blocksClicks = false;
    bool repeatsLost = false;
    bool repeatsUnknown = false;
    bool* busyFlag = nullptr;
    bool failsIfBusy = false;
    const char* codeKey = "rt_type";
    bool refusedAsLost = false;
    std::shared_ptr<ServerCall> before;
    std::function<void(ServerCall&)> onSend;
    std::function<void(const std::string& question)> onQuestion;
    std::function<void()> onRefused;
    std::function<void(Reply&)> onSuccess;
    std::function<void(Reply&)> onReply;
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
