#pragma once

#include "server/Guild.h"
#include "server/Host.h"

#include <condition_variable>

namespace Server {

/// What is to go wrong with the requests to an endpoint.
struct Fault {
    double delay = 0;         // seconds before the answer
    bool isHeld = false;      // the answer is ready, but waits until the endpoint gets another fault or none
    bool isReplyLost = false; // the request is carried out, and then the connection breaks off
    bool isRequestLost = false; // the connection breaks off
    int status = 0;             // an HTTP error status in place of the answer
    bool garbage = false;       // an answer that isn't encrypted
    std::string missingTable;   // an answer that lacks this list
    Json lists;                 // lists that replace the answer's own
    std::optional<int> refusal; // an answer with this result code, without the player's rows; nothing changes
    bool keepsRows = false;     // the refusal has the rows of a success
    bool isDryRun = false;      // the right answer, but nothing changes
};

/// The game server, with faults on demand and a record of what it received.
class TestHost {
public:
    explicit TestHost(Options options)
        : chat_(options.data / "chat.sqlite")
        , host_(WithHooks(std::move(options))) {}
    ~TestHost() { StartOver(); } // releases the answers that are held

    std::filesystem::path SettingsFile() const { return host_.SettingsFile(); }
    /// Changes a player's records without a request.
    void Change(int player_uid, const std::function<void(Account&)>& change) {
        host_.Change(player_uid, change);
    }
    /// Carries out an operation of the chat service without checking any rights.
    Json AskChat(const std::string& operation, const Json& form) {
        return ChatService(chat_).Answer(operation, form);
    }

    /// Lets an endpoint fail from now on, or work again with an empty fault. The chat's endpoints are
    /// "chat/OPERATION" and, for making channels, "chat/create".
    void SetFault(const std::string& endpoint, Fault fault) {
        const std::lock_guard lock(mutex_);
        if (!fault.isHeld) held_.erase(endpoint);
        faults_[endpoint] = std::move(fault);
        faultsChanged_.notify_all();
    }
    /// Ends all faults, and forgets what was received.
    void StartOver() {
        const std::lock_guard lock(mutex_);
        faults_.clear();
        received_.clear();
        held_.clear();
        faultsChanged_.notify_all();
    }

    /// How many answers are being held back.
    int HeldAnswerCount() {
        const std::lock_guard lock(mutex_);
        return int(held_.size());
    }
    /// How many requests the game's endpoints have had, all together.
    int RequestCount() {
        const std::lock_guard lock(mutex_);
        int count = 0;
        for (const auto& [endpoint, received] : received_)
            if (endpoint.starts_with("api/")) count += received.count;
        return count;
    }
    /// How many requests an endpoint has had, and the last form that got through, with its answer.
    struct Received {
        int count = 0;
        Json form;
        Json reply;
    };
    Received ReceivedBy(const std::string& endpoint) {
        const std::lock_guard lock(mutex_);
        return received_[endpoint];
    }

private:
    Options WithHooks(Options options) {
        options.respond = std::bind_front(&TestHost::Respond, this);
        options.carryOut = std::bind_front(&TestHost::CarryOut, this);
        return options;
    }

    Response Respond(const std::string& endpoint, const Request& request,
                     const std::function<std::string()>& answer) {
        const Fault fault = Receive(endpoint, request);
        std::this_thread::sleep_for(std::chrono::duration<double>(fault.delay));
        Response response;
        if (fault.isReplyLost) answer();
        if (fault.status)
            response.status = fault.status;
        else if (fault.isRequestLost || fault.isReplyLost)
            response.isCutOff = true;
        else
            response.body = fault.garbage ? "<html>It works!</html>" : answer();
        if (fault.isHeld) HoldBack(endpoint);
        return response;
    }

    /// Counts a request, and returns what is to go wrong with it.
    Fault Receive(const std::string& endpoint, const Request& request) {
        const std::lock_guard lock(mutex_);
        Received& received = received_[endpoint];
        ++received.count;
        if (endpoint.starts_with("chat/")) received.form = Json::parse(request.body, nullptr, false);
        return faults_[endpoint];
    }

    void HoldBack(const std::string& endpoint) {
        std::unique_lock lock(mutex_);
        if (!faults_[endpoint].isHeld) return;
        held_.insert(endpoint);
        faultsChanged_.wait(lock, [&] { return !held_.contains(endpoint); });
    }

    bool CarryOut(const std::string& endpoint, Account& account, const Json& form, Reply& reply) {
        std::unique_lock lock(mutex_);
        const Fault fault = faults_[endpoint];
        lock.unlock();

        Reply unchanged; // refusals by the guild's endpoints show the guild as it is
        if (fault.refusal) AddGuild(account, unchanged);
        bool isCarriedOut = Endpoints::CarryOut(endpoint, account, form, reply);
        for (const char* code : {"rt_type", "RT"}) {
            if (!fault.refusal || !reply.lists.contains(code)) continue;
            reply.lists[code].at(0) = *fault.refusal;
            if (isCarriedOut && !fault.keepsRows) RemovePlayerRows(reply.lists, unchanged.lists);
            isCarriedOut = false;
        }
        if (fault.lists.is_object()) reply.lists.update(fault.lists);
        reply.lists.erase(fault.missingTable);

        lock.lock();
        received_[endpoint].form = form;
        received_[endpoint].reply = reply.lists;
        return isCarriedOut && !fault.isDryRun;
    }

    /// Takes the player's rows out of the reply to a request that was made to fail, as they show a change
    /// that won't be saved.
    static void RemovePlayerRows(Json& lists, const Json& guild) {
        Json refusal = lists.contains("b_guild_system") ? guild : Json::object();
        for (const auto& [name, list] : lists.items())
            if (!name.starts_with("p_") && !name.starts_with("r_")) refusal[name] = list;
        lists = std::move(refusal);
    }

    const std::filesystem::path chat_;
    std::mutex mutex_;
    std::map<std::string, Fault> faults_;
    std::map<std::string, Received> received_;
    std::multiset<std::string> held_; // by endpoint
    std::condition_variable faultsChanged_;
    Host host_; // declared last, as its answers need everything else
};

} // namespace Server
