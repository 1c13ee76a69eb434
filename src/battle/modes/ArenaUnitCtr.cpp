/*
 * Plays one side of a duel with numbers worked out from saved records instead of the hero's own
 * state. SetUnit builds a fresh battle_unit, the figures and the records at each join, and clears
 * battleEnd, without which React ignores everything. From then on the duelists drive each other by
 * events: a blow hurts the opponent, the end of a swing starts the next, and a death posts the
 * result, which sets battleEnd again. The records are kept because the anima rise needs them to
 * raise the numbers and to restore them.
 */
#include "battle/modes/ArenaUnitCtr.h"

#include "core/state/DataManager.h"

using enum State::PlAYER_TYPE;

COMPONENT(ArenaUnitCtr);

/// One player's rows: the reply to a join has those of both in one list.
template <class Record> static Model::List<Record> RowsOf(int player_uid, Model::List<Record> rows) {
    // The list comes by value, so the rows are erased from a copy and the shared list in
    // DataManager keeps those of both players.
    std::erase_if(rows, [=](const auto& row) { return row->player_uid != player_uid; });
    return rows;
}

void ArenaUnitCtr::OnCreate() {
    BindBody();
    // The partners are the duelist's siblings in the tree, not its children, which fade with it when it
    // falls.
    friendAnimation1 = object().Parent()->Find("Unit1")->Get<Skeleton>();
    friendAnimation2 = object().Parent()->Find("Unit2")->Get<Skeleton>();
}

void ArenaUnitCtr::SetUnit(State::PlAYER_TYPE type, const Model::p_account_arena& account,
                           const Model::p_account_arena& opponentAccount) {
    // Listens only from here on, so that at each join ArenaFight comes first and sets the duelist up.
    if (!battle_unit)
        EventManager::Ins().AddListener(
            {UNIT_ATTACK, UNIT_ATTACK_END, ANIMARISE_USE, UNIT_DEAD, ARENA_BATTLE_RESULT, ARENA_BATTLE_JOIN},
            {this, &ArenaUnitCtr::OnEvent});
    const DataManager& data = Data();
    battleEnd = false;
    // An anima rise left over from the last duel has to stop before battle_unit and records are
    // replaced. Otherwise its end would recalculate and show the new duelist's numbers in the
    // middle of the duel.
    cAnimaRise.Stop();
    CancelAnimaRise();
    isAnimaRiseReady = KnowsAnimaRise(account.player_uid);

    battle_unit = std::make_shared<Model::battle_unit>(type);
    p_unit_list = RowsOf(account.player_uid, data.p_arena_unit_list);
    SetUpFigures(account);
    AttackEffectSet();
    if (type == DEFFENDER) goAttackEffect->SetScale({-1, 1});

    p_orvan = type == DEFFENDER ? data.p_arena_orvan : data.p_orvan;
    // The duelist's own options come first and the opponent's second; the latter serve for the
    // defence against critical hits.
    records = {p_orvan, account.player_level, RowsOf(account.player_uid, data.p_arena_option_list),
               RowsOf(opponentAccount.player_uid, data.p_arena_option_list)};
    ::BasicStatCal(*battle_unit, records);
    // Comes after BasicStatCal, which sets maxhp but not the hit points left, and before
    // ShowStats, which posts both.
    FillHp();
    ShowStats();
}

void ArenaUnitCtr::SetUpFigures(const Model::p_account_arena& account) {
    const auto stand = [this](Skeleton& figure) {
        figure.flip = battle_unit->playerType == DEFFENDER;
        figure.Rebuild();
        figure.SetSpeed(1);
        figure.SetAlpha(1);
        figure.Play("Idle", true);
    };
    skelAni->data = DuelistFigure(account);
    stand(*skelAni);
    AddAnimationEvent();

    for (size_t i = 0; i < 2; ++i) {
        Skeleton& partner = i == 0 ? *friendAnimation1 : *friendAnimation2;
        // A player with one partner gets the first figure shown and the second hidden. The check
        // below then keeps p_unit_list from being read past its end; rows after the second are
        // ignored.
        partner.object().SetActive(i < p_unit_list.size());
        if (i >= p_unit_list.size()) continue;
        SetPartnerFigure(partner, *p_unit_list[i]);
        stand(partner);
    }
}

void ArenaUnitCtr::ShowStats() {
    AttackEffectSpeed(battle_unit->battle_attackSpeed);
    PostHp(0);
}

// The damage is ignored, because the event carries the hit points left and the maximum. That is
// why ShowStats can pass 0.
void ArenaUnitCtr::PostHp(const BigInteger&) {
    Post(ARENA_BATTLE_HP_INFO_UPDATE, this, {battle_unit->hp, battle_unit->maxhp});
}

void ArenaUnitCtr::React(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    if (battleEnd) return;
    switch (type) {
    case UNIT_ATTACK:
        if (IsOpponent(sender)) Damage(static_cast<UnitCtr&>(*sender), false);
        return;
    case UNIT_ATTACK_END: // either duelist's swing is over
        // A duelist without hit points must not start another swing, even when its opponent's
        // swing ends.
        if (battle_unit->hp > 0 && (sender == this || IsOpponent(sender))) Attack();
        return;
    case UNIT_DEAD:
        if (sender == this || IsOpponent(sender)) Post(ARENA_BATTLE_RESULT, this);
        return;
    case ARENA_BATTLE_RESULT:
        battleEnd = true;
        return;
    case ANIMARISE_USE:
        if (sender == this) cAnimaRise = Start(AnimaRiseDuration());
        return;
    case ARENA_BATTLE_JOIN:
        // Reached only after SetUnit has cleared battleEnd and set battle_unit. The defender's
        // buffs come with the join's reply, the attacker's from the player's own data.
        p_arenaBuff =
            battle_unit->playerType == DEFFENDER ? parameters[4].Record<Model::p_buff>() : Data().p_buff;
        return;
    default:
        return;
    }
}

// The raise is not undone step by step: after the wait, BasicStatCal works out the normal numbers
// from records again. Neither calculation touches the hit points left, so damage taken meanwhile
// stays.
Routine ArenaUnitCtr::AnimaRiseDuration() {
    AnimaRiseOptionCal(*battle_unit, records);
    ShowStats();
    co_await Seconds(AnimaRiseSeconds(records));
    isAnimaRise = false;
    ::BasicStatCal(*battle_unit, records);
    ShowStats();
    animariseEffect->End();
}

void ArenaUnitCtr::PlayVictoryDance() {
    constexpr std::string_view dance = "2_Music";
    if (battle_unit->hp <= 0) return; // both have fallen
    for (Skeleton* each : Side()) {
        each->SetSpeed(1);
        // A figure that lacks this animation goes on with what it is playing.
        if (each->data.Find(dance)) each->Play(dance, true);
    }
}
