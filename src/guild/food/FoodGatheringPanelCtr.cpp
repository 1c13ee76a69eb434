#include "guild/food/FoodGatheringPanelCtr.h"

#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/food/ExpeditionItemCtr.h"
#include "guild/food/FoodJobs.h"
#include "guild/lobby/GuildMainPanelCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(FoodGatheringPanelCtr);
COMPONENT(InitGatheringListPopupCtr);

void FoodGatheringPanelCtr::OnCreate() {
    Bind(allowanceTitle, "FoodGatheringCount/Text");
    Bind(allowanceCount, "FoodGatheringCount/Counter");
    Bind(goReflashTime, "Time");
    Bind(reflashTimeCount, "Time/Label");
    Bind(goSupportCoolTime, "SupportCoolTime");
    Bind(supportCoolTimeCount, "SupportCoolTime/Label");
    Bind(rows, "Expedition/Scrollview");
    Bind(goEmpty, "Expedition/Empty");
    BindClick(this, "Time/ReflashButton", &FoodGatheringPanelCtr::ClickReflashButton);
    tabs.Bind(*this, {"TabButton/GatheringButton", "TabButton/SupportButton"}, TabRow::listLook,
              {this, &FoodGatheringPanelCtr::ClickTabButton});
}

void FoodGatheringPanelCtr::Open() {
    isListed = false;
    PopupCtr::Open();
    ClickTabButton(GATHERING);
}

void FoodGatheringPanelCtr::ClickClose(Object* button) {
    PopupCtr::ClickClose(button);
    GuildUi().guildMainPanelCtr->OpenMainLobby();
}

// ---- what shows

void FoodGatheringPanelCtr::ClickTabButton(int tab) {
    state = EXPEDITION_PANAL_STATE(tab);
    tabs.Select(tab);
    rows->Reset();
    UpdateFoodGatheringPanel();
    GuildExpeditionList(None); // other members may have started jobs meanwhile
}

void FoodGatheringPanelCtr::UpdateFoodGatheringPanel() {
    if (!Showing()) return;
    UpdateAllowance();
    UpdateRows();
    goReflashTime->SetActive(state == GATHERING);
    goSupportCoolTime->SetActive(state == SUPPORT);
    const auto own = Guilds::OwnMember();
    if (state == GATHERING)
        FoodJobs::CountDown(*reflashTimeCount, own->expedition_reset_time,
                            {this, &FoodGatheringPanelCtr::OnReflashReady});
    else
        FoodJobs::CountDown(*supportCoolTimeCount, own->expedition_support_reset_time,
                            {this, &FoodGatheringPanelCtr::OnSupportReady});
}

void FoodGatheringPanelCtr::UpdateAllowance() {
    const auto level = Guilds::Level(Data().Guild->guild_level);
    const auto own = Guilds::OwnMember();
    const bool isOwn = state == GATHERING;
    const int allowed = (isOwn ? level->make_box_count : level->box_make_support) + 1;
    const int used = isOwn ? own->expedition_count : own->expedition_support_count;
    allowanceTitle->SetText(Message::GetMessage(isOwn ? "GUILD_FOOD_GATHERING_DAILY_LIMIT"
                                                      : "GUILD_GATHERING_SUPPORT_DAILY_LIMIT"));
    allowanceCount->SetText("[ffd54f]" + std::to_string(allowed - used) + "[-]/" + std::to_string(allowed));
}

void FoodGatheringPanelCtr::UpdateRows() {
    std::vector<FoodJobs::ListedJob> jobs;
    if (isListed) jobs = state == GATHERING ? FoodJobs::Own() : FoodJobs::ToSupport();
    goEmpty->SetActive(isListed && jobs.empty());
    items = rows->Show<ExpeditionItemCtr>(jobs.size());
    for (size_t i = 0; i < items.size(); ++i) items[i]->Init(jobs[i].position, state, jobs[i].job);
}

void FoodGatheringPanelCtr::OnReflashReady() {
    reflashTimeCount->Find<Label>("")->SetText(Message::GetMessage("GUILD_EXPEDITION_RESET_READY"));
}

void FoodGatheringPanelCtr::OnSupportReady() {
    for (const auto& item : items) item->ActiveSupportButton();
    supportCoolTimeCount->Find<Label>("")->SetText(Message::GetMessage("GUILD_EXPEDITION_SUPPORT_READY"));
}

// ---- the list

static bool IsRenewalFree() { return Guilds::OwnMember()->expedition_reset_time <= ServerNow(); }

