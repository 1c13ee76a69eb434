#include "battle/ranking/RankingCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/bars/MenuCtr.h"
#include "shell/widgets/TableRows.h"

COMPONENT(RankingCtr);

static constexpr int stageTab = 0;

void RankingCtr::OnCreate() {
    tabs.Bind(*this, {"Popup/MenuTap/Stage", "Popup/MenuTap/Guild"}, TabRow::windowLook,
              {this, &RankingCtr::Tap});
    Bind(scrollView, "Popup/ScrollView");
    Bind(grid, "Popup/ScrollView/Grid");
    Bind(lPercentage, "Popup/ObjMyRankBG/LabelRankPercent");
    Bind(ctrMyrank, "Popup/ObjMyRankBG/ObjMyRank");
    BindClick(this, "Popup/BlackBG", &PopupCtr::ClickClose);
    BindClick(this, "Popup/CloseButton", &PopupCtr::ClickClose);
}

void RankingCtr::Open() {
    if (!loading) DataUpdateManager::Ins().LoadStageRanking(loading.Until(this, &RankingCtr::OnLoaded));
}

void RankingCtr::OnLoaded(int result) {
    if (!Ui().menuCtr->IsInFront()) return; // the player no longer waits for it
    if (result != 1) return Open();
    Tap(stageTab);
    PopupCtr::Open();
}

/// Guilds aren't ranked: their tab leaves everything as it is.
void RankingCtr::Tap(int tab) {
    tabs.Select(stageTab);
    if (tab != stageTab) return;
    SetTotalRank();
    SetMyRank();
}

void RankingCtr::SetTotalRank() {
    const auto& players = Data().p_stage_ranking_list;
    const auto rows = ShowRows<StageRankingItemCtr>(*grid, players.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(*players[i]);
    scrollView->Reset();
}

void RankingCtr::SetMyRank() {
    const Model::p_stage_my_rank own =
        Data().p_stage_my_rank ? *Data().p_stage_my_rank : Model::p_stage_my_rank();
    const bool isRanked = own.my_ranking_count != 0 && own.total_ranking_count != 0;
    const std::string percent =
        isRanked ? Num::Text(Num::PercentOf(own.my_ranking_count, own.total_ranking_count)) : "-";
    lPercentage->SetText(Message::GetMessage("ARENA_RANKING_RATE", {percent}));
    ctrMyrank->Init(own);
}
