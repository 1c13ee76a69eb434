#include "GuildTest.h"
#include "core/state/EventManager.h"
#include "shell/ScreenCtr.h"

using testing::ElementsAre;

struct GuildJoiningTest : GuildTest {
    const std::string create = "GuildCreatePopup/Panel/Main/";

    GuildJoiningTest() { OpenGuild(); }

    void Apply(const std::string& guild) {
        Tap(*RowWith(guildRows, "Line/GuildName", guild).Find("JoinButton"));
        Tap("GuildInfoPopup/Panel/Main/JoinButton");
        Confirm("GuildJoinConfirmPopup");
    }
    void Retype(const std::string& input, const std::string& text) {
        At(input).Get<TextInput>()->SetValue("");
        Type(input, text);
    }
};

TEST_F(GuildJoiningTest, OnlyANameThatPassesAndCanBePaidForSwitchesTheCreateButtonOn) {
    Screenshot("JoinSelect");
    Tap("JoinSelect/GuildCreateButton");
    EXPECT_FALSE(MakesSound([&] { At("GuildCreatePopup").Get<ScreenCtr>()->Open(); }))
        << "only its button clicks";
    EXPECT_EQ(TextOf(create + "CreateButton/Price/Label"), "x500");
    EXPECT_FALSE(CanTap(create + "CreateButton"));
    const struct {
        const char* name;
        bool isOn, warns;
    } cases[] = {{"Owls", true, false},       {"Owls!", false, true},  {"O", false, false},
                 {"TenLetters", true, false}, {"O wls", false, false}, {"ElevenOfThe", false, false}};
    for (const auto& each : cases) {
        Retype(create + "GuildNameInput/NameInput", each.name);
        EXPECT_EQ(CanTap(create + "CreateButton"), each.isOn) << each.name;
        EXPECT_EQ(IsShown(create + "GuildNameInput/WarningLabel"), each.warns) << each.name;
        if (each.warns) Screenshot("Create");
    }
    SetBalance(Item::Dia, 499);
    Retype(create + "GuildNameInput/NameInput", "Owls");
    EXPECT_FALSE(CanTap(create + "CreateButton"));
}

TEST_F(GuildJoiningTest, AGuildIsFoundedWithItsConditionsAfterANoARefusalAndALoss) {
    const std::string level = create + "JoinCondition/LimitLevel/";
    const BigInteger diamonds = Balance(Item::Dia);
    CreateGuild("Emberfold");
    EXPECT_EQ(TakeMessage(), "Another guild bears this name.");
    SetFault(Api("GuildCreate2"), lost);
    CreateGuild();
    EXPECT_EQ(TakeMessage(), failed);
    SetFault(Api("GuildCreate2"), works);

    Tap("JoinSelect/GuildCreateButton");
    Tap(level + "CheckBox");
    EXPECT_EQ(TextOf(level + "LevelInput/Label"), "Lv.1");
    const std::string highest = "Lv." + std::to_string(Data().p_account->maxLevel);
    for (const auto& [typed, shown] : std::vector<std::pair<std::string, std::string>>{
             {"0", "Any level"}, {"999999", highest}, {"3x", "Any level"}, {"35", "Lv.35"}}) {
        EXPECT_TRUE(MakesSound([&] { Type(level + "LevelInput", typed); }));
        EXPECT_EQ(TextOf(level + "LevelInput/Label"), shown);
        EXPECT_EQ(At(level + "LevelInput/Label").Get<Label>()->Alpha(), shown == "Any level" ? 0.6f : 1);
        EXPECT_EQ(IsShown(level + "CheckBox/Check"), shown != "Any level");
    }
    Tap(create + "JoinCondition/Condition/CheckBox");
    Type(create + "GuildNameInput/NameInput", "Owls");
    Tap(create + "CreateButton");
    EXPECT_EQ(TextOf("PF_CommonYesNo/Panel/Label"), "Create a guild for 500 diamonds?");
    SayNo();
    Tap(create + "CreateButton");
    SayYes();
    EXPECT_EQ(TextOf(lobby + "Info/GuildName/NameLabel"), "Owls");
    EXPECT_EQ(Data().Guild->join_level_type, 35);
    EXPECT_EQ(Data().Guild->join_type, Model::JOIN_TYPE::FREE_JOIN);
    EXPECT_EQ(Balance(Item::Dia), diamonds - 500);
    CloseGuild();
}

