/*
 * Drives the chat window as a player would, by taps and typed text, while other players' messages
 * are put straight into the chat service. The outcome is read from three places that have to
 * agree: the rows of the list, the single line on the chat button, and what the service has
 * stored. The game learns of new messages by polling, so a test must let time play before it
 * looks. A fault set for a path stays in force until it is set again, which lets one test go
 * through failure and success in turn.
 */
#include "ChatTest.h"
#include "core/state/EventManager.h"
#include "core/state/Message.h"
#include "engine/ui/ScrollView.h"

using testing::UnorderedElementsAre;

// ---- sending

TEST_F(ChatTest, ALineIsSentInThreeLanguagesAndShowsOnce) {
    OpenChat();
    EXPECT_FALSE(IsShown("BottomUI"));
    Screenshot("Empty");
    Say("good\nmorning");
    // The line break is dropped without a space in its place, so the two words join.
    EXPECT_THAT(Lines(), ElementsAre("goodmorning"));
    EXPECT_EQ(Side(0).name, "My_Chat");
    EXPECT_EQ(At(bar + "InputWorld").Get<TextInput>()->Value(), "");
    std::vector<std::string> countries;
    for (const Json& copy : StoredMessages()) {
        countries.push_back(copy["country"]);
        EXPECT_EQ(copy["player_uid"], Data().p_account->player_uid);
        EXPECT_EQ(copy["char_icon"], 100011);
        EXPECT_EQ(copy["isSystemMessage"], 1);
    }
    // One line is stored as three copies, one for each country code. The list still shows it once,
    // because a reader gets the copies of one language only.
    EXPECT_THAT(countries, UnorderedElementsAre("ja", "zh-CN", "zh-TW"));

    Preferences::SetText("GameLang", "ja"); // needs no translation
    Label::TranslateAll();
    SetFault("chat/translate", lost);
    Say("おはよう");
    // The three copies from before and one more make 4: with translation failing, the copy in the
    // player's own language is still sent.
    EXPECT_EQ(StoredMessages().size(), 4u);
    Screenshot("Japanese");

    Tap("Chatting/ChattingOnOff");
    EXPECT_EQ(ChatLine(), "Mira: おはよう");
    EXPECT_TRUE(IsShown("BottomUI") && IsShown("UI/OrvanInfo") && IsShown("ChatPanel/ChatBtn"));
    OpenChat();
    EXPECT_TRUE(BackMakesSound());
    EXPECT_TRUE(IsShown("BottomUI"));
}

TEST_F(ChatTest, ATextThatCouldNotBeSentComesBackUnlessAnotherIsBegun) {
    OpenChat();
    TextInput& input = *At(bar + "InputWorld").Get<TextInput>();
    SetFault("chat/send", lost);
    Say("hello");
    Screenshot("Unsent");
    EXPECT_EQ(TakeMessage(), "That did not work. Please try again.");
    EXPECT_EQ(input.Value(), "hello");

    // The new text may be typed outright or still be in composition, as with an input method.
    // Neither may be overwritten by the text that comes back. The label is compared because it is
    // what the player sees in both cases.
    for (const bool isComposed : {false, true}) {
        input.SetValue("hello");
        Touch(At(bar + "BtnSend").WorldPosition());
        // The input empties at once, before the failure is known. That gap is when another text
        // can be begun.
        EXPECT_EQ(input.Value(), "");
        input.Focus();
        isComposed ? input.Compose("never mind") : input.Type("never mind");
        Play(1);
        EXPECT_EQ(TextOf(bar + "InputWorld/Label"), "never mind");
        EXPECT_EQ(TakeMessage(), "That did not work. Please try again.");
    }
}

