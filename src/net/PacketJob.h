#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

/// Cipher work of one part of an envelope, run on a worker thread. The buffers go with the record.
struct PacketJob {
    std::string targetString;
    std::string key;                         // 16, 24 or 32 bytes
    std::string salt;                        // 16 bytes
    std::unique_ptr<unsigned char[]> result; // not cleared: most of it is never touched
    int32_t getCount = 0;                    // valid bytes in result

    PacketJob(std::string_view input, std::string_view keyBytes, std::string_view saltBytes);
    virtual ~PacketJob() = default;
    virtual void Execute() = 0;
};

/// Compresses and enciphers.
struct EncryptPacketJob final : PacketJob {
    using PacketJob::PacketJob;
    void Execute() override;
    /// The sealed part as Base64 text.
    std::string GetEncryptString() const;
};

/// Deciphers; throws when the input wasn't sealed with this key and salt.
struct DecryptPacketJob final : PacketJob {
    using PacketJob::PacketJob;
    void Execute() override;
    /// The text that was sealed. Throws when the deciphered bytes are no compressed text.
    std::string GetDecryptString() const;
};

/// A short text that stands for a longer one and doesn't betray it.
std::string Digest(std::string_view text);

std::string EncodeBase64(std::string_view bytes);
/// Throws for text that isn't Base64.
std::string DecodeBase64(std::string_view text);
