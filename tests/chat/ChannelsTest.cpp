#include "ChatTest.h"
#include "engine/App.h"
#include "engine/File.h"
#include "server/Guild.h"

#include <regex>

// ---- the service

TEST_F(ChatTest, TheFirstPlayerCreatesChannelOneAndOnlyTheKeyMay) {
    EXPECT_EQ(Preferences::GetInt("ChatChannel"), 1);
    EXPECT_EQ(RequestCount("chat/create"), 1);
    EXPECT_EQ(LastForm("chat/create").dump(),
              R"({"name":")" + ChannelName() + R"(","uniqueId":")" + ChannelName() + "\"}");

    const std::string key = Define::Ins().chatKey, dashboard = "v1/api/project/any/channel";
    EXPECT_TRUE(std::regex_match(key, std::regex("[0-9a-f]{48}")));
    const Json channel = {{"name", "new"}, {"uniqueId", "new"}};
    EXPECT_EQ(Post(dashboard, channel, "X-API-Key: wrong")->error, "HTTP status 401");
    EXPECT_EQ(Post("chat/channel", {{"channel", "new"}})->error, "HTTP status 404");
    EXPECT_EQ(Post("chat/send", "no form")->error, "HTTP status 400");
    for (int time = 0; time < 2; ++time) EXPECT_EQ(Post(dashboard, channel, "X-API-Key: " + key)->error, "");
    Send("x", "new");
}

TEST_F(GuildChatTest, TheServiceLetsPlayersSpeakOnlyAsThemselvesAndOnlyWhereTheyBelong) {
    const int me = Data().p_account->player_uid;
    const std::string world = ChannelName(), guild = GuildChannel(), forbidden = "HTTP status 403";
    const auto say = [&](const std::string& channel, const Json& changes) {
        Json sender = {{"player_uid", me}, {"player_name", "Mira"}};
        if (!changes.empty()) sender.update(changes);
        return Post("chat/send", {{"channel", channel}, {"content", Content("hi", sender)}})->error;
    };
    const Json toGuild = {{"channel_num", 1000}};
    EXPECT_EQ(say(world, {}), "");
    EXPECT_EQ(say(world, {{"player_uid", ann}}), forbidden);
    EXPECT_EQ(say(world, {{"player_name", "Ann"}}), forbidden);
    EXPECT_EQ(say(world, toGuild), forbidden) << "it would show in everybody's guild tab";
    EXPECT_EQ(say(world, {{"intro_txt", std::string(5000, 'W')}}), forbidden);
    EXPECT_EQ(say(world, {{"chat_time", "never"}}), "HTTP status 400");
    EXPECT_EQ(Post("chat/connect", {{"member", "somebody"}})->error, forbidden);
    for (const std::string& pass : {std::string("x"), std::to_string(me) + ".guess"})
        EXPECT_EQ(Post("chat/channel", {{"channel", world}}, "X-Chat-Pass: " + pass)->error,
                  "HTTP status 401");

    ChangeAccount(
        [](Server::Account& player) { player.SingleRow("p_info")["ban_end_time"] = "2099-01-01 00:00:00"; });
    EXPECT_EQ(say(world, {}), forbidden);
    EXPECT_EQ(say(guild, toGuild), "");

    OpenChat();
    Play(1); // the chat line shows newer messages only
    ReceiveMessage("still a member", toGuild, guild);
    ChangeAccount([](Server::Account& player) { Server::Leave(*Server::GuildOf(player), player); });
    ReceiveMessage("behind her back", toGuild, guild); // the player's game doesn't know yet
    EXPECT_EQ(ChatLine(), "Ann: still a member");
    EXPECT_EQ(say(guild, toGuild), forbidden);
    EXPECT_EQ(Post("chat/history", {{"channel", guild}, {"count", 1}})->error, forbidden);
    Tap("Chatting/ChannelGuild");
    Say("anybody there");
    EXPECT_EQ(TakeMessage(), "That did not work. Please try again.");
    ReceiveMessage("the world goes on");
    EXPECT_EQ(ChatLine(), "Ann: the world goes on");
}

