#pragma once

#include "engine/DateTime.h"
#include "engine/Http.h"

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

/// The contents of a request. Keys stay in the order in which they were added.
using Form = nlohmann::ordered_json;

/// An encrypted form, ready to be posted.
struct Packet {
    std::string body;
    HttpHeaders headers;
};

/// Encrypts requests and decrypts replies with the cipher material in Define. Decrypting a text that was
/// encrypted with other material nearly always throws; otherwise the result is garbage.
namespace Common {
/// Encrypts the form into a packet and returns the send time, which decrypting the reply needs.
DateTime CallPacketContaner(Packet& packet, const Form& form);
DateTime CallPacketContaner(Packet& packet, const Form& form, DateTime sendTime);

/// Encrypts a text with the fixed salt, or with that of a send time.
std::string EncryptPacketByJob(std::string_view text);
std::string EncryptPacketByJob(std::string_view text, DateTime sendTime);
std::string EncryptPacketByJobSub(std::string_view input, std::string_view key, std::string_view salt);

std::string DecryptPacket(std::string_view sealed);
std::string DecryptPacket(std::string_view sealed, DateTime sendTime);
std::string DecryptPacketByJobSub(std::string_view sealed, std::string_view key, std::string_view salt);

std::string Base64Encode(std::string_view text);
} // namespace Common
