#include "net/PacketJob.h"

#include <openssl/evp.h>
#include <openssl/sha.h>
#include <stdexcept>
#include <zlib.h>

constexpr int rawDeflate = -MAX_WBITS; // no header and no checksum
constexpr size_t blockSize = 16;
constexpr size_t longestText = 64 << 20; // the longest reply, the reference document, may have some 12 MB

static void Require(bool good, const char* otherwise) {
    if (!good) throw std::runtime_error(otherwise);
}

static unsigned char* Bytes(std::string_view text) { return (unsigned char*)text.data(); }
static std::string_view Result(const PacketJob& job, size_t size) {
    return {(const char*)job.result.get(), size};
}

/// Encrypts or decrypts into the job's result, in which the input may be, too. Returns the number of bytes
/// written. The method is AES in CBC mode with PKCS#7 padding.
static int Cipher(bool encrypt, PacketJob& job, std::string_view input) {
    const EVP_CIPHER* cipher = job.key.size() == 16   ? EVP_aes_128_cbc()
                               : job.key.size() == 24 ? EVP_aes_192_cbc()
                               : job.key.size() == 32 ? EVP_aes_256_cbc()
                                                      : nullptr;
    Require(cipher && job.salt.size() == blockSize, "the cipher key or salt has the wrong length");

    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    int count = 0, last = 0;
    Require(EVP_CipherInit_ex(context.get(), cipher, nullptr, Bytes(job.key), Bytes(job.salt), encrypt) &&
                EVP_CipherUpdate(context.get(), job.result.get(), &count, Bytes(input), int(input.size())) &&
                EVP_CipherFinal_ex(context.get(), job.result.get() + count, &last),
            "a packet can't be deciphered");
    return count + last;
}

/// Makes `result` large enough for encrypting, too: for text that doesn't compress, with a block of padding.
PacketJob::PacketJob(std::string_view input, std::string_view keyBytes, std::string_view saltBytes)
    : targetString(input)
    , key(keyBytes)
    , salt(saltBytes)
    , result(std::make_unique_for_overwrite<unsigned char[]>(compressBound(input.size()) + blockSize)) {}

void EncryptPacketJob::Execute() {
    z_stream stream{};
    Require(deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, rawDeflate, 8, Z_DEFAULT_STRATEGY) ==
                Z_OK,
            "no memory to compress a packet");
    stream.next_in = Bytes(targetString);
    stream.avail_in = uInt(targetString.size());
    stream.next_out = result.get();
    stream.avail_out = uInt(compressBound(targetString.size()));
    deflate(&stream, Z_FINISH);
    const size_t compressed = stream.total_out;
    deflateEnd(&stream);
    getCount = Cipher(true, *this, Result(*this, compressed));
}

std::string EncryptPacketJob::GetEncryptString() const {
    return EncodeBase64(Result(*this, size_t(getCount)));
}

void DecryptPacketJob::Execute() { getCount = Cipher(false, *this, targetString); }

std::string DecryptPacketJob::GetDecryptString() const {
    z_stream stream{};
    Require(inflateInit2(&stream, rawDeflate) == Z_OK, "no memory to inflate a packet");
    stream.next_in = result.get();
    stream.avail_in = uInt(getCount);
    std::string text;
    // Enough for tables, which compress well, as each row repeats the keys.
    text.reserve(std::min(size_t(getCount) * 16, longestText));
    int status = Z_OK;
    while (status == Z_OK && text.size() < longestText) {
        unsigned char piece[1 << 16];
        stream.next_out = piece;
        stream.avail_out = sizeof piece;
        status = inflate(&stream, Z_NO_FLUSH);
        text.append((const char*)piece, sizeof piece - stream.avail_out);
    }
    inflateEnd(&stream);
    Require(status == Z_STREAM_END, "a packet can't be inflated");
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

std::string Digest(std::string_view text) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(Bytes(text), text.size(), digest);
    return EncodeBase64({(const char*)digest, sizeof digest});
}

std::string EncodeBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // OpenSSL ends it with a zero
    text.resize(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size())));
    return text;
}

std::string DecodeBase64(std::string_view text) {
    text = text.substr(0, text.find_last_not_of(" \t\r\n") + 1); // a reply may end with a line break
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    const int count = EVP_DecodeBlock(Bytes(bytes), Bytes(text), int(text.size()));
    const int padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    Require(count >= padding, "a packet isn't Base64");
    bytes.resize(count - padding);
    return bytes;
}
