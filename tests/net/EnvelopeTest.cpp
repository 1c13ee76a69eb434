#include "net/Envelope.h"
#include "TempFolder.h"
#include "engine/File.h"
#include "net/Define.h"
#include "net/PacketJob.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <zlib.h>

static const DateTime sendTime = *DateTime::Parse("2021-03-04 05:06:07.089");

static std::string Hex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

/// Encrypts ("-e") or decrypts ("-d") with the openssl program, which shares no code with the tested one.
static std::string OpenSsl(const std::string& direction, std::string_view input, std::string_view salt) {
    const TempFolder folder;
    const std::string in = folder.path / "in", out = folder.path / "out";
    const std::string& key = Define::Ins().aesKey;
    WriteFile(in, input);
    const std::string command = "openssl enc " + direction + " -aes-" + std::to_string(key.size() * 8) +
                                "-cbc -K " + Hex(key) + " -iv " + Hex(salt) + " -base64 -A -in " + in +
                                " -out " + out;
    EXPECT_EQ(std::system(command.c_str()), 0);
    return ReadFile(out).value_or("");
}

/// Compresses a text, without zlib's header of two bytes and its checksum of four.
static std::string Deflated(std::string_view text) {
    std::string bytes(compressBound(text.size()), '\0');
    uLongf size = bytes.size();
    compress((Bytef*)bytes.data(), &size, (const Bytef*)text.data(), text.size());
    return bytes.substr(2, size - 6);
}

class EnvelopeTest : public testing::Test {
protected:
    CipherMaterial& material = static_cast<CipherMaterial&>(Define::Ins()) = CipherMaterial::Random();
    const std::string timeSalt = material.saltBySecond[7] + material.saltByHour[5] + material.saltByMinute[6];
};

TEST_F(EnvelopeTest, OtherProgramsOpenWhatIsSealed) {
    Form form = {{"player_uid", 7}, {"gold", "123456789012345678901234567890"}, {"a", "한글 \"\n"}};
    form["item"] = {{{"item_id", 710101}, {"amount", "5"}}};
    for (const int keyLength : {32, 24, 16}) {
        material.aesKey.resize(keyLength);
        Packet packet;
        EXPECT_EQ(Common::CallPacketContaner(packet, form, sendTime), sendTime);
        const Form envelope = Form::parse(packet.body);
        ASSERT_EQ(envelope.size(), 2u);
        EXPECT_TRUE(packet.body.starts_with("{\"ts\":"));
        const std::string time = envelope["ts"], contents = envelope["contents"];
        EXPECT_EQ(OpenSsl("-d", time, material.salt), Deflated("2021-03-04 05:06:07.089"));
        EXPECT_EQ(OpenSsl("-d", contents, timeSalt), Deflated(form.dump()));
    }
}

TEST_F(EnvelopeTest, AFormWithoutKeysIsAnObject) {
    Packet packet;
    Common::CallPacketContaner(packet, Form(), sendTime);
    EXPECT_EQ(Common::DecryptPacket(Form::parse(packet.body)["contents"].get<std::string>(), sendTime), "{}");
}

TEST_F(EnvelopeTest, OpensWhatOtherProgramsSeal) {
    std::string noise;
    for (uint32_t i = 0, n = 1; i < 200'000; ++i, n = n * 1664525 + 1013904223) noise += char(n >> 24);
    for (const std::string& text : {std::string("{}"), std::string(1'000'000, 'a'), noise}) {
        EXPECT_EQ(Common::DecryptPacket(OpenSsl("-e", Deflated(text), timeSalt), sendTime), text);
        EXPECT_EQ(Common::DecryptPacket(OpenSsl("-e", Deflated("\xEF\xBB\xBF" + text), material.salt)), text);
    }
}

TEST_F(EnvelopeTest, EverySecondHasItsSalt) {
    material.saltBySecond[7] = "aaaaaa"; // random salts might decrypt without an error by chance
    material.saltBySecond[8] = "bbbbbb";
    const std::string sealed = Common::EncryptPacketByJob("a reply of some length", sendTime);
    EXPECT_EQ(Common::DecryptPacket(sealed, sendTime + TimeSpan{1}), "a reply of some length");
    EXPECT_THROW(Common::DecryptPacket(sealed, sendTime.AddSeconds(1)), std::runtime_error);
}

TEST_F(EnvelopeTest, GarbageIsRefused) {
    const std::string sealed = Common::EncryptPacketByJob("a reply of some length", sendTime);
    const std::string cut = EncodeBase64(DecodeBase64(sealed).substr(0, 16));
    const std::string notDeflated = OpenSsl("-e", std::string(100, '\xff'), timeSalt);
    for (const std::string& garbage :
         {std::string(), std::string("="), std::string("===="), std::string("<html>502 Bad Gateway</html>"),
          "\"" + sealed + "\"", sealed + "A", cut, notDeflated}) {
        EXPECT_THROW(Common::DecryptPacket(garbage, sendTime), std::runtime_error) << garbage;
    }
    material.aesKey.pop_back();
    EXPECT_THROW(Common::DecryptPacket(sealed, sendTime), std::runtime_error);
}

TEST_F(EnvelopeTest, ASealedReplyMayEndItsLine) {
    // Three lengths, one for each kind of padding.
    for (const char* text :
         {"{}", "{\"rt_type\":[1],\"p_item\":[]}", "{\"serverTime\":[\"2021-03-04 05:06:07\"]}"})
        for (const char* lineEnd : {"\n", "\r\n"})
            EXPECT_EQ(Common::DecryptPacket(Common::EncryptPacketByJob(text, sendTime) + lineEnd, sendTime),
                      text);
}