TEST_F(ChatTest, RefusedWordsAreNotSentButEmoticonsAre) {
    OpenChat();
    // The last text only becomes a refused word once its line break is gone, so the check has to
    // see the joined text.
    for (const char* text : {"oh shit", "hello!", "안녕", "  ", "sh\nit"}) Say(text);
    EXPECT_THAT(StoredMessages(), IsEmpty());
    Say(std::string(150, 'a'));
    EXPECT_EQ(StoredMessages().front()["chat_text"], std::string(100, 'a'));

    // The refused word stays in the input to show that an emoticon is sent regardless of it. Rows
    // count from 0, so row 17 is the eighteenth emoticon, 670018.
    Type(bar + "InputWorld", "shit");
    Tap(bar + "BtnEmoticon");
    Screenshot("Emoticons");
    ASSERT_EQ(RowCount("Emoticons/ScrollView/Grid"), 18);
    // Back closes only the emoticons here, so the button has to be tapped again to open them.
    EXPECT_FALSE(BackMakesSound());
    Tap(bar + "BtnEmoticon");
    Tap(Row("Emoticons/ScrollView/Grid", 17));
    Play(0.6);
    EXPECT_EQ(Lines().front(), "670018");
    EXPECT_EQ(ChatLine(), "Mira: (gasps)");
    EXPECT_TRUE(IsAllClosed());
    // The chat button shows an emoticon as words, so each of the 18 ids in the grid needs a text
    // of its own.
    for (int id = 670001; id <= 670018; ++id)
        EXPECT_TRUE(Message::GetMessage("EMOTICON_" + std::to_string(id)).starts_with('(')) << id;
}

TEST_F(GuildChatTest, ABanClosesTheWorldButNotTheGuildUntilItRunsOut) {
    ReceiveMessage("hello");
    // The extra second and the open last digit below leave room for the clock to move on before
    // the label is read. A hundred hours also shows that the hours don't wrap into days.
    Data().p_info->ban_end_time = ServerNow().AddHours(100).AddSeconds(1);
    Data().p_info->report_chat_count = 4;
    OpenChat();
    EXPECT_THAT(TextOf("Chatting/Ban/Label"), testing::StartsWith("Chat opens again in 100:00:0"));
    EXPECT_THAT(Lines(), IsEmpty());
    EXPECT_FALSE(CanTap(bar + "InputWorld"));
    Screenshot("Ban");
    Tap(bar + "BtnEmoticon");
    Tap(Row("Emoticons/ScrollView/Grid", 0));
    // Only Ann's message is stored: the ban stops emoticons as well as typed text.
    EXPECT_EQ(StoredMessages().size(), 1u);
    Tap("Chatting/BtnInfo");
    EXPECT_EQ(TextOf("Reports/Count"), "4 total");
    Screenshot("Reports");
    Tap("Reports/BtnClose");

    Tap("Chatting/ChannelGuild");
    Say("still here");
    EXPECT_THAT(Lines(), ElementsAre("still here"));

    Data().p_info->ban_end_time = ServerNow().AddSeconds(2);
    Tap("Chatting/ChannelWorld");
    EXPECT_TRUE(IsShown("Chatting/Ban"));
    // No tap follows. The ban has to lift by itself when its time is up, and the world's messages
    // come back with it.
    Play(2.1);
    EXPECT_FALSE(IsShown("Chatting/Ban"));
    EXPECT_TRUE(CanTap(bar + "InputWorld"));
    EXPECT_THAT(Lines(), ElementsAre("hello"));
}

TEST_F(ChatTest, TheSettingsAndTheServerCanSwitchItOff) {
    // CHAT_REFRESH tells the game of the change. The fixture has a Post of its own for the chat
    // service, which hides the one for events, hence the leading colons.
    const auto setOption = [](bool isOn) {
        Data().optionChat = isOn;
        ::Post(CHAT_REFRESH, nullptr);
    };
    ReceiveMessage("hello");
    setOption(false);
    EXPECT_EQ(ChatLine(), "");
    OpenChat();
    EXPECT_FALSE(IsShown(list));
    Say("unsent");
    setOption(true);
    EXPECT_TRUE(IsShown(list));
    EXPECT_EQ(ChatLine(), "Ann: hello");

    for (const std::string& button :
         {bar + "BtnSend", bar + "BtnEmoticon", bar + "BtnChannel", std::string("Chatting/BtnBan")}) {
        Data().contents_open_check->chat_open = 0; // each time: a sync brings the server's own
        Tap(button);
    }
    EXPECT_TRUE(IsAllClosed());
    // Still Ann's message alone: what was said while the option was off never reached the service.
    EXPECT_EQ(StoredMessages().size(), 1u);
}

