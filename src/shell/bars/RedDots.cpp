/*
 * Works out from the player's data, the game's tables and the server's clock whether something is
 * waiting for the player. The functions keep no state and read the data afresh on each call, so a
 * caller has to ask again to notice a change.
 */
#include "shell/bars/RedDots.h"

#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Products.h"

#include <algorithm>

// Without a purchase record the product counts as ready. With one, its term has to have passed and
// it must not be sold out.
bool IsReady(const Model::r_shop& product) {
    const auto bought = PurchaseOf(product.shop_id);
    return !bought || (bought->CheckTime(product.term) && !IsSoldOut(product));
}

bool IsAdvertProductReady() {
    return std::ranges::any_of(Data().r_shop_list, [](const auto& shop) {
        return shop->category == ShopCategory::Main && shop->price_type == PriceType::Advert &&
               IsReady(*shop);
    });
}

bool IsEventProductFree() {
    return std::ranges::any_of(Data().r_shop_list, [](const auto& shop) {
        return shop->category == ShopCategory::Event && IsFreeToTake(*shop);
    });
}

// A summon that has no record yet has not been used, so it is ready at once.
bool IsReady(FreeGacha gacha) {
    const auto used = FindFirst(Data().p_gacha_list, &Model::p_gacha::gacha_id, int(gacha));
    return !used || used->CheckTime();
}

bool IsFreeGachaReady() {
    return IsReady(FreeGacha::Attacker) || IsReady(FreeGacha::Defender) ||
           (Data().contents_open_check->ancient_equip_open == 1 && IsReady(FreeGacha::Ancient));
}

bool IsSpecialGiftReady() { return Data().p_special_gift->reward_time <= ServerNow(); }

bool IsBuildReady() {
    const DataManager& data = Data();
    if (data.p_account->player_level < hideOutLevel) return false;
    // A running job counts as soon as its end time has come, even though its record still says it
    // is running.
    return std::ranges::any_of(data.p_build_effect_list, [](const auto& build) {
        return build->CheckComplete(Model::JobPrepared) ||
               (build->CheckComplete(Model::JobRunning) && build->CheckEndTime());
    });
}

/// The dot shines from level 100 on, though exploration opens at 200: this is intended.
bool IsExploreReady() {
    const DataManager& data = Data();
    if (data.p_account->player_level < 100 || data.contents_open_check->explore_open < 1) return false;
    // Locked slots don't count. A slot that isn't idle is ready from the very second its end time
    // is reached.
    return std::ranges::any_of(data.p_explore_list, [](const auto& slot) {
        return slot->islock == 0 && (slot->explore == Model::ExploreIdle || slot->end_explore <= ServerNow());
    });
}

bool IsGuildRaidOn() {
    const DataManager& data = Data();
    return data.Guild && data.contents_open_check->guild_raid_open == 1 &&
           Model::b_guild_raid::CheckGuildRaidTime();
}

bool HasRaidTicket() { return Data().GetMarkItemAmount(Item::RaidTicket) > 0; }
