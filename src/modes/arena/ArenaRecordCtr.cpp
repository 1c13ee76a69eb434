/*
 * Turns the player's duel records into rows told from the player's side. A record names only an
 * attacker and a defender, so HasAttacked first finds out which of them is the player; the
 * opponent, the result and the icon all follow from that. Open picks the records that can be shown
 * and hands them to the rows.
 */
#include "modes/arena/ArenaRecordCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "modes/arena/ArenaList.h"

COMPONENT(PF_ArenaRecordCtr);
COMPONENT(ArenaRecordCtr);

/// The rank after a duel, and by how many it is better or worse.
static std::string RankChangeText(const Model::p_arena_record& record) {
    // A lower number is the better rank, so a falling number is a gain: from 12 to 9 gives
    // "9([7fff29]+3)", from 9 to 12 gives "12([e2282d]-3)".
    const int gained = record.before_ranking - record.after_ranking;
    const std::string rank = std::to_string(record.after_ranking);
    if (gained == 0) return rank;
    return rank + (gained > 0 ? "([7fff29]+" : "([e2282d]-") + std::to_string(std::abs(gained)) + ")";
}

static bool HasAttacked(const Model::p_arena_record& record) {
    return record.attacker_player_uid == Data().p_account->player_uid;
}

/// The opponent of a duel; none when the reply lacks the account.
static std::shared_ptr<Model::p_account_arena> OpponentOf(const Model::p_arena_record& record) {
    return RowOfPlayer(Data().p_arenarecord_account_list,
                       HasAttacked(record) ? record.deffender_player_uid : record.attacker_player_uid);
}

void PF_ArenaRecordCtr::init(const std::shared_ptr<Model::p_arena_record>& record) {
    const bool hasAttacked = HasAttacked(*record);
    // The result is told from the attacker's side: 1 is a win for the attacker, 0 for the
    // defender. A player who was attacked has therefore won when it is 0.
    const bool isWon = record->battle_result == (hasAttacked ? 1 : 0);

    Show(*OpponentOf(*record));
    Find<Sprite>("Title")->SetSprite(isWon ? "arena_list3_title1" : "arena_list3_title2");
    Find<Sprite>("Rank")->SetSprite(isWon ? "arena_rank_5" : "arena_rank_6");
    Find<Sprite>("SpriteBattleResult")->SetSprite(isWon ? "win" : "lose");
    Label& result = *Find<Label>("LabelResult");
    result.SetText(Message::GetMessage(isWon ? "ARENA_RECORD_WON" : "ARENA_RECORD_LOST"));
    result.SetColor(Color::Hex(isWon ? 0xffd54f : 0xc9cdde));
    // The badge tells here which side the player was on, so ShowRank with its medals isn't used.
    spriteRank->SetSprite(hasAttacked ? "attack_icon" : "defense_icon");
    labelRank->SetText(std::to_string(record->after_ranking));
    Find<Label>("LabelChangeRank")->SetText(RankChangeText(*record));
    Find<Label>("LabelTime")->SetText(LocalTime(record->battle_time).Text("yyyy-MM-dd HH:mm"));
}

void ArenaRecordCtr::Open() {
    ScreenCtr::Open();
    // A copy, so that the erasing below leaves the stored records alone.
    auto records = Data().p_arena_record_list;
    // The row's init uses the opponent's account unchecked, so records without one have to go
    // first.
    std::erase_if(records, [](const auto& record) { return !OpponentOf(*record); });
    FillList<PF_ArenaRecordCtr>(*table, records);
}
