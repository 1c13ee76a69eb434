/*
 * Fills a fixed set of slots with figures of guild members: those with raid damage if there are
 * any, otherwise members in random order. GuildMemberSpineModelUpdate collects player ids, finds
 * their accounts and gives each slot to Fill, which hides the slots that have none. It runs when
 * the lobby refreshes and when a raid ends with results.
 */
#include "guild/lobby/GuildRoom.h"

#include "core/state/EventManager.h"
#include "engine/Random.h"
#include "guild/GuildLooks.h"
#include "guild/GuildRules.h"

#include <algorithm>

COMPONENT(GuildRoom);

void GuildRoom::OnCreate() {
    for (size_t i = 0; i < slots.size(); ++i) {
        // The objects are numbered from 1, so slot 0 uses "Member/Figure1" and "Plate1".
        const std::string number = std::to_string(i + 1), plate = "Member/MemberName/Plate" + number;
        Bind(slots[i].figure, "Member/Figure" + number);
        Bind(slots[i].plate, plate);
        Bind(slots[i].nickname, plate + "/Nickname");
        Bind(slots[i].rank, plate + "/Sprite/Rank");
    }
    EventManager::Ins().AddListener(GUILDRAID_END, {this, &GuildRoom::OnRaidEnded});
}

static std::vector<int> PlayersByRaidDamage() {
    // A copy, so that filtering and sorting leave the shared list as it is.
    auto totals = Data().p_guild_raid_attack_all_list;
    // After a change of guild, the list still has the old guild's members until the raid is next loaded.
    std::erase_if(totals, [](const auto& total) {
        return !Data().Guild || total->guild_uid != Data().Guild->guild_uid;
    });
    Model::SortByDamage(totals);
    std::vector<int> players;
    for (const auto& total : totals) players.push_back(total->player_uid);
    return players;
}

static std::vector<int> MembersShuffled() {
    std::vector<int> players;
    for (const auto& member : Data().p_guild_member_list)
        players.insert(players.begin() + Random(0, int(players.size())), member->player_uid);
    return players;
}

/// A member's account; none for somebody who has left.
static std::shared_ptr<Model::p_account> AccountOfMember(int player_uid) {
    const auto member = Guilds::FindMember(player_uid);
    if (!member) return nullptr;
    // The player's own figure is drawn from the account in Data, not from the one attached to the
    // member list.
    return player_uid == Data().p_account->player_uid ? Data().p_account : member->memberAccount;
}

void GuildRoom::OnRaidEnded() {
    // Without results an update would only shuffle the members again, so the room is left alone.
    if (!PlayersByRaidDamage().empty()) GuildMemberSpineModelUpdate();
}

void GuildRoom::GuildMemberSpineModelUpdate() {
    // Indexed by slot, so there must be at least as many keys as slots.
    constexpr const char* ranks[] = {"GUILD_1ST", "GUILD_2ND", "GUILD_3RD", "GUILD_4TH", "GUILD_5TH"};
    std::vector<int> players = PlayersByRaidDamage();
    const bool isRank = !players.empty();
    if (!isRank) players = MembersShuffled();
    // Goes through all slots, so those beyond the last player are emptied. A ranked player who has
    // left leaves a gap: if the second is gone, the third still stands in the third slot as
    // "GUILD_3RD".
    for (size_t i = 0; i < slots.size(); ++i)
        Fill(slots[i], i < players.size() ? AccountOfMember(players[i]) : nullptr,
             isRank ? ranks[i] : "GUILD_RANKOUT");
}

void GuildRoom::Fill(const Slot& slot, const std::shared_ptr<Model::p_account>& account,
                     const char* rankKey) {
    slot.figure->object().SetActive(bool(account));
    slot.plate->SetActive(bool(account));
    // The hidden figure and plate keep their old contents, which are set anew before the slot is
    // used again.
    if (!account) return;
    slot.figure->flip = Random(0, 1) == 1;
    Guilds::SetPlayerSkeleton(*slot.figure, *account);
    slot.nickname->SetText(account->nickname);
    slot.rank->SetTranslation(rankKey);
}
