#include "net/Envelope.h"

#include "engine/Worker.h"
#include "net/Define.h"
#include "net/PacketJob.h"

#include <chrono>
#include <nlohmann/json.hpp>
#include <openssl/crypto.h>

/// Off the main thread, which waits for it; a failure goes to the caller.
static void Complete(PacketJob& job) {
    // What begins first ends last: the cipher library has to outlive the worker thread that has used it.
    [[maybe_unused]] static const int begun = OPENSSL_init_crypto(OPENSSL_INIT_LOAD_CONFIG, nullptr);
    RunOnWorker([&job] { job.Execute(); });
}

static DateTime UtcNow() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return DateTime::Since1970(std::chrono::duration<double>(now).count());
}

DateTime Common::CallPacketContaner(Packet& packet, const Form& form) {
    return CallPacketContaner(packet, form, UtcNow());
}

DateTime Common::CallPacketContaner(Packet& packet, const Form& form, DateTime sendTime) {
    // A text cut in the middle of a letter is sent with a mark in its place rather than not at all.
    const std::string contents =
        form.empty() ? "{}" : form.dump(-1, ' ', false, Form::error_handler_t::replace);
    const Form envelope = {{"ts", EncryptPacketByJob(sendTime.Text("yyyy-MM-dd HH:mm:ss.fff"))},
                           {"contents", EncryptPacketByJob(contents, sendTime)}};
    packet.body = envelope.dump();
    packet.headers = {"Content-Type: application/json"};
    return sendTime;
}

std::string Common::EncryptPacketByJob(std::string_view text) {
    const Define& define = Define::Ins();
    return EncryptPacketByJobSub(text, define.aesKey, define.salt);
}

std::string Common::EncryptPacketByJob(std::string_view text, DateTime sendTime) {
    const Define& define = Define::Ins();
    return EncryptPacketByJobSub(text, define.aesKey, define.TimeSalt(sendTime));
}

std::string Common::EncryptPacketByJobSub(std::string_view input, std::string_view key,
                                          std::string_view salt) {
    EncryptPacketJob job(input, key, salt);
    Complete(job);
    return job.GetEncryptString();
}

std::string Common::DecryptPacket(std::string_view sealed) {
    const Define& define = Define::Ins();
    return DecryptPacketByJobSub(DecodeBase64(sealed), define.aesKey, define.salt);
}

std::string Common::DecryptPacket(std::string_view sealed, DateTime sendTime) {
    const Define& define = Define::Ins();
    return DecryptPacketByJobSub(DecodeBase64(sealed), define.aesKey, define.TimeSalt(sendTime));
}

std::string Common::DecryptPacketByJobSub(std::string_view sealed, std::string_view key,
                                          std::string_view salt) {
    DecryptPacketJob job(sealed, key, salt);
    Complete(job);
    return job.GetDecryptString();
}

std::string Common::Base64Encode(std::string_view text) { return EncodeBase64(text); }