TEST_F(GuildJoiningTest, TheListShowsEachGuildOnceAndKeepsItsRowsWhenOneIsLost) {
    ChangeAccount([](Server::Account& player) {
        for (Server::Account* guild : Server::AllGuilds(player))
            for (Server::Json& treasure : (*guild)["p_guild_treasure"])
                treasure["treasure_value"] = Server::Int(treasure, "treasure_id") == 7103 ? 5 : 40;
    });
    Tap("JoinSelect/GuildJoinButton");
    Screenshot("GuildList");
    EXPECT_EQ(server.host->ReceivedBy(Api("GuildRecommendList")).reply.at("p_guild_treasure").size(), 4u);
    const Object& row = RowWith(guildRows, "Line/GuildName", "Reedwalkers");
    EXPECT_EQ(TextIn(row, "Line/Level"), "Lv.2");
    EXPECT_EQ(TextIn(row, "Line/MaxMember"), "/26");
    EXPECT_EQ(TextIn(row, "JoinButton/Condition/Lv/Label"), "1");
    EXPECT_EQ(TextIn(row, "JoinButton/Condition/State/Label"), "Join now");

    for (const Server::Fault& fault : {late, lost}) {
        SetFault(Api("GuildRecommendList"), fault);
        for (int tap = 0; tap < 2; ++tap) {
            Tap("GuildListPanel/Buttons/RefreshButton");
            EXPECT_EQ(TakeMessage(), fault.isRequestLost ? failed : "");
        }
        SetFault(Api("GuildRecommendList"), works);
        EXPECT_EQ(RowCount(guildRows), 4);
    }

    for (const auto& [name, found] : {std::pair("Tide", 1), std::pair("Nobody", 0)}) {
        Tap("GuildListPanel/Buttons/SearchButton");
        EXPECT_FALSE(CanTap("GuildSearchPopup/Panel/Main/SearchButton")) << "the hint is no name";
        Type("GuildSearchPopup/Panel/Main/TextInput", name);
        Screenshot("Search");
        Tap("GuildSearchPopup/Panel/Main/SearchButton");
        EXPECT_EQ(RowCount(guildRows), found);
        EXPECT_EQ(IsShown("GuildListPanel/Empty"), found == 0);
    }
    Screenshot("GuildListEmpty");
    Tap("GuildListPanel/Buttons/SearchButton");
    CloseGuild();
    OpenGuild();
    EXPECT_FALSE(IsShown("GuildSearchPopup"));
}

TEST_F(GuildJoiningTest, ASearchMindsNoCapitalsAndIsNotReplacedByAnOlderAnswer) {
    SetFault(Api("GuildRecommendList"), late);
    Tap("JoinSelect/GuildJoinButton");
    Tap("GuildListPanel/Buttons/SearchButton");
    Type("GuildSearchPopup/Panel/Main/TextInput", "tIDE");
    Tap("GuildSearchPopup/Panel/Main/SearchButton");
    EXPECT_THAT(Column(guildRows, "Line/GuildName"), ElementsAre("Tidewrights"));
    SetFault(Api("GuildRecommendList"), works);
    EXPECT_THAT(Column(guildRows, "Line/GuildName"), ElementsAre("Tidewrights"));
}

TEST_F(GuildJoiningTest, AGuildThatIsFoundedAfterThePlayerHasLeftMakesNoSound) {
    SetFault(Api("GuildCreate2"), late);
    CreateGuild();
    CloseGuild();
    Tap("TopRightInfo/ButtonInventory"); // which silences the battle
    EXPECT_FALSE(MakesSound([&] { SetFault(Api("GuildCreate2"), works); }));
    PressBack();
    OpenGuild();
    EXPECT_TRUE(IsShown(lobby));
}

