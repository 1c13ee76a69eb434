#include "Tour.h"
#include "chat/ChatTest.h"
#include "core/state/EventManager.h"

using ChatTour = Tour<ChatTest>;
IN_EACH_LANGUAGE(ChatTour);

TEST_P(ChatTour, WithNothingToRead) {
    Open("ChatPanel/ChatBtn", "ChatEmpty");
    OpenTabs({{"Chatting/ChannelGuild", "ChatNoGuild"}});
    Tap("Chatting/ChannelWorld");
    for (const auto& [button, name] : {std::pair(bar + "BtnEmoticon", "ChatEmoticons"),
                                       {bar + "BtnChannel", "ChatChannel"},
                                       {"Chatting/BtnInfo", "ChatReports"},
                                       {"Chatting/BtnBan", "ChatBlockedEmpty"}}) {
        Open(button, name);
        PressBack();
    }
    Data().optionChat = false;
    ::Post(CHAT_REFRESH, nullptr);
    CheckScreen("ChatSwitchedOff");
    Data().p_info->ban_end_time = ServerNow().AddHours(20);
    Tap("Chatting/ChannelWorld");
    CheckScreen("ChatBan");
}

TEST_P(ChatTour, InATalk) {
    const Json ann = {{"country", GetParam().starts_with("zh") ? GetParam() : "ja"},
                      {"player_name", "Annemarie"},
                      {"guild_name", "Woodwarden"},
                      {"intro_txt", "Always after the next boss"},
                      {"ranking", 2048}};
    Json emoticon = ann;
    emoticon.update({{"isSystemMessage", 2}, {"ranking", 8}});
    for (int i = 0; i < 50; ++i) Send(Content("Stage " + std::to_string(i) + " is done", ann));
    Send(Content("670015", emoticon));
    ReceiveMessage(
        "Who is up for the raid tonight We still need two who can take a hit and bring their own waffles",
        ann);
    Open("ChatPanel/ChatBtn", "ChatReceived");
    Say("Count me in");
    CheckScreen("ChatTalk");

    Tap(*Side(1).Find("UserChar"));
    CheckScreen("ChatSender");
    Open("Chat/UserInfo/BtnBan", "ChatBlock");
    Tap("UserInfo/Confirm/BtnOK");
    Open("Chatting/BtnBan", "ChatBlocked");
    Open("BanList/ScrollView/Grid/PF_BanList/BtnBanCancel", "ChatUnblock");
}
