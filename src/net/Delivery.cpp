#include "engine/Device.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/RandomText.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "net/PacketJob.h"

#include <nlohmann/json.hpp>

namespace {

struct Sent {
    std::shared_ptr<HttpRequest> request;
    DateTime time; // opens the answer
};

} // namespace

static Sent PostSealed(const std::string& endpoint, const Form& form, double timeout,
                       const std::string& number = "") {
    Packet packet;
    const DateTime time = Common::CallPacketContaner(packet, form);
    if (!number.empty()) packet.headers.push_back("Request-Number: " + number);
    return {HttpPost(Define::Ins().GetWebURL(endpoint), packet.body, packet.headers, timeout), time};
}

/// Throws when it can't be read.
static std::shared_ptr<Document> Open(const Sent& sent) {
    std::erase(sent.request->text, '"');
    return std::make_shared<Document>(Common::DecryptPacket(sent.request->text, sent.time));
}

Task<std::shared_ptr<Document>> DataUpdateManager::Post(std::string endpoint, Form form, double timeout,
                                                        std::string number) {
    const Sent sent = PostSealed(endpoint, form, timeout, number);
    co_await Until([=] { return sent.request->Done(); });
    co_return sent.request->error.empty() ? Open(sent) : nullptr;
}

// ---- what became of it

/// None when there is no answer that can be read.
static std::shared_ptr<Document> TryToOpen(const Sent& sent) {
    if (!sent.request->error.empty()) return nullptr;
    try {
        return Open(sent);
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return nullptr;
    }
}

Task<Delivery> DataUpdateManager::Deliver(std::string endpoint, Form form, double timeout,
                                          bool onlyServerCheck, std::function<bool(const Document&)> read) {
    const auto& account = Data().p_account;
    const Form inquiry{
        {"pi", account ? account->player_uid : 0}, {"pw", Device::Account()}, {"secret", RandomText(32)}};
    const int login = Data().logins;
    const auto isOver = [=] { return Data().logins != login; };

    const Sent sent = PostSealed(endpoint, form, timeout, Digest(inquiry.dump()));
    co_await Until([=] { return sent.request->Done() || isOver(); });
    if (isOver()) co_return Delivery::Over;
    const auto answer = TryToOpen(sent);
    if (answer && read(*answer)) co_return Delivery::Answered;

    for (int unreadable = 0; unreadable < 3;) { // then it's a server that doesn't know the question
        if (!(co_await GetNetworkState(onlyServerCheck)).value_or(false) || isOver())
            co_return Delivery::Over;
        const Sent question = PostSealed("api/Common/GetAnswerEX", inquiry, 5);
        co_await Until([=] { return question.request->Done() || isOver(); });
        if (isOver()) co_return Delivery::Over;
        if (const auto found = TryToOpen(question); found && found->Has("answer")) {
            const std::string kept = found->First<std::string>("answer"); // none of what wasn't carried out
            co_return !kept.empty() && read(Document(kept)) ? Delivery::Answered : Delivery::Lost;
        }
        if (question.request->status) ++unreadable;
        co_await RealSeconds(1);
    }
    co_return Delivery::Lost;
}