TEST_F(ChatTest, TheNewestThirtyMessagesComeBackAfterARestartOfAServerWithOlderSettings) {
    for (int i = 0; i < 35; ++i)
        for (const char* country : {"ja", "zh-CN", "zh-TW"})
            Send(Content(std::to_string(i),
                         {{"country", country}, {"chat_time", ServerNow().AddSeconds(i - 60).Text()}}));
    Json settings = Json::parse(*ReadFile(server.host->SettingsFile()));
    settings.erase("chatKey");
    settings.erase("chatAddress");
    WriteFile(server.host->SettingsFile(), settings.dump());
    server.Restart();
    EXPECT_EQ(Define::Ins().chatKey.size(), 48u);

    Restart();
    EXPECT_EQ(ChatLine(), "Ann: 34");
    OpenChat();
    ASSERT_EQ(Lines().size(), 30u);
    EXPECT_EQ(Lines().front(), "34");
    EXPECT_EQ(Lines().back(), "5");
}

// ---- away

TEST_F(ChatTest, WithTheServiceAwayTheGameStartsAndAMoveLeavesNoBlock) {
    for (const Server::Fault& fault : {lost, late, Server::Fault{.garbage = true}}) {
        SetFault("chat/connect", fault);
        Restart();
        OpenChat();
        Say("hello");
        MoveTo(std::to_string(ChatManager::ChosenChannel() + 1));
        EXPECT_TRUE(IsAllClosed());
        EXPECT_THAT(Lines(), IsEmpty());
        EXPECT_EQ(TakeMessage(), "");
        SetFault("chat/connect", works);
    }
    EXPECT_EQ(RequestCount("chat/send"), 0);
}

TEST_F(ChatTest, AConnectionThatComesAfterTheHistoryHasGivenUpStillBringsLiveMessages) {
    SetFault("chat/connect", late);
    Restart();
    Play(5);
    SetFault("chat/connect", works);
    ReceiveMessage("at last");
    EXPECT_EQ(ChatLine(), "Ann: at last");
}

TEST_F(GuildChatTest, WhatWasLostAtTheLoginIsTriedAgainOnTheReturnAndWhenTheChatOpens) {
    for (const char* call : {"chat/connect", "chat/channel"}) {
        for (const bool isReturn : {true, false}) {
            SCOPED_TRACE(std::string(call) + (isReturn ? " on the return" : " when the chat opens"));
            SetFault(call, lost);
            Restart();
            Play(10); // the start's own tries are over
            SetFault(call, works);
            if (isReturn) Pause(TimeSpan::FromMinutes(1));
            if (!isReturn) OpenChat();
            Play(3);
            if (isReturn) OpenChat();
            Say("hello");
            EXPECT_THAT(Lines(), testing::Contains("hello"));
            Tap("Chatting/ChannelGuild");
            Say("hello guild");
            EXPECT_THAT(Lines(), testing::Contains("hello guild"));
        }
    }
}

TEST_F(ChatTest, ALineThatNoChannelTakesStaysToBeSentAgain) {
    SetFault("chat/connect", lost);
    Restart();
    OpenChat();
    Say("hello");
    EXPECT_EQ(At(bar + "InputWorld").Get<TextInput>()->Value(), "hello");
    SetFault("chat/connect", works);
    Tap(bar + "BtnSend");
    Play(2);
    Tap(bar + "BtnSend");
    Play(0.6);
    EXPECT_THAT(Lines(), ElementsAre("hello"));
}

TEST_F(ChatTest, LinesOfOneSecondKeepTheirOrderWhenTheHistoryIsLoaded) {
    const auto say = [&](const char* text) { Send(Content(text, {{"chat_time", "03/03/2027 12:00:00"}})); };
    OpenChat();
    for (const char* text : {"one", "two", "three"}) say(text);
    Play(1);
    EXPECT_THAT(Lines(), ElementsAre("three", "two", "one"));
    SetFault("chat/history", late);
    for (const bool isAway : {true, false}) App::NotifyPause(isAway); // the return loads the history
    say("four");
    Play(1);
    SetFault("chat/history", works);
    EXPECT_THAT(Lines(), ElementsAre("four", "three", "two", "one"));
}

