#include "guild/missions/GuildMainMissionCtr.h"

#include "core/Lookup.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/Clock.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildMainMissionCtr);
COMPONENT(GuildMissionItemCtr);

void GuildMainMissionCtr::OnCreate() {
    const std::string bar = "CooperationMission/Achievement/ProgressBar";
    const char* points[] = {"/Point33", "/Point66", "/Point100"};
    for (size_t i = 0; i < steps.size(); ++i) {
        Bind(steps[i].checkpoint, bar + points[i] + "/Get");
        Bind(steps[i].countLabel, bar + points[i] + "/Label");
        Bind(steps[i].expLabel,
             "CooperationMission/GuildExpirience/GXP_" + std::to_string(i + 1) + "/TimeLabel");
    }
    Bind(groupMissionProgressBar, bar);
    Bind(remainTimeLabel, "RemainTime/TimeLabel");
    Bind(rows, "Scrollview");
}

void GuildMainMissionCtr::Open() {
    ScreenCtr::Open();
    UpdateMissionPanel();
}

void GuildMainMissionCtr::UpdateMissionPanel() {
    if (!Showing()) return; // an answer that came after the tab was left
    UpdateGroupMission();
    const auto& missions = Data().p_guild_mission_list;
    const auto shown = rows->Show<GuildMissionItemCtr>(missions.size());
    for (size_t i = 0; i < shown.size(); ++i) shown[i]->Init(missions[i]);
    StopRoutines();
    Start(ResetTimeCount());
}

void GuildMainMissionCtr::UpdateGroupMission() {
    const Model::b_guild_system& rules = *Data().GuildSystem;
    const std::pair<int, int> goals[] = {{rules.group_mission1_count, rules.group_mission1_guild_exp},
                                         {rules.group_mission2_count, rules.group_mission2_guild_exp},
                                         {rules.group_mission3_count, rules.group_mission3_guild_exp}};
    const int cleared = Data().Guild->mission_clear_count;
    const auto partOfAll = [&](int count) {
        return float(count) / float(std::max(rules.group_mission3_count, 1));
    };
    groupMissionProgressBar->SetValue(partOfAll(cleared));
    const float barWidth = groupMissionProgressBar->object().Get<Widget>()->Width();
    for (size_t i = 0; i < steps.size(); ++i) {
        const auto [count, exp] = goals[i];
        steps[i].checkpoint->SetActive(cleared >= count);
        steps[i].countLabel->SetText(std::to_string(count));
        steps[i].expLabel->SetText("x" + std::to_string(exp));
        // Each step stands where the bar reaches it.
        for (const WeakRef<Object>& mark :
             {steps[i].checkpoint->Parent(), steps[i].expLabel->object().Parent()})
            mark->SetPosition({(partOfAll(count) - 0.5f) * barWidth, mark->Position().y});
    }
}

// ---- rewards

void GuildMainMissionCtr::GuildMissionRewardGet(const Model::p_guild_mission& mission) {
    if (claim) return;
    const Model::reward_item reward(mission.item_id, mission.item_count);
    DataUpdateManager::Ins().GuildMissionRewardGet(
        mission.mission_uid, claim.Until(this, [this, reward](int code) { OnClaimed(reward, code); }));
}

void GuildMainMissionCtr::OnClaimed(const Model::reward_item& reward, int code) {
    if (GuildScreen().CloseIfExpelled(code == -1)) return;
    if (code == Guilds::lost) return Guilds::ShowRequestLost();
    UpdateMissionPanel();
    if (code == 1) Guilds::RewardPopup({reward});
    if (code == 0) ShowMessage("GUILD_MISSION_REWARD_GET_FAIL");
}

// ---- the end of the week

