#include "GuildTest.h"

void GuildTest::OpenGuild() {
    if (IsShown("PF_OfflinePopup")) Tap("PF_OfflinePopup/Popup/GetButton");
    TakeRewards();
    if (!IsShown("UI/Contents")) Tap("BottomUI/Button/ButtonContents");
    Tap("Contents/List/Guild");
}

void GuildTest::CloseGuild() {
    for (int presses = 0; presses < 5 && IsShown("UI/Guild"); ++presses) PressBack();
    ASSERT_TRUE(IsAllClosed());
}

void GuildTest::CreateGuild(const std::string& name) {
    Tap("JoinSelect/GuildCreateButton");
    Type("GuildCreatePopup/Panel/Main/GuildNameInput/NameInput", name);
    Tap("GuildCreatePopup/Panel/Main/CreateButton");
    SayYes();
}

void GuildTest::OpenApplicants() {
    OpenManagement();
    Tap(options + "JoinManaging/SettingButton");
}

void GuildTest::OpenFood() {
    Tap("MainPanel/TabButton/FoodGatheringButton");
    Play(0.4);
}

void GuildTest::CheckIn(const std::string& way) {
    Tap(lobby + "Info/Bottom/Buttons/AttendanceButton");
    Tap("AttendanceCheckPopup/Panel/Main/Buttons/" + way + "Attendance");
    if (way == "Special") Confirm("SpecialAttendancePopup");
    PlayUntil([&] { return !IsShown("AttendanceCheckPopup"); }, 60);
}

void GuildTest::Manage(const std::string& mode, const std::string& member) {
    if (!RowWith(memberRows, "Line/Top/NameLabel", member).Find("SelectButton")->Showing())
        Tap(members + "GuildMasterButton/" + mode);
    Tap(*RowWith(memberRows, "Line/Top/NameLabel", member).Find("SelectButton"));
    Confirm("GuildManagingConfirmPopup");
}

GuildTest::Rewards GuildTest::TakeRewards() {
    Rewards rewards;
    if (!IsShown("CenterUI/ItemGetPopUp")) return rewards;
    for (int i = 0; i < RowCount("ItemGetPopUp/ScrollView/Grid"); ++i) {
        const Object& box = Row("ItemGetPopUp/ScrollView/Grid", i);
        rewards.emplace_back(std::stoi(box.Find("Frame/item")->Get<Sprite>()->SpriteName()),
                             std::stoi(TextIn(box, "Frame/Label")));
    }
    for (int presses = 0; presses < 3 && IsShown("CenterUI/ItemGetPopUp"); ++presses) PressBack();
    return rewards;
}

std::vector<std::string> GuildTest::Column(const std::string& table, std::string_view path) {
    std::vector<std::string> texts;
    for (int i = 0; i < RowCount(table); ++i) texts.push_back(TextIn(Row(table, i), path));
    return texts;
}

void GuildTest::ChangeGuild(const std::function<void(Server::Account&)>& change) {
    ChangeAccount([&](Server::Account& player) { change(*Server::GuildOf(player)); });
}

void GuildTest::SetOwnTier(Model::GUILD_TIER tier) {
    ChangeGuild([&](Server::Account& guild) {
        Server::Json& own = Server::MemberOf(guild, Data().p_account->player_uid);
        if (tier == Model::GUILD_TIER::MASTER) Server::MakeMaster(guild, own);
        own["tier"] = int(tier);
    });
}

void GuildTest::AddMembers(int count) {
    ChangeGuild([&](Server::Account& guild) {
        for (const Server::Json& sample : guild.content["s_player"]) {
            Server::Account& player = guild.accounts.Get(Server::Int(sample, "player_uid"));
            if (!Server::GuildOf(player) && count-- > 0) Server::Join(guild, player);
        }
    });
}

void GuildTest::Expel(int player_uid) {
    ChangeGuild([&](Server::Account& guild) { Server::Leave(guild, guild.accounts.Get(player_uid)); });
}