TEST_F(GuildJoiningTest, ARequestWaitsUntilItIsWithdrawn) {
    const std::string waiting = "WaitToJoinGuildListPanel/Scrollview/Grid";
    Tap("JoinSelect/GuildJoinButton");
    Tap(*RowWith(guildRows, "Line/GuildName", "Tidewrights").Find("JoinButton"));
    EXPECT_EQ(TextOf("GuildInfoPopup/Panel/Main/JoinCondition/ConditionLabel"), "From level 20\nBy request");
    EXPECT_EQ(TextOf("GuildInfoPopup/Panel/Main/AboutGuild/AboutLabel"), "Slow water carves stone.");
    EXPECT_EQ(TextOf("GuildInfoPopup/Panel/Main/JoinButton/Label"), "Request") << "as in the list";
    Screenshot("GuildInfo");
    Tap("GuildInfoPopup/Panel/Main/JoinButton");
    EXPECT_EQ(TextOf("GuildJoinConfirmPopup/Panel/Main/ConfirmButton/Label"), "Request");
    PressBack();
    PressBack();
    SetFault(Api("GuildRequest"), late);
    Apply("Tidewrights");
    PressBack();
    Tap("JoinSelect/GuildCreateButton");
    SetFault(Api("GuildRequest"), works);
    EXPECT_TRUE(IsShown("GuildCreatePopup")) << "which the player has gone on to";
    PressBack();
    Tap("JoinSelect/GuildJoinButton");
    Apply("Tidewrights");
    EXPECT_THAT(Column(waiting, "Line/GuildName"), ElementsAre("Tidewrights"));
    Screenshot("Waiting");
    Tap(*Row(waiting, 0).Find("Buttons/InfoButton"));
    EXPECT_FALSE(IsShown("GuildInfoPopup/Panel/Main/JoinButton"));
    PressBack();
    PressBack();
    Tap("GuildListPanel/Buttons/WaitToJoinButton");

    for (const bool isLost : {true, false}) {
        SetFault(Api("GuildRequestCancel"), isLost ? lost : works);
        Tap(*Row(waiting, 0).Find("Buttons/CancelButton"));
        EXPECT_EQ(TextOf("GuildJoinCancelPopup/Panel/Main/InfoText"),
                  "Withdraw your request to Tidewrights?");
        Screenshot("Question");
        Confirm("GuildJoinCancelPopup");
        EXPECT_EQ(TakeMessage(), isLost ? failed : "");
        EXPECT_EQ(RowCount(waiting), isLost ? 1 : 0);
    }
    EXPECT_TRUE(IsShown("WaitToJoinGuildListPanel/Empty"));
    CloseGuild();
}

TEST_F(GuildJoiningTest, EachRefusalOfARequestHasItsReason) {
    Tap("JoinSelect/GuildJoinButton");
    const std::pair<Server::Fault, std::string> cases[] = {
        {Refused(-2), "This guild asks for player level 20."},
        {Refused(-3), "You left a guild not long ago. Please wait a while."},
        {Refused(-4), "Guilds take no one in during a raid."},
        {Refused(3), "You already belong to a guild."}, // although the reload then brings none
        {Refused(0), ""},
        {lost, failed}};
    for (const auto& [fault, message] : cases) {
        SetFault(Api("GuildRequest"), fault);
        Apply("Tidewrights");
        EXPECT_EQ(TakeMessage(), message);
        EXPECT_TRUE(IsShown("GuildListPanel"));
    }
}

TEST_F(GuildJoiningTest, WhatHasChangedSinceTheListWasMadeIsToldAsItIsNow) {
    Tap("JoinSelect/GuildJoinButton");
    const auto changeGuilds = [&](const std::function<void(Server::Account&)>& change) {
        ChangeAccount([&](Server::Account& player) {
            for (Server::Account* guild : Server::AllGuilds(player)) change(*guild);
        });
    };
    changeGuilds([](Server::Account& guild) { guild.SingleRow("p_guild")["join_level_type"] = 999; });
    Apply("Emberfold");
    EXPECT_EQ(TakeMessage(), "This guild asks for player level 999.");
    changeGuilds([](Server::Account& guild) {
        Server::GetRow(guild["p_guild_treasure"], "treasure_id", 7103)["treasure_value"] = -99;
    });
    Apply("Emberfold");
    EXPECT_EQ(TakeMessage(), "The guild is full.");
}

