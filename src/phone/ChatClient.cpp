#include "phone/ChatClient.h"

#include "engine/Clock.h"
#include "engine/Http.h"
#include "engine/World.h"
#include "net/Define.h"
#include "phone/Answers.h"

#include <nlohmann/json.hpp>

static constexpr double chatTimeout = 8; // seconds, like the pauses between two polls
static constexpr double watchedPollPause = 0.5, idlePollPause = 3;

/// Reads a whole number. Throws for a floating-point one, which may be too large for any integer type.
static long Whole(const nlohmann::ordered_json& number) {
    return number.get_ref<const nlohmann::ordered_json::number_integer_t&>();
}

static std::vector<ChatClient::Message> ReadMessages(const nlohmann::ordered_json& answer) {
    std::vector<ChatClient::Message> messages;
    for (const auto& each : answer.at("messages"))
        messages.push_back({each.value("channel", ""), Whole(each.at("number")), each.at("content")});
    return messages;
}

ChatClient& ChatClient::Ins() { return Single<ChatClient>(); }
void ChatClient::OnCreate() { World::MakePersistent(object()); }

// ---- requests

Task<std::optional<std::string>> ChatClient::Post(std::string path, std::string body,
                                                  std::string credential) {
    const HttpHeaders headers = {"Content-Type: application/json", credential};
    const auto request = HttpPost(Define::Ins().chatAddress + path, std::move(body), headers, chatTimeout);
    co_await Until([request] { return request->Done(); });
    co_return request->error.empty() ? std::optional(request->text) : std::nullopt;
}

template <class T>
Routine ChatClient::Ask(std::string operation, Json form, T (*read)(const Json&),
                        Callback<std::optional<T>> end) {
    std::optional<std::string> answer;
    if (operation == "connect" ? PhoneAnswer("chat", "ok") == "ok" : isConnected_) {
        const std::string body = form.dump(-1, ' ', false, Json::error_handler_t::replace);
        answer = (co_await Post("chat/" + operation, body, "X-Chat-Pass: " + pass)).value_or(std::nullopt);
    } else {
        co_await NextFrame();
    }
    std::optional<T> result;
    try {
        if (answer) result = read(Json::parse(*answer));
    } catch (const Json::exception&) { // an unreadable answer counts as none
    }
    end(std::move(result));
}

Task<bool> ChatClient::CreateChannel(std::string name) {
    const std::string path = "v1/api/project/" + projectId_.value_or("") + "/channel";
    const std::string body = Json{{"name", name}, {"uniqueId", name}}.dump();
    const std::string key = "X-API-Key: " + Define::Ins().chatKey;
    co_return (co_await Post(path, body, key)).value_or(std::nullopt).has_value();
}

// ---- operations

void ChatClient::Connect(std::string memberId, Callback<std::optional<Member>> end) {
    StopRoutines();
    subscriptions_.clear();
    isConnected_ = isPolling_ = false;
    const auto read = [](const Json& answer) { return Member{answer.at("id"), answer.at("country")}; };
    const auto answered = [this, end](std::optional<Member> member) {
        isConnected_ = member.has_value();
        end(member);
        if (!isConnected_) return;
        Start(Poll());
        onConnected();
    };
    Start(Ask<Member>("connect", {{"project", projectId_.value_or("")}, {"member", memberId}}, read,
                      {this, answered}));
}

void ChatClient::LookUp(std::string name, Callback<std::optional<Channel>> end) {
    const auto read = [](const Json& answer) { return Channel{answer.at("id"), Whole(answer.at("newest"))}; };
    Start(Ask<Channel>("channel", {{"channel", name}}, read, end));
}

void ChatClient::GetMessages(std::string channelId, int count, Callback<Messages> end) {
    Start(
        Ask<std::vector<Message>>("history", {{"channel", channelId}, {"count", count}}, ReadMessages, end));
}

void ChatClient::Send(std::string channelId, std::string content, Callback<bool> end) {
    const auto read = [](const Json&) { return true; };
    const auto sent = [this, end](std::optional<bool> taken) {
        hasSent_ = true;
        end(taken.has_value());
    };
    Start(Ask<bool>("send", {{"channel", channelId}, {"content", content}}, read, {this, sent}));
}

void ChatClient::Translate(std::string text, std::string from, std::string to, Callback<Texts> end) {
    const auto read = [](const Json& answer) { return answer.at("translations").get<Texts::value_type>(); };
    Start(Ask<Texts::value_type>("translate", {{"text", text}, {"from", from}, {"to", to}}, read, end));
}

// ---- new messages

/// Asks for new messages again and again. The requests are short, as a game in fast time waits for all that
/// are under way. If one gets lost, the next brings its messages.
Routine ChatClient::Poll() {
    for (;;) {
        co_await Until([this, since = Clock::RealTime()] {
            const double pause = hasSent_ ? 0 : isWatched ? watchedPollPause : idlePollPause;
            return !subscriptions_.empty() && Clock::RealTime() >= since + pause;
        });
        hasSent_ = false;
        isPolling_ = true;
        co_await Ask<std::vector<Message>>("poll", {{"after", subscriptions_}}, ReadMessages,
                                           {this, &ChatClient::Deliver});
        isPolling_ = false;
    }
}

void ChatClient::Deliver(Messages messages) {
    if (!messages) return;
    for (const Message& message : *messages) {
        const auto channel = subscriptions_.find(message.channel); // none if unsubscribed meanwhile
        if (channel == subscriptions_.end() || message.number <= channel->second) continue;
        channel->second = message.number;
        onMessage(message);
    }
}
