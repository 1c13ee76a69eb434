#include "net/Envelope.h"

#include "engine/Worker.h"
#include "net/Define.h"
#include "net/PacketJob.h"

#include <chrono>
#include <nlohmann/json.hpp>
#include <openssl/crypto.h>

/// Runs the job on the worker thread and waits for it. What the job throws, this throws.
static void Complete(PacketJob& job) {
    // The cipher library has to outlive the worker thread, which uses it: started before the thread, it ends
    // after it.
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
    // A letter that was cut in half is replaced with a mark; without `replace`, the form couldn't be sent.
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