TEST_F(ChatTest, WhatLostPollsHaveMissedComesWithTheNext) {
    OpenChat();
    SetFault("chat/poll", replyLost);
    ReceiveMessage("one");
    EXPECT_THAT(Lines(), IsEmpty());
    SetFault("chat/poll", works);
    ReceiveMessage("two");
    EXPECT_THAT(Lines(), ElementsAre("two", "one"));
}

TEST_F(ChatTest, ALineThatComesLiveAndWithAHistoryShowsOnceAndTwoEqualOnesBothShow) {
    OpenChat();
    const std::string hi = Content("hi");
    for (int time = 0; time < 2; ++time) Send(hi);
    Play(1);
    SetFault("chat/poll", lost);
    Send(Content("你好", {{"country", "zh-CN"}})); // the last one in the history
    Send(Content("hello", {{"chat_time", "01/01/2099 00:00:00"}}));
    for (const bool isAway : {true, false}) App::NotifyPause(isAway); // the return loads the history
    Play(1);
    EXPECT_THAT(Lines(), ElementsAre("hello", "hi", "hi"));
    SetFault("chat/poll", works);
    Play(1);
    EXPECT_THAT(Lines(), ElementsAre("hello", "hi", "hi"));
}

// ---- moving

TEST_F(ChatTest, AMoveLeavesOneChannelForAnotherWhichIsCreatedIfNeedBe) {
    OpenChat();
    ReceiveMessage("in one");
    MoveTo("7");
    EXPECT_EQ(TextOf(bar + "BtnChannel/Label"), "Ch.07");
    EXPECT_TRUE(IsAllClosed());
    EXPECT_THAT(Lines(), IsEmpty());
    ReceiveMessage("unheard");
    ReceiveMessage("in seven", {{"channel_num", 7}}, ChannelName("7"));
    Say("me too");
    EXPECT_THAT(Lines(), ElementsAre("me too", "in seven"));
    EXPECT_EQ(StoredMessages(ChannelName("7")).front()["channel_num"], 7);

    Tap(bar + "BtnChannel");
    Type("ChannelMove/Input", "1");
    Tap("ChannelMove/BtnOK");
    EXPECT_EQ(TextOf(bar + "BtnChannel/Label"), "Ch.01") << "the number of the last time is gone";
    EXPECT_THAT(Lines(), ElementsAre("unheard", "in one"));
}