// ---- receiving

TEST_F(ChatTest, EachPlayerReadsTheCopiesOfOneLanguage) {
    OpenChat();
    for (const char* country : {"ja", "zh-CN", "zh-TW", "KR"}) Send(Content(country, {{"country", country}}));
    // These two arrive in the world channel, but their channel_num says otherwise. No reader may
    // see them, and the one with 1000 mustn't land in the guild's list either.
    Send(Content("elsewhere", {{"channel_num", 2}}));
    Send(Content("no guild", {{"channel_num", 1000}}));
    // English has no copies of its own and falls back to the Japanese ones. Korean reads those
    // too, and in addition the ones marked KR.
    const std::pair<const char*, std::vector<std::string>> readers[] = {
        {"ja", {"ja"}}, {"zh-CN", {"zh-CN"}}, {"zh-TW", {"zh-TW"}}, {"en", {"ja"}}, {"ko", {"ja", "KR"}}};
    for (const auto& [language, lines] : readers) {
        Preferences::SetText("GameLang", language);
        ChatManager::Ins().ChannelConnect();
        Play(0.7);
        EXPECT_THAT(Lines(), testing::UnorderedElementsAreArray(lines)) << language;
    }
    EXPECT_THAT(ChatManager::Ins().chat_data_list_g.list, IsEmpty());
}

TEST_F(ChatTest, ForgedMessagesHarmNobody) {
    OpenChat();
    // Each content fails at a different step: no JSON, a wrong shape, a text cut short, deep
    // nesting, a month 13, a number too large for a player id, a missing text, and emoticon names
    // outside the known set. None may become a row or stop the polling.
    for (const std::string& content : std::vector<std::string>{
             "no JSON", "", "[]", R"({"chatSend":[]})", R"({"chatSend":7})", R"({"chatSend":[[{}]]})",
             R"({"chatSend":[{"a)", std::string(5000, '['),
             Content("x", {{"chat_time", "13/45/2021 99:00:00"}}), Content("x", {{"player_uid", 1e30}}),
             Content("x", {{"chat_text", nullptr}}), Content("670019", {{"isSystemMessage", 2}}),
             Content("../icon_chat", {{"isSystemMessage", 2}})})
        Send(content);
    Play(1);
    EXPECT_THAT(Lines(), IsEmpty());

    const std::string codes = "[FF0000]red[-]\\nNO_KEY", flood(10'000, 'W');
    Data().serverTime->reset_time = ServerNow().AddHours(1);
    // Unlike the month 13 above, the years 1 and 9999 are valid dates, so these messages do show.
    ReceiveMessage("early", {{"chat_time", "01/01/0001 00:00:00"}});
    EXPECT_THAT(Lines(), ElementsAre("early"));
    ReceiveMessage(codes, {{"player_name", "[00FF00]Eve"},
                           {"chat_time", "12/31/9999 23:59:59"},
                           {"isSystemMessage", 7},
                           {"char_icon", 5}});
    // The colour codes and the backslash with its n must appear as plain characters, and NO_KEY
    // must not be looked up as a message.
    EXPECT_EQ(ChatLine(), "[00FF00]Eve: " + codes);
    EXPECT_TRUE(Ui().chatBtnTxt->Verbatim() && LabelOf(0, "Bubble/Text").Verbatim() &&
                LabelOf(0, "Title/Name").Verbatim());
    // The unknown icon 5 falls back to 100011, just as the unknown kind 7 is shown as ordinary
    // text.
    EXPECT_EQ(Side(0).Find("UserChar/Sprite")->Get<Sprite>()->SpriteName(), "100011_S");

    ReceiveMessage(std::string(99, 'a') + "😀",
                   {{"player_name", flood}, {"guild_name", flood}, {"intro_txt", flood}});
    // The message from the year 9999 doesn't hide later ones.
    EXPECT_EQ(ChatLine(), std::string(100, 'W') + ": " + std::string(99, 'a'));
    EXPECT_LE(Side(0).Find("Bubble")->Get<Sprite>()->Width(), 792);
    Screenshot("Forged");
    Tap(*Side(0).Find("UserChar"));
    EXPECT_EQ(TextOf("UserInfo/Intro/Text"), std::string(100, 'W'));
    Screenshot("ForgedSender");
}

