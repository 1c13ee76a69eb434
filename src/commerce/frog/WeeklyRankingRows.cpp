#include "commerce/frog/WeeklyRankingRows.h"

#include "commerce/frog/FrogRules.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/Label.h"
#include "shell/widgets/Portrait.h"

COMPONENT(WeeklyRankingItemCtr);
COMPONENT(WeeklyRankingRewardCtr);

/// The first three ranks show a medal instead of the row's "Place".
static void ShowMedal(const Component& row, int rank) {
    const bool hasMedal = IsMedalRank(rank);
    row.Find("Medal")->SetActive(hasMedal);
    row.Find("Place")->SetActive(!hasMedal);
    if (hasMedal) row.Find<Sprite>("Medal")->SetSprite("rank" + std::to_string(rank) + "_icon");
}

void WeeklyRankingItemCtr::Init(const Model::p_account_frogshop& player) {
    ShowMedal(*this, player.rank);
    object().Get<Sprite>()->SetSprite("arena_rank_" +
                                      std::to_string(IsMedalRank(player.rank) ? player.rank : 4));
    Find<Portrait>("Portrait")->Show(player.char_icon, player.gender);
    Find<Label>("Place")->SetText(std::to_string(player.rank));
    Find<Label>("Level")->SetText(
        Message::GetMessage("TREASURE_LEVEL", {std::to_string(player.player_level)}));
    Find<Label>("Guild")->SetText(player.guild_name.empty() ? Message::GetMessage("INDEPENDENT")
                                                            : player.guild_name);
    Find<Label>("NickName")->SetText(player.nickname);
    Find<Label>("Count/Label")->SetText(Num::MarkNum(player.current_count));
}

void WeeklyRankingItemCtr::Init(const Model::p_mission_my_rank& own) {
    const Model::p_account& account = *Data().p_account;
    Init(Model::p_account_frogshop{.rank = own.my_ranking_count,
                                   .nickname = account.nickname,
                                   .char_icon = account.char_icon,
                                   .gender = account.gender,
                                   .player_level = account.player_level,
                                   .guild_name = account.guild_name,
                                   .current_count = own.my_mission_count});
    const bool isRanked = own.my_ranking_count != 0 && own.total_ranking_count != 0;
    Find("Percentile")->SetActive(isRanked); // rank 0 would be the top 0 percent
    if (isRanked) {
        const std::string percent = Num::Text(Num::PercentOf(own.my_ranking_count, own.total_ranking_count));
        return Find<Label>("Percentile")->SetText(Message::GetMessage("FROGSHOP_PERCENTILE", {percent}));
    }
    for (const char* label : {"Count/Label", "Place"}) Find<Label>(label)->SetText("-");
}

void WeeklyRankingRewardCtr::Init(const Model::r_frog_shop_rank& tier, const Model::p_mission_my_rank& own) {
    const bool isOwn = IsOwnTier(tier, own);
    object().Get<Sprite>()->SetSprite(isOwn ? "arena_list6" : "arena_list5");
    Find("Highlight")->SetActive(isOwn);
    ShowMedal(*this, tier.rank);
    Find<Label>("Place")->SetText(Message::GetMessage(
        "FROGSHOP_RANK_PERCENT", {std::to_string(tier.min_value), std::to_string(tier.max_value)}));
    Find<Sprite>("Reward/Sprite")->SetSprite(std::to_string(tier.season_reward_id));
    Find<Label>("Reward/Label")
        ->SetText(Message::GetMessage("COMMON_COUNT", {std::to_string(tier.season_reward_amount)}));
}
