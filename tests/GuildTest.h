#pragma once

#include "GameTest.h"
#include "server/Guild.h"

/// A player who has come far enough to open the guild's screen.
struct GuildTest : GameTest {
    using Rewards = std::vector<std::pair<int, int>>; // item and count

    static inline const std::string lobby = "MainPanel/Lobby/", members = "GuildMemberPopup/Panel/Main/",
                                    options = "GuildManagementPopup/Panel/Main/OptionList/",
                                    memberRows = members + "Scrollview/Grid",
                                    guildRows = "GuildListPanel/Scrollview/Grid",
                                    applicantRows = "RequestJoinUesrListPanel/Scrollview/Grid",
                                    jobRows = "FoodGatheringPanel/Expedition/Scrollview/Grid",
                                    missionRows = "MainPanel/Mission/Scrollview/Grid",
                                    treasureRows = "GuildTreasurePopup/Panel/Main/Scrollview/Grid",
                                    feedRows = lobby + "EventLog/Log/Scrollview/Grid",
                                    failed = "That did not work. Please try again.";

    explicit GuildTest(const std::string& start = "grown", DateTime now = aWednesday)
        : GameTest(start, now) {
        frameRate = 15;
    }

    static std::string Api(const std::string& call) { return "api/Guild/" + call + "EX"; }

    // ---- ways through the screen
    void OpenGuild();
    void CloseGuild();
    /// Founds a guild from the open guild screen. Two sample players apply at once.
    void CreateGuild(const std::string& name = "Nightjars");
    void OpenMembers() { Tap(lobby + "Info/Bottom/MemberCount"); }
    void OpenManagement() { Tap(lobby + "Info/Master/MasterButton/GuildManagementButton"); }
    void OpenApplicants();
    void OpenFood();
    /// Books the day's attendance. `way` is "Normal", "Special" or "Ad".
    void CheckIn(const std::string& way);
    /// Does to a member what the button `mode` below the open member list is for, such as expelling.
    void Manage(const std::string& mode, const std::string& member);
    void Confirm(const std::string& popup) { Tap(popup + "/Panel/Main/ConfirmButton"); }

    // ---- what shows
    std::vector<std::string> Column(const std::string& table, std::string_view path);
    /// Closes the popup of rewards and returns them; none without the popup.
    Rewards TakeRewards();

    // ---- changes on the server
    void ChangeGuild(const std::function<void(Server::Account&)>& change);
    void SetOwnTier(Model::GUILD_TIER tier);
    /// Lets this many sample players without a guild join the player's.
    void AddMembers(int count);
    void Expel(int player_uid);
};

/// A player who joined a sample guild the day before.
struct GuildMemberTest : GuildTest {
    GuildMemberTest()
        : GuildTest("member") {}
};