TEST_F(ChatTest, ANumberThatIsNoOtherChannelIsCorrectedAndMovesNowhere) {
    OpenChat();
    MoveTo("3");
    for (const auto& [typed, left] :
         {std::pair("0", "1"), {"-3", "1"}, {"3", "1"}, {"150", "99"}, {"abc", "abc"}}) {
        MoveTo(typed);
        EXPECT_EQ(TextOf("ChannelMove/Input/Label"), left) << typed;
        EXPECT_EQ(ChatManager::ChosenChannel(), 3) << typed;
    }
    Screenshot("ChannelMove");
    EXPECT_FALSE(BackMakesSound());
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(ChatTest, AMoveEndsWhateverFailsAndAFailedLookUpCreatesOnlyOnce) {
    OpenChat();
    ReceiveMessage("in one");
    SetFault("chat/channel", lost);
    const int created = RequestCount("chat/create");
    MoveTo("2");
    Play(2);
    EXPECT_EQ(RequestCount("chat/create"), created + 1);
    EXPECT_TRUE(IsAllClosed());
    Say("to nobody");
    EXPECT_EQ(RequestCount("chat/send"), 0);

    SetFault("chat/channel", works);
    SetFault("chat/history", late);
    MoveTo("1");
    EXPECT_TRUE(IsShown("SceneManager/ClickPrevention"));
    SetFault("chat/history", lost);
    EXPECT_TRUE(IsAllClosed());
    MoveTo("2");
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(GuildChatTest, WhatTheNetworkKeepsAwayComesAsSoonAsItIsBack) {
    OpenChat();
    MoveTo("7");
    Send(Content("in seven", {{"channel_num", 7}}), ChannelName("7"));
    MoveTo("1");
    Send(Content("in one"));
    Send(Content("in the guild", {{"channel_num", 1000}}), GuildChannel());
    for (const auto& [call, number, line] : {std::tuple("chat/connect", "7", "in seven"),
                                             {"chat/channel", "1", "in one"},
                                             {"chat/history", "7", "in seven"}}) {
        SCOPED_TRACE(call);
        SetFault(call, lost);
        Restart();
        OpenChat();
        MoveTo(number);
        Play(10);
        EXPECT_THAT(Lines(), IsEmpty());
        EXPECT_TRUE(IsShown("Chatting/Connecting"));
        EXPECT_FALSE(IsShown("Chatting/Empty"));
        Screenshot("Connecting");
        SetFault(call, works);
        Play(7);
        EXPECT_THAT(Lines(), ElementsAre(line));
        EXPECT_FALSE(IsShown("Chatting/Connecting"));
        Tap("Chatting/ChannelGuild");
        EXPECT_THAT(Lines(), ElementsAre("in the guild"));
        Tap("Chatting/ChannelWorld");
    }
}

// ---- the guild's channel

TEST_F(GuildChatTest, TheGuildTalksInAChannelOfItsOwn) {
    OpenChat();
    ReceiveMessage("for the guild", {{"channel_num", 1000}}, GuildChannel());
    EXPECT_THAT(Lines(), IsEmpty());
    Tap("Chatting/ChannelGuild");
    EXPECT_FALSE(IsShown(bar + "BtnChannel"));
    Say("aye");
    EXPECT_THAT(Lines(), ElementsAre("aye", "for the guild"));
    EXPECT_EQ(StoredMessages(GuildChannel()).front()["channel_num"], 1000);
    EXPECT_EQ(StoredMessages(GuildChannel()).front()["guild_name"], "Tidewrights");
    EXPECT_THAT(StoredMessages(), IsEmpty());
    Screenshot("GuildTab");

    Restart();
    OpenChat();
    Tap("Chatting/ChannelGuild");
    EXPECT_THAT(Lines(), ElementsAre("aye", "for the guild"));
}

TEST_F(GuildChatTest, TheSubscriptionFollowsTheGuild) {
    ChatManager& chat = ChatManager::Ins();
    const std::string channel = GuildChannel();
    const auto receiveInGuild = [&](const char* text) {
        ReceiveMessage(text, {{"channel_num", 1000}}, channel);
    };
    OpenChat();
    Tap("Chatting/ChannelGuild");
    receiveInGuild("before");
    const int lookUps = RequestCount("chat/channel");
    chat.FollowGuild();
    Play(0.5);
    EXPECT_EQ(RequestCount("chat/channel"), lookUps);
    EXPECT_THAT(Lines(), ElementsAre("before"));

    const auto guild = std::exchange(Data().Guild, nullptr);
    chat.FollowGuild();
    EXPECT_EQ(chat.channelList[1], std::nullopt);
    EXPECT_THAT(chat.chat_data_list_g.list, IsEmpty());
    EXPECT_TRUE(IsShown("Chatting/NoGuild"));
    Say("let me in");
    receiveInGuild("behind her back");
    EXPECT_EQ(ChatLine(), "Ann: before");
    EXPECT_EQ(StoredMessages(channel).size(), 2u);
    Screenshot("NoGuild");

    Data().Guild = guild;
    chat.FollowGuild();
    Play(0.5);
    receiveInGuild("welcome back");
    EXPECT_THAT(Lines(), ElementsAre("welcome back", "behind her back", "before"));

    ++guild->guild_uid; // expelled and accepted elsewhere between two checks
    ChangeAccount(
        [&](Server::Account& player) { player.FindOrAddSingleRow("guild")["guild_uid"] = guild->guild_uid; });
    chat.FollowGuild();
    Play(0.5);
    receiveInGuild("the old guild");
    Say("hello all");
    EXPECT_THAT(Lines(), ElementsAre("hello all"));
}

TEST_F(GuildChatTest, ANewLoginKeepsNothingOfTheLast) {
    const std::string channel = GuildChannel();
    Data().Guild = nullptr;
    ChatManager::Ins().Connect({});
    EXPECT_THAT(ChatManager::Ins().channelList, ElementsAre(std::nullopt, std::nullopt));
    Play(0.5);
    ReceiveMessage("guild", {{"channel_num", 1000}}, channel);
    EXPECT_FALSE(ChatClient::Ins().IsSubscribed(channel));
    EXPECT_NE(ChatLine(), "Ann: guild");
}