std::string GuildMissionTimeLeft(const Model::b_guild_system& rules, DateTime now) {
    const int days = (rules.Group_mission_reset_day() - now.DayOfWeek() + 7) % 7;
    DateTime reset = now.Date().AddDays(days).AddHours(rules.group_mission_reset_time.Hour());
    if (reset <= now) reset = reset.AddDays(7);
    const TimeSpan left = reset - now;
    return std::to_string(int(left.TotalHours())) + ":" + Num::TwoDigits(left.Minutes()) + ":" +
           Num::TwoDigits(left.Seconds());
}

Routine GuildMainMissionCtr::ResetTimeCount() {
    for (;;) {
        FollowReset();
        remainTimeLabel->SetText(GuildMissionTimeLeft(*Data().GuildSystem, ServerNow()));
        co_await RealSeconds(0.5);
    }
}

/// Empties the list at the end of the week and loads it again three minutes later, since the server may take
/// that long to begin the new week.
void GuildMainMissionCtr::FollowReset() {
    constexpr TimeSpan pause = TimeSpan::FromMinutes(3);
    const DateTime now = ServerNow(), reset = Data().GuildSystem->group_mission_reset_time;
    if (now < reset || reset == reloadedAfter) {
        if (std::exchange(isWeekOver, false)) UpdateMissionPanel();
        return;
    }
    isWeekOver = true;
    rows->Clear();
    if (now - reset >= pause && !reload && Clock::RealTime() >= nextReload) Reload();
}

void GuildMainMissionCtr::Reload() {
    const auto loaded = [this, old = Data().GuildSystem] {
        const bool isAnswered = Data().GuildSystem != old;
        if (isAnswered) reloadedAfter = old->group_mission_reset_time;
        nextReload = Clock::RealTime() + 60;
        OnReloaded();
    };
    DataUpdateManager::Ins().GuildDataGet(reload.Until(this, loaded));
}

void GuildMainMissionCtr::OnReloaded() {
    if (!GuildScreen().CloseIfExpelled()) UpdateMissionPanel();
}

// ---- a row

void GuildMissionItemCtr::OnCreate() {
    Bind(stateLabel, "StateLabel");
    Bind(missionNameLabel, "Line/NameLabel");
    Bind(rewardItemSprite, "ItemBox/Sprite");
    Bind(rewardCountLabel, "ItemBox/Count/Label");
    Bind(goGetRewardButton, "GetButton");
    Bind(progressBar, "Line/ProgressBar");
    Bind(missionCountLabel, "Line/ProgressBar/Label");
    BindClickWithSound(this, "GetButton", &GuildMissionItemCtr::ClickGetRewardButton);
}

void GuildMissionItemCtr::Init(std::shared_ptr<Model::p_guild_mission> shown) {
    using enum Model::REWARD_STATE;
    mission = std::move(shown);
    const auto row =
        FindOne(Data().r_guild_mission_list, &Model::r_guild_mission::mission_id, mission->mission_id);
    missionNameLabel->SetText(Message::GetMessage(row->mission_name_tk));
    rewardItemSprite->SetSprite(std::to_string(row->reward_item_id));
    rewardCountLabel->SetText(std::to_string(row->reward_count));
    missionCountLabel->SetText(std::to_string(mission->current_count) + "/" +
                               std::to_string(mission->target_count));
    progressBar->SetValue(float(mission->current_count) / float(std::max(mission->target_count, 1)));

    const int state = mission->get_reward;
    goGetRewardButton->SetActive(state == int(COMPLETE));
    stateLabel->object().SetActive(state != int(COMPLETE));
    stateLabel->SetText(
        Message::GetMessage(state == int(INCOMPLETE) ? "COMMON_ONGOING" : "COMMON_REWARD_COMPLTE"));
    stateLabel->SetColor(Color::Hex(state == int(INCOMPLETE) ? 0x6b6170 : 0x019c8b));
}

void GuildMissionItemCtr::ClickGetRewardButton() {
    object().GetInParents<GuildMainMissionCtr>()->GuildMissionRewardGet(*mission);
}
