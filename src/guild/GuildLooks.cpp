#include "guild/GuildLooks.h"

#include "core/state/DataManager.h"
#include "engine/ui/Label.h"
#include "modes/UnitFigure.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/Rewards.h"
#include "shell/widgets/HeroFigure.h"

namespace Guilds {

void UpdateProfileIcon(Portrait& portrait, const std::shared_ptr<Model::p_account>& account) {
    if (!account) return portrait.ShowDefault();
    if (account->player_uid == Data().p_account->player_uid) return portrait.ShowOwn();
    portrait.Show(*account);
}

void SetPlayerSkeleton(Skeleton& figure, const Model::p_account& account) {
    figure.data = CostumeFigure(Data().p_guild_costume_list, account.player_uid, account.gender);
    figure.data.scale = 0.53f;
    figure.Rebuild();
    figure.Play("Idle_Basic", true);
}

void SetFriend(Skeleton& figure, int unit_id, int link) {
    figure.object().SetActive(unit_id != 0);
    if (unit_id == 0) return;
    SetUnitFigure(figure, unit_id, 0.4f, link != 0);
    figure.Play("Idle", true);
}

void RewardPopup(const std::vector<Model::reward_item>& rewards) {
    Model::List<Model::reward_item> shown;
    for (const auto& reward : rewards)
        shown.push_back(Reward(reward.item_id, reward.item_count, shown.empty()));
    if (!shown.empty()) ShowRewards(shown);
}

void ShowRequestLost() { ShowMessage("COMMON_REQUEST_FAILED"); }

void SetEnabled(Sprite& button, bool isEnabled) {
    button.SetAlpha(isEnabled ? 1 : 0.5f);
    SetTouchable(button.object(), isEnabled);
}

void ClearToHint(TextInput& input, const std::string& hint) {
    input.Find<Label>("Label")->SetText(hint);
    input.SetValue("");
}

} // namespace Guilds
