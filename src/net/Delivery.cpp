#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Http.h"
#include "engine/RandomText.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "net/PacketJob.h"

#include <nlohmann/json.hpp>

namespace {

struct SentRequest {
    std::shared_ptr<HttpRequest> request;
    DateTime time; // of sending, which decrypting the answer needs
};

} // namespace

/// The longest that a transfer may take, in seconds. One that stalls ends much sooner.
constexpr double longestTransfer = 60;

static SentRequest PostEncrypted(const std::string& endpoint, const Form& form,
                                 double timeout = longestTransfer, const std::string& requestId = "") {
    Packet packet;
    const DateTime time = Common::CallPacketContaner(packet, form);
    if (!requestId.empty()) {
        packet.headers.push_back("Request-Number: " + requestId);
        packet.headers.push_back("Login-Number: " + Data().loginId);
    }
    return {HttpPost(Define::Ins().GetWebURL(endpoint), packet.body, packet.headers, timeout), time};
}

/// Decrypts the answer. Throws when it can't be read.
static std::shared_ptr<Document> Decrypt(const SentRequest& sent) {
    std::erase(sent.request->text, '"');
    return std::make_shared<Document>(Common::DecryptPacket(sent.request->text, sent.time));
}

Task<std::shared_ptr<Document>> DataUpdateManager::Post(std::string endpoint, Form form, double timeout,
                                                        std::string requestId) {
    const SentRequest sent = PostEncrypted(endpoint, form, timeout, requestId);
    co_await Until([=] { return sent.request->Done(); });
    co_return sent.request->error.empty() ? Decrypt(sent) : nullptr;
}

// ---- sending a ServerCall

/// Decrypts the answer; none when there isn't any that can be read.
static std::shared_ptr<Document> TryToDecrypt(const SentRequest& sent) {
    if (!sent.request->error.empty()) return nullptr;
    try {
        return Decrypt(sent);
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return nullptr;
    }
}

Task<Delivery> DataUpdateManager::Deliver(std::shared_ptr<ServerCall> call) {
    const int maxTries = call->repeatsLost ? 1 : 4; // one without end joins the queue again for each try
    for (int tries = 0; tries < maxTries; ++tries) {
        if (tries > 0) co_await RealSeconds(1);
        const bool isUsable = (co_await GetNetworkState(call->checksOnlyServer)).value_or(false);
        if (!isUsable || call->IsAbandoned()) co_return Delivery::Abandoned;
        if (!call->UpdateForm()) co_return Delivery::Outdated;
        const Delivery end = (co_await DeliverOnce(call)).value_or(Delivery::Unknown);
        if (end != Delivery::Lost) co_return end;
    }
    co_return Delivery::Lost;
}

/// The form that asks what became of a request. Only the device that knows the request's key can ask.
static Form OutcomeQuery(const ServerCall& call, const std::string& requestKey) {
    return {{"pi", call.form->value("player_uid", 0)}, {"pw", Device::ShortId()}, {"secret", requestKey}};
}

Task<Delivery> DataUpdateManager::DeliverOnce(std::shared_ptr<ServerCall> call) {
    const std::string requestKey = RandomText(32);
    if (call->onRequestKey) call->onRequestKey(requestKey);
    if (call->deletesAccount) {
        accountDeletion_ = call;
        call->checksOnlyServer = true;
    }
    call->sentAt = Clock::RealTime();
    call->earnedWhenSent = Earnings::Now();
    const SentRequest sent = PostEncrypted(call->endpoint, *call->form, longestTransfer,
                                           Digest(OutcomeQuery(*call, requestKey).dump()));
    co_await Until([=] { return sent.request->Done() || call->IsAbandoned(); });
    if (call->IsAbandoned()) co_return Delivery::Abandoned;
    const auto answer = TryToDecrypt(sent);
    if (answer && call->Read(*answer)) co_return Delivery::Answered;
    co_return (co_await QueryOutcome(call, requestKey)).value_or(Delivery::Unknown);
}

Task<Delivery> DataUpdateManager::QueryOutcome(std::shared_ptr<ServerCall> call, std::string requestKey) {
    constexpr int enough = 3; // unreadable answers: this server can't be asked
    for (int unreadable = 0; unreadable < enough;) {
        const bool isUsable = (co_await GetNetworkState(call->checksOnlyServer)).value_or(false);
        if (!isUsable || call->IsAbandoned()) co_return Delivery::Abandoned;
        const SentRequest asked = PostEncrypted("api/Common/GetAnswerEX", OutcomeQuery(*call, requestKey));
        co_await Until([=] { return asked.request->Done() || call->IsAbandoned(); });
        if (call->IsAbandoned()) co_return Delivery::Abandoned;
        if (const auto found = TryToDecrypt(asked); found && found->Has("answer")) {
            const std::string saved = found->First<std::string>("answer"); // empty: it wasn't carried out
            if (saved.empty()) co_return Delivery::Lost;
            if (call->Read(Document(saved))) co_return Delivery::Answered;
            unreadable = enough; // asking again would bring the same answer
        } else if (asked.request->status) {
            ++unreadable;
        }
        co_await RealSeconds(1); // also before giving up: the end callback may send a new request at once
    }
    co_return Delivery::Unknown;
}
