/*
 * Times the round trip of a large text: deflate, AES-256-CBC and Base64, then the same backwards.
 * BySealing goes through Common, ByHand through the libraries with buffers that stay between
 * calls. Envelope sets random cipher material and checks that both ways return the text before it
 * compares their times.
 */
#include "net/Envelope.h"
#include "Ratio.h"
#include "engine/RandomText.h"
#include "net/Define.h"

#include <openssl/evp.h>
#include <zlib.h>

// Encrypts and decrypts a reply of 200 KB. The bare way makes the same calls of zlib and OpenSSL, with
// buffers of the right size.

static const std::string& Reply() {
    // Built at the first call only, so the timed runs read a finished text.
    static const std::string reply = [] {
        std::string text = "{\"p_unit\":[";
        for (int id = 100'000; text.size() < 200'000; ++id) {
            text += "{\"unit_id\":" + std::to_string(id) + ",\"level\":" + RandomText(3) + ",\"is_join\":1},";
        }
        return text;
    }();
    return reply;
}

static std::string BySealing() { return Common::DecryptPacket(Common::EncryptPacketByJob(Reply())); }

static unsigned char* Bytes(const std::string& text) { return (unsigned char*)text.data(); }

// The result is a static buffer that the next call overwrites.
static const std::string& ByHand() {
    const CipherMaterial& material = Define::Ins();
    static EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
    // Base64 makes 4 letters of 3 bytes, so twice the packed size is ample.
    static std::string packed(Reply().size() + 100, '\0'), text(packed.size() * 2, '\0'),
        opened(packed.size(), '\0');
    int count = 0, last = 0;

    z_stream stream{};
    // Negative window bits mean raw deflate without header or checksum; inflateInit2 below must be
    // given the same.
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
    stream.next_in = Bytes(Reply());
    stream.avail_in = uInt(Reply().size());
    stream.next_out = Bytes(packed);
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    deflateEnd(&stream);
    EVP_EncryptInit_ex(context, EVP_aes_256_cbc(), nullptr, Bytes(material.aesKey), Bytes(material.salt));
    // Encrypts in place, which OpenSSL allows when both pointers are equal. The final call then
    // adds 1 to 16 bytes of padding.
    EVP_EncryptUpdate(context, Bytes(packed), &count, Bytes(packed), int(stream.total_out));
    EVP_EncryptFinal_ex(context, Bytes(packed) + count, &last);
    const int letters = EVP_EncodeBlock(Bytes(text), Bytes(packed), count + last);

    EVP_DecodeBlock(Bytes(packed), Bytes(text), letters);
    EVP_DecryptInit_ex(context, EVP_aes_256_cbc(), nullptr, Bytes(material.aesKey), Bytes(material.salt));
    // The length comes from the encryption, because EVP_DecodeBlock counts the bytes behind '='
    // letters too.
    EVP_DecryptUpdate(context, Bytes(packed), &count, Bytes(packed), count + last);
    EVP_DecryptFinal_ex(context, Bytes(packed) + count, &last);
    stream = {};
    inflateInit2(&stream, -MAX_WBITS);
    stream.next_in = Bytes(packed);
    stream.avail_in = uInt(count + last);
    stream.next_out = Bytes(opened);
    stream.avail_out = uInt(opened.size());
    inflate(&stream, Z_FINISH);
    inflateEnd(&stream);
    return opened;
}

static void Envelope(benchmark::State& state) {
    static_cast<CipherMaterial&>(Define::Ins()) = CipherMaterial::Random();
    // The buffer of ByHand is 100 bytes longer than the reply, hence only its start is compared.
    if (BySealing() != Reply() || !ByHand().starts_with(Reply())) state.SkipWithError("the text has changed");
    CompareToBare(state, BySealing, ByHand);
}
BENCHMARK(Envelope)->UseManualTime()->Unit(benchmark::kMillisecond); // at most 1.2 times bare

BENCHMARK_MAIN();