TEST_F(GuildJoiningTest, SomebodyWhoWasTakenInMeanwhileComesToThatGuild) {
    Tap("JoinSelect/GuildJoinButton");
    ChangeAccount([](Server::Account& player) {
        for (Server::Account* guild : Server::AllGuilds(player))
            if (guild->SingleRow("p_guild").at("guild_name") == "Emberfold") Server::Join(*guild, player);
    });
    Apply("Reedwalkers");
    EXPECT_EQ(TakeMessage(), "You already belong to a guild.");
    EXPECT_TRUE(IsShown("MainPanel/Lobby"));
    EXPECT_EQ(TextOf(lobby + "Info/GuildName/NameLabel"), "Emberfold");
    EXPECT_EQ(Column(feedRows, "").back(), "[2027-2-25 2:0:0] Linnet founded the guild.");
}

TEST_F(GuildJoiningTest, JoiningAndLeavingTellOfEachTreasureThatCounts) {
    ChangeAccount([](Server::Account& player) {
        for (Server::Account* guild : Server::AllGuilds(player)) {
            guild->SingleRow("p_guild")["guild_flag"] = 0; // or its master would raise the others
            for (Server::Json& treasure : (*guild)["p_guild_treasure"])
                treasure["treasure_level"] = Server::Int(treasure, "treasure_id") <= 7102 ? 10 : 0;
        }
    });
    std::vector<int> changedEffects;
    const auto record = [&](EVENT_TYPE, Component*, const Parameters& effect) {
        changedEffects.push_back(effect[0].Int());
    };
    EventManager::Ins().AddListener(GUILD_TREASURE_UPDATE, {&Data(), record});
    Tap("JoinSelect/GuildJoinButton");
    Apply("Emberfold");
    EXPECT_THAT(std::exchange(changedEffects, {}), ElementsAre(271001, 271013));

    OpenMembers();
    for (const bool isLost : {true, false}) {
        EXPECT_THAT(changedEffects, ElementsAre());
        SetFault(Api("GuildLeave"), isLost ? lost : works);
        Tap(members + "GuildMemberButton/Leave");
        EXPECT_EQ(TextOf("GuildLeaveConfirmPopup/Panel/Main/InfoText"), "Leave Emberfold?");
        Confirm("GuildLeaveConfirmPopup");
        EXPECT_EQ(TakeMessage(), isLost ? failed : "");
        EXPECT_EQ(IsShown("UI/Guild"), isLost);
    }
    EXPECT_THAT(changedEffects, ElementsAre(271001, 271013));
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(GuildMemberTest, ALateAnswerToLeavingClosesOnlyTheGuild) {
    OpenGuild();
    OpenMembers();
    SetFault(Api("GuildLeave"), late);
    Tap(members + "GuildMemberButton/Leave");
    Confirm("GuildLeaveConfirmPopup");
    CloseGuild();
    Tap("ChatPanel/ChatBtn");
    Tap("Chatting/BtnInfo");
    SetFault(Api("GuildLeave"), works);
    EXPECT_FALSE(Data().Guild);
    EXPECT_TRUE(IsShown("Chat/Reports"));
    PressBack();
    EXPECT_FALSE(IsShown("Chat/Reports"));
}

/// This happens after a change to another game server, which doesn't know the guild.
TEST_F(GuildMemberTest, NobodyMissesAGuildOfAnotherServer) {
    OpenGuild();
    server.host.reset();
    std::filesystem::remove_all(server.folder.path);
    server.start = "grown";
    server.Restart();
    Restart();
    OpenGuild();
    EXPECT_EQ(TakeMessage(), "");
    EXPECT_TRUE(IsShown("JoinSelect"));
}
