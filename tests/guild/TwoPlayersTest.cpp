#include "GuildTest.h"
#include "battle/BattleSceneManager.h"
#include "battle/UnitCtr.h"
#include "chat/ChatTest.h"
#include "engine/Preferences.h"
#include "guild/GuildRules.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

/// Mira and Tomo take turns at the game, each with a device of their own.
struct TwoPlayersTest : GuildTest {
    TempFolder otherDevice;

    void ChangePlayer(TimeSpan away = {}) {
        Preferences::Save();
        std::swap(device.path, otherDevice.path);
        Preferences::Open(device.path);
        Preferences::SetText("GameLang", "en");
        Restart(away);
    }
    /// Mira founds the guild and Tomo applies. Afterwards Tomo is playing.
    void CreateGuildAndApply() {
        OpenGuild();
        CreateGuild();
        guild = Data().Guild->guild_uid;
        mira = Data().p_account->player_uid;
        ChangePlayer();
        Data().p_account->nickname = "Tomo";
        ChangeAccount([](Server::Account& account) { account.SingleRow("p_account")["nickname"] = "Tomo"; });
        OpenGuild();
        Tap("JoinSelect/GuildJoinButton");
        Tap(*RowWith(guildRows, "Line/GuildName", "Nightjars").Find("JoinButton"));
        Tap("GuildInfoPopup/Panel/Main/JoinButton");
        Confirm("GuildJoinConfirmPopup");
    }
    static BigInteger HeroAttack() { return BattleSceneManager::Ins().unitCtr_Player->battle_unit->attack; }
    void CheckInThrice() {
        for (const char* way : {"Normal", "Special", "Ad"}) {
            CheckIn(way);
            EXPECT_EQ(TakeRewards().size(), 2u) << way;
        }
    }
    /// What Mira does while Tomo is playing.
    void MiraPosts(const std::string& call, Form form) {
        form.update({{"player_uid", mira}, {"guild_uid", guild}, {"server_state", 1}});
        LocalServer::Post(Api(call), form);
    }

    int guild = 0, mira = 0;
};

TEST_F(TwoPlayersTest, TheyFoundAGuildAndWorkForItTogether) {
    CreateGuildAndApply();

    ChangePlayer(); // Mira
    OpenGuild();
    OpenApplicants();
    Tap(*RowWith(applicantRows, "Line/UserName", "Tomo").Find("Buttons/ConfirmButton"));
    PressBack();
    PressBack();
    CheckInThrice();
    OpenFood();
    const std::string job = TextIn(Row(jobRows, 0), "Title/Label");
    Tap(*Row(jobRows, 0).Find("Buttons/FoodGatheringButton"));

    ChangePlayer(); // Tomo
    OpenGuild();
    CheckInThrice();
    OpenFood();
    Tap("FoodGatheringPanel/TabButton/SupportButton");
    Play(0.4);
    EXPECT_THAT(Column(jobRows, "State/FoodGathering/Label"), ElementsAre("Gathering: Mira"));
    Tap(*Row(jobRows, 0).Find("Buttons/GatheringSupportButton"));
    Skip(TimeSpan::FromHours(8));
    Tap(*Row(jobRows, 0).Find("Buttons/GatheringSupportCompleteButton"));
    const Rewards ofTheHelper = TakeRewards();
    EXPECT_EQ(ofTheHelper.size(), 2u);
    EXPECT_TRUE(IsShown("FoodGatheringPanel/Expedition/Empty"));

    ChangePlayer(); // Mira
    OpenGuild();
    OpenFood();
    EXPECT_EQ(TextIn(Row(jobRows, 0), "State/GatheringSupport/Label"), "Helping: Tomo");
    Tap(*Row(jobRows, 0).Find("Buttons/FoodGatheringCompleteButton"));
    EXPECT_EQ(TakeRewards(), ofTheHelper);
    PressBack();

    Tap(lobby + "Info/Bottom/Buttons/TreasureButton");
    EXPECT_EQ(TextOf("GuildTreasurePopup/Panel/Main/FlagCount/Label"), "10");
    const BigInteger attack = HeroAttack();
    Tap(*Row(treasureRows, 0).Find("UseableButton"));
    SayYes();
    EXPECT_GT(HeroAttack(), attack);
    PressBack();
    EXPECT_THAT(TextIn(Row(feedRows, 0), ""), HasSubstr("] Mira raised Banner of Valour to level 1."));
    EXPECT_THAT(Column(feedRows, ""), Contains(HasSubstr("] Mira went gathering: " + job + ".")));
    EXPECT_THAT(Column(feedRows, ""), Contains(HasSubstr("] Tomo lent a hand: " + job + ".")));
    Screenshot("LobbyOfTwo");

    OpenMembers();
    Manage("ViceMasterManaging", "Tomo");
    EXPECT_THAT(Column(memberRows, "Line/Top/State"), ElementsAre("Master", "Vice master"));
    Manage("FireButton", "Tomo");
    EXPECT_THAT(Column(memberRows, "Line/Top/NameLabel"), ElementsAre("Mira"));
}

TEST_F(TwoPlayersTest, AnApplicantIsAcceptedAndExpelledWhilePlaying) {
    CreateGuildAndApply();
    MiraPosts("GuildRequestConfirm", {{"request_id", Data().p_guild_request_list.at(0)->request_id}});
    PressBack();
    Tap("GuildListPanel/Buttons/WaitToJoinButton");
    EXPECT_EQ(TextOf(lobby + "Info/Master/MasterName/Label"), "Mira");
    const auto chatLineAfter = [&, channel = ChatTest::GuildChannel()](const std::string& text) {
        Play(1);
        const std::string content = ChatTest::Content(text, {{"player_name", "Mira"}, {"channel_num", 1000}});
        server.host->AskChat("send", {{"channel", channel}, {"content", content}});
        Play(5);
        return TextOf("ChatPanel/ChatBtn/Txt");
    };
    EXPECT_EQ(chatLineAfter("welcome"), "Mira: welcome");

    MiraPosts("GuildLeave", {{"member_uid", Guilds::OwnMember()->member_uid}, {"is_fire", 1}});
    OpenMembers();
    EXPECT_EQ(TakeMessage(), "You no longer belong to Nightjars.");
    EXPECT_TRUE(IsAllClosed());
    EXPECT_NE(chatLineAfter("he is gone"), "Mira: he is gone");
}
