#include "guild/food/ExpeditionItemCtr.h"

#include "core/Lookup.h"
#include "core/state/Message.h"
#include "engine/Clock.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/food/FoodJobs.h"
#include "shell/services/SoundManager.h"

COMPONENT(ExpeditionItemCtr);

void ExpeditionItemCtr::OnCreate() {
    Bind(titleGround, "Title");
    Bind(titleLabel, "Title/Label");
    Bind(timeLabel, "ExpeditionStage/RemainTimer/Label");
    Bind(countdown, "ExpeditionStage/RemainTimer/Label");
    Bind(ground, "ExpeditionStage/Grid");
    Bind(stagePicture, "ExpeditionStage/ExpeditionSprite");
    Bind(friendAnimation, "ExpeditionStage/Friend");
    Bind(reward1, "Reward1");
    Bind(reward2, "Reward2");
    BindSide(starter, "FoodGathering");
    BindSide(supporter, "GatheringSupport");
    BindClick(this, "Buttons/FoodGatheringButton", &ExpeditionItemCtr::ClickFoodGatheringButton);
    BindClick(this, "Buttons/GatheringSupportButton", &ExpeditionItemCtr::ClickGatheringSupportButton);
}

void ExpeditionItemCtr::BindSide(Side& side, const std::string& name) {
    Bind(side.button, "Buttons/" + name + "Button");
    Bind(side.claimButton, "Buttons/" + name + "CompleteButton");
    Bind(side.label, "State/" + name + "/Label");
    SetClick(*side.claimButton, {this, &ExpeditionItemCtr::ClickCompleteButton});
}

void ExpeditionItemCtr::Init(int idx, FoodGatheringPanelCtr::EXPEDITION_PANAL_STATE tab,
                             std::shared_ptr<Model::p_guild_product> job) {
    constexpr const char* TITLE_BG_NAME[] = {"guild_panel_4", "guild_panel_4_2", "guild_panel_4_3",
                                             "guild_panel_4_4"};
    state = tab;
    if (!expeditionInfo || expeditionInfo->product_uid != job->product_uid) initTime = Clock::RealTime();
    expeditionInfo = job;
    const auto row =
        FindOne(Data().r_guild_product_list, &Model::r_guild_product::product_id, job->product_id);
    titleGround->SetSprite(TITLE_BG_NAME[idx % std::size(TITLE_BG_NAME)]);
    titleLabel->SetText(Message::GetMessage(row->product_name_tk));
    stagePicture->SetSprite(std::to_string(row->background));
    reward1->SetData(job->reward1_item_id, BigInteger(job->reward1_count));
    reward2->SetData(job->reward2_item_id, BigInteger(job->reward2_count));
    Guilds::SetFriend(*friendAnimation, job->unit_id, job->link);
    UpdateSides();

    SetRunning(FoodJobs::IsStarted(*job));
    if (FoodJobs::IsStarted(*job))
        return FoodJobs::CountDown(*countdown, FoodJobs::End(*job), {this, &ExpeditionItemCtr::OnTimeOver});
    countdown->Stop();
    timeLabel->SetText(Message::GetMessage("WATING"));
}

/// The text of a key with a member's name filled in; the name is empty if that member has left the guild.
static std::string TextWithMember(std::string_view key, int player_uid) {
    const auto member = Guilds::FindMember(player_uid);
    return Message::GetMessage(key, {member ? member->player_name : ""});
}

void ExpeditionItemCtr::UpdateSides() {
    const Model::p_guild_product& job = *expeditionInfo;
    if (FoodJobs::IsStarted(job))
        starter.ShowText(TextWithMember("GUILD_START_FOOD_GATHERING_COLON_NICKNAME", job.player_uid));
    else
        starter.ShowButton(Guilds::OwnMember()->expedition_count <= Data().Guild->box_product_bonus);
    supporter.ShowText(
        job.support_player_uid == 0
            ? Message::GetMessage("GUILD_SUPPORT_ENABLE")
            : TextWithMember("GUILD_START_FOOD_GATHERING_SUPPORT_COLON_NICKNAME", job.support_player_uid));
}

void ExpeditionItemCtr::ActiveSupportButton() {
    if (expeditionInfo->support_player_uid != 0 || FoodJobs::End(*expeditionInfo) <= ServerNow()) return;
    supporter.ShowButton(Guilds::OwnMember()->expedition_support_count <=
                         Data().Guild->support_product_bonus);
}

void ExpeditionItemCtr::SetRunning(bool isRunning) {
    constexpr float secondsOfOnePass = 7;
    if (friendAnimation->object().Active()) friendAnimation->Play(isRunning ? "Run" : "Idle", true);
    tween.Kill();
    if (!isRunning) return;
    tween = Tween(*this, secondsOfOnePass, [this](float part, float) { ground->SetUv({part, 0}); });
    tween.Easing(Ease::Linear).Loops(-1);
}

void ExpeditionItemCtr::OnTimeOver() {
    timeLabel->SetText(Message::GetMessage("GUILD_EXPEDITION_FINISH"));
    SetRunning(false);
    if (state == FoodGatheringPanelCtr::GATHERING) {
        if (expeditionInfo->support_player_uid == 0) supporter.ShowNothing(); // nobody can help any more
        return starter.ShowClaim();
    }
    if (expeditionInfo->support_player_uid != 0) return supporter.ShowClaim();
    supporter.ShowText(Message::GetMessage("COMMON_QUIT"));
}

// ---- the two places

void ExpeditionItemCtr::Side::Show(const Object* shown) const {
    for (Object* each : {&button->object(), claimButton.Get(), label->object().Parent().Get()})
        each->SetActive(each == shown);
}

void ExpeditionItemCtr::Side::ShowButton(bool isAllowed) const {
    button->SetEnabled(isAllowed);
    Show(&button->object());
}

void ExpeditionItemCtr::Side::ShowText(const std::string& text) const {
    label->SetText(text);
    Show(label->object().Parent().Get());
}

// ---- buttons

/// Whether the card has just got another job: a tap was then meant for the one before.
bool ExpeditionItemCtr::WasJustBuilt() const { return Clock::RealTime() - initTime < 0.3; }

void ExpeditionItemCtr::ClickFoodGatheringButton() {
    if (WasJustBuilt()) return;
    SoundManager::Click();
    GuildUi().foodGatheringPanelCtr->GuildExpeditionSet(*expeditionInfo);
}

void ExpeditionItemCtr::ClickGatheringSupportButton() {
    if (WasJustBuilt()) return;
    SoundManager::Click();
    GuildUi().foodGatheringPanelCtr->GuildExpeditionSupportSet(*expeditionInfo);
}

void ExpeditionItemCtr::ClickCompleteButton() {
    SoundManager::Click();
    GuildUi().foodGatheringPanelCtr->GuildExpeditionRewardGet(*expeditionInfo,
                                                              state == FoodGatheringPanelCtr::SUPPORT);
}
