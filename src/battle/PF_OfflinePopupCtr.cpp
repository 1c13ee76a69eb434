#include "battle/PF_OfflinePopupCtr.h"

#include "battle/BattleSceneManager.h"
#include "battle/RewardSaver.h"
#include "battle/StageRules.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/ServerWait.h"
#include "core/state/Stages.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/Shop_Item_Ctr.h"

COMPONENT(PF_OfflinePopupCtr);

void PF_OfflinePopupCtr::Fields(FieldList& field) {
    field("lastStageTxt", lastStageTxt);
    field("killMonsterTxt", killMonsterTxt);
    field("timeTxt", timeTxt);
    field("adButton", adButton);
    field("grid", grid);
    field("goItem", goItem);
}

void PF_OfflinePopupCtr::Open() {
    BindClickWithSound(this, "Popup/GetButton", &PF_OfflinePopupCtr::Click_Get_Btn);
    BindClick(this, "Popup/AdButton", &PF_OfflinePopupCtr::Click_Ad_Btn);
    Bind(goHighlight, "Popup/AdButton/Highlight");
    reward = OfflineReward::Calculate(Data().offline_time, BattleSceneManager::Ins().QuestGold());
    ShowReward();
    object().SetActive(true);
    commu = true;
    const auto paid = [this](int result) { OnSaved(result == 1); };
    DataUpdateManager::Ins().PayOfflineTime(RewardLines(AllItems()), {this, paid});
    stay = Start(StayUntilSaved());
    SceneManager::Ins().BackButtonList.Add({this, &PF_OfflinePopupCtr::ClosePopup}, BackStack::OverScreens);
    SoundManager::Click();
}

void PF_OfflinePopupCtr::ShowReward() {
    const DataManager& data = Data();
    const Model::p_stage& at = *data.p_stage;
    const std::string chapter = CurrentContinentName() + " " + ChapterName(at.chapter);
    const std::string stage = Message::GetMessage("STAGE_LINE", {chapter, StageName(at.cur_stage)});
    const int seconds = std::min(data.offline_time, OfflineReward::LongestSeconds);
    const std::string time = HoursText(TimeSpan::FromSeconds(seconds));
    SetPopup(stage, std::to_string(reward.kills), time, reward.items);
}

void PF_OfflinePopupCtr::SetPopup(const std::string& lastStage, const std::string& kills,
                                  const std::string& time, Model::List<Model::reward_item> drops) {
    lastStageTxt->SetText(lastStage);
    killMonsterTxt->SetText(kills);
    timeTxt->SetText(time);
    reward.items = std::move(drops);
    SetRewardObj();
}

// ---- the reward

void PF_OfflinePopupCtr::SetRewardObj() {
    goItem->SetActive(false);
    AddRow(Item::Elixir, reward.elixir);
    AddRow(Item::Gold, reward.gold);
    for (const auto& item : reward.items) AddRow(item->item_id, item->item_count);
    grid->Reposition();
}

void PF_OfflinePopupCtr::AddRow(int item_id, const BigInteger& count) {
    const WeakRef<Object> row = goItem->CopyTo(grid->object());
    row->SetActive(true);
    row->Get<Shop_Item_Ctr>()->SetData(item_id, count);
}

Model::List<Model::reward_item> PF_OfflinePopupCtr::AllItems() const {
    Model::List<Model::reward_item> items{std::make_shared<Model::reward_item>(Item::Elixir, reward.elixir),
                                          std::make_shared<Model::reward_item>(Item::Gold, reward.gold)};
    items.insert(items.end(), reward.items.begin(), reward.items.end());
    return items;
}

/// Keeps the popup open until all is saved, but only for a few seconds: the server may refuse to save
/// anything.
Routine PF_OfflinePopupCtr::StayUntilSaved() {
    constexpr double timeout = 5; // seconds
    const auto buttonOff = Find("Popup/GetButton")->Get<TouchArea>()->BlockTaps();
    const ServerWait wait;
    const double end = Clock::RealTime() + timeout;
    co_await Until([this, end] { return !commu || Clock::RealTime() > end; });
}

void PF_OfflinePopupCtr::OnSaved(bool isSaved) {
    commu = false;
    if (isSaved) {
        if (adViewed) adButton->label().SetText(Message::GetMessage("CAPTION_DOUBLED"));
        for (EVENT_TYPE type : {GET_DIA, GET_ELIXIR, GET_GOLD}) Post(type, this);
        CountMission(reward.items);
    }
    if (!object().Active()) End();
}

// ---- buttons

void PF_OfflinePopupCtr::Click_Get_Btn(Object* button) { ClosePopup(button); }

void PF_OfflinePopupCtr::ClosePopup(Object*) {
    if (!stay.Done()) return;
    SceneManager::Ins().BackButtonList.Remove({this, &PF_OfflinePopupCtr::ClosePopup});
    object().SetActive(false);
    if (!commu) End();
}

/// Removes the popup. To be called only once all is saved: the next popup would pay for the same offline
/// time again.
void PF_OfflinePopupCtr::End() {
    object().Destroy();
    Ui().OpenOfflinePopup(); // if more offline time has been added meanwhile
}

void PF_OfflinePopupCtr::Click_Ad_Btn(Object*) {
    if (adViewed || commu) return;
    SoundManager::Click();
    AdsManager::Ins().Ads_Play(State::ADS_TYPE::OFFLINE_REWARD, {this, &PF_OfflinePopupCtr::OnAdvertWatched});
}

/// Pays the whole reward once more.
void PF_OfflinePopupCtr::OnAdvertWatched(bool) {
    adViewed = true;
    adButton->ShowEnabled(false);
    goHighlight->SetActive(false);
    SetRewardObj();
    commu = true;
    RewardSaver::Ins().SaveItems(AllItems(), true, {this, &PF_OfflinePopupCtr::OnSaved});
    stay = Start(StayUntilSaved());
}
