#pragma once

#include "engine/DateTime.h"
#include "engine/Http.h"

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

/// What a call sends: its keys stay in the order in which they were added.
using Form = nlohmann::ordered_json;

/// The part of a request that its form fills.
struct Packet {
    std::string body;
    HttpHeaders headers;
};

/// The sealed envelope that every request and reply travels in. Opening throws when the text wasn't sealed
/// with the same cipher material, which Define holds.
namespace Common {
/// Seals the form and returns the send time, which opens the reply.
DateTime CallPacketContaner(Packet& packet, const Form& form);
DateTime CallPacketContaner(Packet& packet, const Form& form, DateTime sendTime);

/// One part, sealed with the fixed salt or with that of a send time.
std::string EncryptPacketByJob(std::string_view text);
std::string EncryptPacketByJob(std::string_view text, DateTime sendTime);
std::string EncryptPacketByJobSub(std::string_view input, std::string_view key, std::string_view salt);

std::string DecryptPacket(std::string_view sealed);
std::string DecryptPacket(std::string_view sealed, DateTime sendTime);
std::string DecryptPacketByJobSub(std::string_view sealed, std::string_view key, std::string_view salt);

std::string Base64Encode(std::string_view text);
} // namespace Common
