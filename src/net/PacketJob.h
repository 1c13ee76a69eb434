#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

/// Encrypts or decrypts one text of a request or reply, on a worker thread.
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

/// Compresses and encrypts.
struct EncryptPacketJob final : PacketJob {
    using PacketJob::PacketJob;
    void Execute() override;
    /// The encrypted text as Base64.
    std::string GetEncryptString() const;
};

/// Decrypts. Throws for nearly all input that was encrypted with another key. Another salt only spoils the
/// first 16 bytes, which GetDecryptString nearly always notices.
struct DecryptPacketJob final : PacketJob {
    using PacketJob::PacketJob;
    void Execute() override;
    /// The text that was encrypted. Throws when the decrypted bytes are no compressed text.
    std::string GetDecryptString() const;
};

/// The SHA-256 hash of a text, as Base64.
std::string Digest(std::string_view text);

std::string EncodeBase64(std::string_view bytes);
/// Throws for text that isn't Base64.
std::string DecodeBase64(std::string_view text);
