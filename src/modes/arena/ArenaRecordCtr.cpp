#include "modes/arena/ArenaRecordCtr.h"

#include "core/state/DataManager.h"
#include "modes/arena/ArenaList.h"

COMPONENT(PF_ArenaRecordCtr);
COMPONENT(ArenaRecordCtr);

/// The place after a duel, and by how many it is better or worse.
static std::string ChangeText(const Model::p_arena_record& record) {
    const int gained = record.before_ranking - record.after_ranking;
    const std::string place = std::to_string(record.after_ranking);
    if (gained == 0) return place;
    return place + (gained > 0 ? "([7fff29]+" : "([e2282d]-") + std::to_string(std::abs(gained)) + "[-])";
}

void PF_ArenaRecordCtr::init(const std::shared_ptr<Model::p_arena_record>& record) {
    const bool hasAttacked = record->attacker_player_uid == Data().p_account->player_uid;
    const auto opponent =
        RowOfPlayer(Data().p_arenarecord_account_list,
                    hasAttacked ? record->deffender_player_uid : record->attacker_player_uid);
    if (!opponent) return object().SetActive(false);
    const bool isWon = record->battle_result == (hasAttacked ? 1 : 0);

    Show(*opponent);
    Find<Sprite>("Title")->SetSprite(isWon ? "arena_list3_title1" : "arena_list3_title2");
    Find<Sprite>("Rank")->SetSprite(isWon ? "arena_rank_5" : "arena_rank_6");
    Find<Sprite>("SpriteBattleResult")->SetSprite(isWon ? "win" : "lose");
    spriteRank->SetSprite(hasAttacked ? "attack_icon" : "defense_icon");
    labelRank->SetText(std::to_string(record->after_ranking));
    Find<Label>("LabelChangeRank")->SetText(ChangeText(*record));
    Find<Label>("LabelTime")->SetText(record->battle_time.Text("yyyy-MM-dd HH:mm"));
}

void ArenaRecordCtr::Open() {
    ScreenCtr::Open();
    FillList<PF_ArenaRecordCtr>(*table, Data().p_arena_record_list);
}