// ---- the list

TEST_F(ChatTest, TheListShowsTheNewestFiftyAndStaysWhereOlderOnesAreRead) {
    OpenChat();
    // The messages are sent in reverse: "60" goes first but is dated 39 seconds ago, "1" goes last
    // and is dated 98 seconds ago. The order must therefore come from chat_time, not from arrival,
    // and the fifty newest are 60 down to 11.
    for (int i = 60; i > 0; --i)
        Send(Content(std::to_string(i), {{"chat_time", ServerNow().AddSeconds(i - 99).Text()}}));
    Play(1);
    ASSERT_EQ(Lines().size(), 50u);
    EXPECT_EQ(Lines().front(), "60");
    EXPECT_EQ(Lines().back(), "11");
    ScrollView& view = *At("Chatting/ScrollView").Get<ScrollView>();
    EXPECT_TRUE(Screen::TouchPoint(*Side(0).Find("UserChar")));

    // Someone else's message leaves a scrolled list where it is. The player's own brings it back
    // to the newest row.
    view.SetOffset(100);
    ReceiveMessage("more");
    EXPECT_EQ(view.Offset(), 100);
    Say("mine");
    EXPECT_TRUE(Screen::TouchPoint(*Side(0).Find("UserChar")));
}

TEST_F(ChatTest, ATitleTellsRankAndGuild) {
    // The ranks sit on both sides of the colour borders, 10 against 11 and 5000 against 5001, and
    // rank 0 shows no rank. A guild name of one character is left out, even if that character
    // takes three bytes, as 森 does.
    const struct {
        int ranking;
        uint32_t color;
        const char *guild, *rankShown, *guildShown;
    } titles[] = {{0, 0, "A", "", ""},
                  {10, 0xff56e9, "AB", "[Rank 10]", "<AB>"},
                  {11, 0xfff71d, "森", "[Rank 11]", ""},
                  {5000, 0x1fd657, "", "[Rank 5000]", ""},
                  {5001, 0xffffff, "", "[Rank 5001]", ""}};
    Data().serverTime->reset_time = ServerNow().AddHours(-1); // it doesn't know of summer time
    OpenChat();
    for (const auto& title : titles) {
        ReceiveMessage("hello", {{"ranking", title.ranking}, {"guild_name", title.guild}});
        EXPECT_EQ(LabelOf(0, "Title/Ranking").Text(), title.rankShown);
        EXPECT_EQ(LabelOf(0, "Title/Guild").Text(), title.guildShown);
        if (title.ranking) EXPECT_EQ(LabelOf(0, "Title/Ranking").GetColor(), Color::Hex(title.color));
    }
    EXPECT_EQ(LabelOf(0, "Time").Text(), "12:00") << "by the device's clock";
}

// ---- other players

