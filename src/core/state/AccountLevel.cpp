#include "core/Lookup.h"
#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/Message.h"
#include "engine/Device.h"
#include "engine/Preferences.h"

#include <algorithm>

// ---- the bounds of an account's level

void Model::p_account::NextExpSetting() {
    const auto& levels = Data().r_account_level_list;
    const auto startOf = [&](int level) {
        return FindOneOrNone(levels, &r_account_level::account_lv, level);
    };
    const auto here = startOf(player_level);
    const auto next = startOf(player_level + 1);
    cur_exp = here ? here->account_exp : 0;
    next_exp = next ? next->account_exp : cur_exp;
    maxLevel = 0;
    for (const auto& level : levels) maxLevel = std::max(maxLevel, level->account_lv);
}

void Model::p_account::NextExpSettingAddTreasure(const List<p_guild_treasure>& treasures) {
    NextExpSetting();
    const auto treasure = FindOneOrNone(treasures, &p_guild_treasure::treasure_id, GuildTreasure::Experience);
    if (!treasure) return;
    const long shortened = next_exp - treasure->treasure_value;
    next_exp = shortened <= cur_exp ? cur_exp + 1 : std::min(shortened, next_exp);
}

void Model::p_account::SetLevelBounds() {
    const DataManager& data = Data();
    if (data.r_account_level_list.empty()) return;
    const auto isThis = [this](const auto& member) { return member->player_uid == player_uid; };
    if (data.Guild && std::ranges::any_of(data.p_guild_member_list, isThis))
        NextExpSettingAddTreasure(data.p_guild_treasure_list);
    else
        NextExpSetting();
}

// ---- experience

static void OpenStorePage(const Model::bl_LinkUrlNew& links) {
    const bool apple = hooks.storeType == State::STORE_TYPE::APPSTORE;
    Device::OpenAddress(apple ? links.appstore_url : links.playstore_url);
}

/// Asks at a few levels for a review in the store, until the player has said yes.
static void OfferReview(DataManager& data) {
    const int level = data.p_account->player_level;
    if (level != 10 && level != 30 && level != 50) return;
    if (!data.linkUrlNew || Preferences::GetInt("STORE_POPUP") > 0) return;
    hooks.askYesNo(Message::GetMessage("REVIEW_POPUP2"), Message::GetMessage("REVIEW_POPUP1"),
                   Message::GetMessage("REVIEW_POPUP3"), Callback<>(&data, [links = data.linkUrlNew] {
                       Preferences::SetInt("STORE_POPUP", 1);
                       OpenStorePage(*links);
                   }));
}

void DataManager::AddAccountExp(int addExp) {
    if (!earns_ || p_account->player_level >= p_account->maxLevel) return;
    p_account->player_exp += addExp;
    if (p_account->player_exp >= p_account->next_exp) {
        ++p_account->player_level;
        p_account->NextExpSettingAddTreasure(p_guild_treasure_list);
        OfferReview(*this);
        SyncSoon();
    }
    Post(GET_EXP, this, {addExp});
}
