#include "commerce/frog/FrogRankingCtr.h"

#include "commerce/frog/WeeklyRankingRows.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/TableRows.h"

#include <algorithm>

COMPONENT(FrogRankingCtr);

void FrogRankingCtr::Init() {
    Bind(rewardDetail, "RewardDetail");
    BindClick(rewardDetail.Get(), "BG", &PopupCtr::ClickClose);
    BindClick(rewardDetail.Get(), "Popup/CloseButton", &PopupCtr::ClickClose);
    BindClickWithSound(this, "MyRank/DetailButton", &FrogRankingCtr::OpenRewardDetail);
}

void FrogRankingCtr::Open() {
    const std::string mission = Message::GetMessage(Data().b_frog_shop_rank->mission_name_tk);
    Find<Label>("Mission")->SetText(Message::GetMessage("FROGSHOP_WEEKLY_MISSION", {mission}));
    SetWeeklyTotalRank();
    Find<WeeklyRankingItemCtr>("MyRank")->Init(*Data().p_mission_my_rank);
    SetRemainTime();
    ScreenCtr::Open();
}

void FrogRankingCtr::SetWeeklyTotalRank() {
    const auto& players = Data().p_account_frogshop_list;
    Find("NoRanking")->SetActive(players.empty());
    Find("ScrollView")->SetActive(!players.empty());
    const auto rows = ShowRows<WeeklyRankingItemCtr>(*Find<Table>("ScrollView/Table"), players.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(*players[i]);
    Find<ScrollView>("ScrollView")->Reset();
}

/// A time with three digits for the hours, such as "007:05:09".
static std::string WeekTimeText(TimeSpan left) {
    return (left.TotalHours() < 100 ? "0" : "") + HoursText(left);
}

void FrogRankingCtr::SetRemainTime() {
    const Model::b_frog_shop_rank& season = *Data().b_frog_shop_rank;
    const bool hasBegun = ServerNow() >= season.open_time;
    Find<Label>("TimeTitle")
        ->SetText(Message::GetMessage(hasBegun ? "MISSION_FINISH_REMAIN" : "MISSION_OPEN_REMAIN"));
    Find<Countdown>("Time")->RunBeyond(hasBegun ? season.close_time : season.open_time,
                                       {this, &FrogRankingCtr::OnTimeOver}, WeekTimeText);
}

void FrogRankingCtr::OnTimeOver() {
    const auto loaded = [this](int result) {
        if (!Showing()) return;
        if (result == 1) return Open();
        ShowMessage("COMMON_REQUEST_FAILED");
    };
    DataUpdateManager::Ins().LoadFrogShopMission({this, loaded});
}

void FrogRankingCtr::OpenRewardDetail(Object*) {
    Model::List<Model::r_frog_shop_rank> tiers = Data().r_frog_shop_rank_list;
    std::ranges::stable_sort(tiers, {},
                             [](const auto& tier) { return std::pair(tier->rank, tier->min_value); });
    Table& table = *Find<Table>("RewardDetail/Popup/ScrollView/Table");
    const auto rows = ShowRows<WeeklyRankingRewardCtr>(table, tiers.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(*tiers[i], *Data().p_mission_my_rank);
    rewardDetail->Open();
}