struct SenderTest : GuildChatTest {
    // Ann speaks first, so her message is in row 1 below the player's own in row 0. OpenSender
    // relies on that order.
    SenderTest() {
        OpenChat();
        ReceiveMessage(
            "Who is up for the raid tonight",
            {{"ranking", 8}, {"guild_name", "Emberwatch"}, {"intro_txt", "Always after the next boss"}});
        Say("Count me in");
    }
    void OpenSender() { Tap(*Side(1).Find("UserChar")); }
};

TEST_F(SenderTest, ABlockHidesTheSenderUntilItIsLifted) {
    Tap(*Side(0).Find("UserChar"));
    EXPECT_TRUE(IsAllClosed()); // the player's own message
    // The success has to come last. The count at the start of each round proves that a lost or
    // refused request has hidden nothing.
    for (const Server::Fault& fault : {lost, Refused(), works}) {
        EXPECT_EQ(Lines().size(), 2u);
        SetFault("api/Profile/ChatUserBanEX", fault);
        OpenSender();
        Screenshot("Sender");
        Tap("Chat/UserInfo/BtnBan");
        EXPECT_EQ(TextOf("UserInfo/Confirm/Label"), "Block Ann?");
        Screenshot("Block");
        Tap("UserInfo/Confirm/BtnOK");
        EXPECT_TRUE(IsAllClosed());
    }
    ReceiveMessage("anyone");
    EXPECT_THAT(Lines(), ElementsAre("Count me in"));
    EXPECT_EQ(ChatLine(), "Mira: Count me in");

    Tap("Chatting/BtnBan");
    Screenshot("BanList");
    // As with the block, a failed request must leave the entry in the list for the next round.
    for (const Server::Fault& fault : {lost, Refused(), works}) {
        ASSERT_EQ(RowCount("BanList/ScrollView/Grid"), 1);
        SetFault("api/Profile/ChatUserBanCancelEX", fault);
        Tap("BanList/ScrollView/Grid/PF_BanList/BtnBanCancel");
        Tap("BanList/Confirm/BtnOK");
    }
    EXPECT_TRUE(IsShown("BanList/Empty"));
    PressBack();
    EXPECT_TRUE(IsAllClosed());
    ReceiveMessage("670015", {{"isSystemMessage", 2}});
    // "anyone" was received during the block and appears now: a block hides messages but doesn't
    // discard them.
    EXPECT_THAT(Lines(), ElementsAre("670015", "anyone", "Count me in", "Who is up for the raid tonight"));
    Screenshot("Talk");

    Tap(*Side(0).Find("UserChar"));
    Tap("Chat/UserInfo/BtnBan");
    Tap("UserInfo/Confirm/BtnOK");
    EXPECT_EQ(ChatLine(), "") << "it was hers";
}

TEST_F(ChatTest, TheFirstThirtyBlockedPlayersAreListed) {
    for (int i = 0; i < 35; ++i)
        Data().p_chat_blacklist_list.push_back(std::make_shared<Model::p_chat_blacklist>(1, i, "Someone"));
    OpenChat();
    Tap("Chatting/BtnBan");
    EXPECT_EQ(RowCount("BanList/ScrollView/Grid"), 30);
}

TEST_F(SenderTest, ThePopupWaitsForTheProfile) {
    const std::string profile = "api/Profile/GetOtherPlayerInfoEX";
    SetFault(profile, lost);
    OpenSender();
    Tap("Chat/UserInfo/BtnUserInfo");
    EXPECT_TRUE(IsAllClosed());

    // The answer is held back until the fault is lifted below. Meanwhile the back button must not
    // close the popup.
    SetFault(profile, late);
    OpenSender();
    Tap("Chat/UserInfo/BtnUserInfo");
    PressBack();
    EXPECT_TRUE(IsShown("Chat/UserInfo"));
    SetFault(profile, works);
    // No tap is needed: the late answer itself closes the popup and opens the profile.
    EXPECT_FALSE(IsShown("Chat/UserInfo"));
    EXPECT_EQ(LastForm(profile)["player_uid"], ann);
    EXPECT_TRUE(Ui().otherUserProfileCtr->Showing());
}
