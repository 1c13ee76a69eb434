#pragma once

#include "GameTest.h"
#include "engine/Preferences.h"
#include "shell/UIManager.h"
#include "shell/services/ChatManager.h"

using Server::Json;
using testing::ElementsAre;
using testing::IsEmpty;

/// The game, and other players who speak to the chat service directly.
struct ChatTest : GameTest {
    using GameTest::GameTest;

    static constexpr int ann = 900001; // one of the sample players
    static inline const std::string list = "Chatting/ScrollView/Table", bar = "Chatting/ChattingBtn/";

    static std::string ChannelName(const std::string& which = "1") {
        return "TEST_Test_" + which + "_" + std::to_string(Preferences::GetInt("loginServer"));
    }
    static std::string GuildChannel() { return ChannelName("G_" + std::to_string(Data().Guild->guild_uid)); }

    /// Posts to the chat service with the player's pass, or with another line in the header.
    static std::shared_ptr<HttpRequest> Post(const std::string& path, const Json& body,
                                             const std::string& credential = "X-Chat-Pass: " +
                                                                             ChatClient::Ins().pass) {
        const HttpHeaders headers = {"Content-Type: application/json", credential};
        const auto request = HttpPost(Define::Ins().chatAddress + path, body.dump(), headers);
        WaitForHttp(request);
        return request;
    }
    /// Sends a message past the server's checks: the game mustn't rely on a service that has any.
    void Send(const std::string& content, const std::string& channel = ChannelName()) {
        server.host->AskChat("send", {{"channel", channel}, {"content", content}});
    }
    /// The message that Ann's game would send, with these changes.
    static std::string Content(const std::string& text, const Json& changes = Json::object()) {
        Json message = {{"player_uid", ann},
                        {"player_name", "Ann"},
                        {"guild_name", ""},
                        {"intro_txt", nullptr},
                        {"char_icon", 100011},
                        {"chat_text", text},
                        {"chat_time", ServerNow().Text("MM/dd/yyyy HH:mm:ss")},
                        {"ranking", 0},
                        {"country", "ja"},
                        {"channel_num", 1},
                        {"isSystemMessage", 1}};
        message.update(changes);
        return Json{{"chatSend", Json::array({message})}}.dump();
    }
    /// Lets Ann say something, and gives the game time to hear it.
    void ReceiveMessage(const std::string& text, const Json& changes = Json::object(),
                        const std::string& channel = ChannelName()) {
        Send(Content(text, changes), channel);
        Play(IsShown("Chatting") ? 1.4 : 3.4); // a pause between two polls, and their frames
    }
    /// The messages that the service holds, newest first.
    std::vector<Json> StoredMessages(const std::string& channel = ChannelName()) {
        const Json answer = server.host->AskChat("history", {{"channel", channel}, {"count", 99}});
        std::vector<Json> messages;
        for (const Json& each : answer.at("messages"))
            messages.push_back(Json::parse(each.at("content").get<std::string>())["chatSend"].at(0));
        return messages;
    }

    void OpenChat() { Tap("ChatPanel/ChatBtn"); }
    void Say(const std::string& text) {
        Type(bar + (IsShown(bar + "InputGuild") ? "InputGuild" : "InputWorld"), text);
        Tap(bar + "BtnSend");
        Play(0.6);
    }
    void MoveTo(const std::string& number) {
        if (!IsShown("Chat/ChannelMove")) Tap(bar + "BtnChannel");
        At("ChannelMove/Input").Get<TextInput>()->SetValue(number);
        Tap("ChannelMove/BtnOK");
    }

    /// The half of a row that shows.
    Object& Side(int row) {
        Object& mine = *Row(list, row).Find("My_Chat");
        return mine.Active() ? mine : *Row(list, row).Find("Other_Chat");
    }
    Label& LabelOf(int row, const char* path) { return *Side(row).Find(path)->Get<Label>(); }
    /// The texts and emoticons of the list, newest first.
    std::vector<std::string> Lines() {
        std::vector<std::string> lines;
        for (int row = 0; row < RowCount(list); ++row) {
            const Object& emoticon = *Side(row).Find("Emoticon");
            lines.push_back(emoticon.Active() ? emoticon.Get<Sprite>()->SpriteName()
                                              : LabelOf(row, "Bubble/Text").Text());
        }
        return lines;
    }
    std::string ChatLine() { return TextOf("ChatPanel/ChatBtn/Txt"); }
};

struct GuildChatTest : ChatTest {
    GuildChatTest()
        : ChatTest("member") {}
};