void FoodGatheringPanelCtr::ClickReflashButton() {
    if (action) return;
    SoundManager::Click();
    if (!IsRenewalFree()) return GuildUi().initGatheringListPopupCtr->Open();
    GuildExpeditionList(Free);
}

void FoodGatheringPanelCtr::GuildExpeditionList(Renewal renewal, Callback<> done) {
    const auto own = Guilds::OwnMember();
    const auto listed = [this, renewal, done](int code) {
        done();
        OnListed(renewal, code);
    };
    const Callback<int> end = renewal == None ? Callback<int>(this, listed) : action.Until(this, listed);
    DataUpdateManager::Ins().GuildExpeditionList(own->guild_uid, own->member_uid, renewal, end);
}

static void ShowRenewalRefusal(std::string_view key) {
    PopupManager::Ins().PopupCommonMsg(Message::GetMessage(key), SceneManager::Popup);
}

void FoodGatheringPanelCtr::OnListed(Renewal renewal, int code) {
    if (GuildScreen().CloseIfExpelled(code == 0)) return;
    if (renewal == None && !isListed && Showing()) SoundManager::Click();
    if (code == Guilds::lost) return Guilds::ShowRequestLost();
    isListed = true;
    // The button appears anew: the second half of a double click doesn't ask for diamonds.
    if (renewal == Free) goReflashTime->SetActive(false);
    UpdateFoodGatheringPanel();
    if (code == -2) ShowRenewalRefusal("GUILD_EXPEDITION_REFLASH_FAIL_2");
    if (code == -1 && renewal == Paid) ShowRenewalRefusal("GUILD_EXPEDITION_REFLASH_FAIL");
}

void InitGatheringListPopupCtr::Open() {
    Ask(Message::GetMessage("GUILD_FOOD_RENEW_QUESTION",
                            {std::to_string(Data().GuildSystem->expedition_reflash_item_cost)}));
}

void InitGatheringListPopupCtr::OnConfirm() {
    const Model::b_guild_system& rules = *Data().GuildSystem;
    const bool isFree = IsRenewalFree(); // it may have become free while the question was open
    if (isFree || CanPay(rules.expedition_reflash_item_id, rules.expedition_reflash_item_cost))
        return GuildUi().foodGatheringPanelCtr->GuildExpeditionList(
            isFree ? FoodGatheringPanelCtr::Free : FoodGatheringPanelCtr::Paid,
            request.Until(this, &InitGatheringListPopupCtr::CloseAnswered));
    // Refused here: a request that would leave a balance below 0 is never sent to the server.
    Close();
    ShowRenewalRefusal("GUILD_EXPEDITION_REFLASH_FAIL");
}

// ---- the jobs

void FoodGatheringPanelCtr::GuildExpeditionSet(const Model::p_guild_product& job) {
    if (action) return;
    DataUpdateManager::Ins().GuildExpeditionSet(Guilds::OwnMember()->member_uid, job.product_uid,
                                                action.Until(this, &FoodGatheringPanelCtr::OnJobTaken));
}

void FoodGatheringPanelCtr::GuildExpeditionSupportSet(const Model::p_guild_product& job) {
    if (action) return;
    DataUpdateManager::Ins().GuildExpeditionSupportSet(
        Guilds::OwnMember()->member_uid, job.product_uid,
        action.Until(this, &FoodGatheringPanelCtr::OnJobTaken));
}

void FoodGatheringPanelCtr::OnJobTaken(int code) {
    if (GuildScreen().CloseIfExpelled(code == -2)) return;
    UpdateFoodGatheringPanel();
    if (code == Guilds::lost) Guilds::ShowRequestLost();
}

void FoodGatheringPanelCtr::GuildExpeditionRewardGet(const Model::p_guild_product& job, bool isSupport) {
    if (action) return;
    const auto starter = Guilds::FindMember(job.player_uid); // the supporter's claim names the starter, too
    if (!starter) return OnClaimed(job, 0);
    DataUpdateManager::Ins().GuildExpeditionRewardGet(
        starter->member_uid, job.product_uid, isSupport,
        action.Until(this, [this, job](int code) { OnClaimed(job, code); }));
}

void FoodGatheringPanelCtr::OnClaimed(const Model::p_guild_product& job, int code) {
    if (GuildScreen().CloseIfExpelled(code == -1)) return;
    UpdateFoodGatheringPanel();
    if (code == Guilds::lost) Guilds::ShowRequestLost();
    if (code == 1)
        Guilds::RewardPopup(
            {{job.reward1_item_id, job.reward1_count}, {job.reward2_item_id, job.reward2_count}});
    if (code == 0 && !Guilds::FindMember(job.player_uid)) ShowMessage("GUILD_FOOD_STARTER_LEFT");
}
