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

/// The answer that the server has kept; an empty one tells that the request wasn't carried out. None when
/// that can't be read: so answers a server that doesn't know the question.
static std::optional<std::string> ReadKept(const Sent& question) {
    if (!question.request->error.empty()) return std::nullopt;
    try {
        return Open(question)->First<std::string>("answer");
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return std::nullopt;
    }
}

static bool TryToRead(const std::function<std::shared_ptr<Document>()>& open,
                      const std::function<bool(const Document&)>& read) {
    try {
        return read(*open());
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return false;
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
    if (sent.request->error.empty() && TryToRead([&] { return Open(sent); }, read))
        co_return Delivery::Answered;

    for (int unreadable = 0; unreadable < 3;) {
        if (!(co_await GetNetworkState(onlyServerCheck)).value_or(false) || isOver())
            co_return Delivery::Over;
        const Sent question = PostSealed("api/Common/GetAnswerEX", inquiry, 5);
        co_await Until([=] { return question.request->Done() || isOver(); });
        if (isOver()) co_return Delivery::Over;
        if (const auto answer = ReadKept(question)) {
            if (answer->empty()) co_return Delivery::Lost;
            const auto open = [&] { return std::make_shared<Document>(*answer); };
            co_return TryToRead(open, read) ? Delivery::Answered : Delivery::Lost;
        }
        if (question.request->status) ++unreadable;
        co_await RealSeconds(1);
    }
    co_return Delivery::Lost;
}
