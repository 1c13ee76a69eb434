#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "guild/GuildRows.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/Waiting.h"

/// The week's missions: the player's own, and the guild's three steps, which count the
/// missions of all members.
class GuildMainMissionCtr : public ScreenCtr {
public:
    void OnCreate() override;
    void Open() override;
    void GuildMissionRewardGet(const Model::p_guild_mission& mission);

private:
    struct GroupStep {
        WeakRef<Object> checkpoint;
        WeakRef<Label> countLabel;
        WeakRef<Label> expLabel;
    };

    void UpdateMissionPanel();
    void UpdateGroupMission();
    void OnClaimed(const Model::reward_item& reward, int code);
    Routine ResetTimeCount();
    void FollowReset();
    void Reload();
    void OnReloaded();

    WeakRef<Label> remainTimeLabel;
    WeakRef<ProgressBar> groupMissionProgressBar;
    std::array<GroupStep, 3> steps;
    WeakRef<GuildRows> rows;
    Pending claim;
    bool isWeekOver = false; // the old missions have ended, and the new ones aren't loaded yet
    Pending reload;
    double nextReload = 0;  // the earliest time for another try: each one blocks all taps
    DateTime reloadedAfter; // the reset whose new week has been loaded
};

class GuildMissionItemCtr : public Component {
public:
    void OnCreate() override;
    void Init(std::shared_ptr<Model::p_guild_mission> shown);

private:
    void ClickGetRewardButton();

    std::shared_ptr<Model::p_guild_mission> mission;
    WeakRef<Label> stateLabel;
    WeakRef<Label> missionNameLabel;
    WeakRef<Sprite> rewardItemSprite;
    WeakRef<Label> rewardCountLabel;
    WeakRef<Object> goGetRewardButton;
    WeakRef<ProgressBar> progressBar;
    WeakRef<Label> missionCountLabel;
};

/// The time until the next weekly reset, such as "51:04:05".
std::string GuildMissionTimeLeft(const Model::b_guild_system& rules, DateTime now);
