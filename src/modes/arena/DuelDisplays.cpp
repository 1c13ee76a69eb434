/*
 * Shows a duel on two displays that are driven by events. The join event carries account and rank
 * of the attacker, then of the other side, fills both displays and opens them. After that the
 * lower one stays as it is, while the upper one starts its clock with the start event and redraws
 * one side for each hit point event. A result event stops the clock, and the clock posts that same
 * event itself when it runs out. The end event closes both displays.
 */
#include "modes/arena/DuelDisplays.h"

#include "battle/UnitCtr.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/Fades.h"
#include "modes/arena/ArenaPlayer.h"
#include "shell/UIManager.h"

COMPONENT(ArenaBattleInfoCtr);
COMPONENT(ArenaBattleTopInfoCtr);

static constexpr int duelSeconds = 30;

// ---- below

void ArenaBattleInfoCtr::Init() {
    EventManager::Ins().AddListener(ARENA_BATTLE_JOIN, {this, &ArenaBattleInfoCtr::OnJoin});
    EventManager::Ins().AddListener(ARENA_BATTLE_END, {this, &ArenaBattleInfoCtr::OnEnd});
}

void ArenaBattleInfoCtr::OnJoin(EVENT_TYPE, Component*, const Parameters& parameters) {
    Ui().OnOffChatBtn(false);
    // Without a loaded season the title keeps the text it had.
    if (const auto& season = Data().b_arena_season)
        Find<Label>("BackgroundTitle/LabelTitle")
            ->SetText(Message::GetMessage("ARENA_SEASON_TITLE", {std::to_string(season->season)}));
    ShowSide("Attacker", parameters[0], parameters[1]);
    ShowSide("Deffender", parameters[2], parameters[3]);
    Open();
}

void ArenaBattleInfoCtr::ShowSide(std::string_view side, const Parameter& account, const Parameter& rank) {
    const auto player = account.Record<Model::p_account_arena>();
    ArenaPlayer& card = *Find<ArenaPlayer>(side);
    card.Show(*player);
    card.Find<Label>("LabelGuild")->SetText(player->guild_name); // empty without a guild
    card.Find<Label>("Rank/Label")->SetText(std::to_string(rank.Record<Model::p_arena_ranking>()->ranking));
}

void ArenaBattleInfoCtr::OnEnd() {
    Ui().OnOffChatBtn(true);
    Close();
}

// ---- above

void ArenaBattleTopInfoCtr::Side::Bind(Component& display, const std::string& path) {
    display.Bind(profile, path + "/Profile");
    display.Bind(bar, path + "/HpBar/ForeSprite");
    display.Bind(trail, path + "/HpBar/Trail");
    display.Bind(labelHp, path + "/HpBar/LabelHp");
}

void ArenaBattleTopInfoCtr::Side::Begin(const Model::p_account_arena& account) {
    profile->Show(account.char_icon, account.gender);
    // A trail still moving from the last duel would pull the refilled trail down again, so its
    // tween goes first.
    trailing.Kill();
    bar->SetFill(1);
    trail->SetFill(1);
}

// The bar jumps to the new value at once and the trail needs 0.6 seconds to reach it. When 80 of
// 100 points drop to 50, the bar stands at 0.5 while the trail shrinks from 0.8. A further hit
// within that time replaces the tween, so that two never move the same trail.
void ArenaBattleTopInfoCtr::Side::ShowHp(const BigInteger& hp, const BigInteger& maxHp) {
    labelHp->SetText(Num::MarkNum(hp));
    bar->SetFill(Num::FillOf(hp, maxHp));
    trailing.Kill();
    trailing = FillTo(*trail, bar->Fill(), 0.6f).Easing(Ease::InQuad);
}

void ArenaBattleTopInfoCtr::Init() {
    attacker.Bind(*this, "Attacker");
    deffender.Bind(*this, "Deffender");
    Bind(labelTime, "Time/Label");
    EventManager::Ins().AddListener({ARENA_BATTLE_JOIN, ARENA_BATTLE_HP_INFO_UPDATE, ARENA_BATTLE_END,
                                     ARENA_BATTLE_RESULT, ARENA_BATTLE_START},
                                    {this, &ArenaBattleTopInfoCtr::OnEvent});
}

void ArenaBattleTopInfoCtr::OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    switch (type) {
    case ARENA_BATTLE_JOIN:
        labelTime->SetText(std::to_string(duelSeconds));
        attacker.Begin(*parameters[0].Record<Model::p_account_arena>());
        deffender.Begin(*parameters[2].Record<Model::p_account_arena>());
        return Open();
    case ARENA_BATTLE_START:
        timer = Start(TimerUpdate());
        return;
    case ARENA_BATTLE_HP_INFO_UPDATE: {
        // The parameters hold only the current and the maximum hit points; the side comes from the
        // sender. It must be a UnitCtr, since the cast of a reference throws on any other
        // component.
        const bool isAttacker =
            dynamic_cast<UnitCtr&>(*sender).battle_unit->playerType == State::PlAYER_TYPE::ATTACKER;
        return (isAttacker ? attacker : deffender).ShowHp(parameters[0].Big(), parameters[1].Big());
    }
    case ARENA_BATTLE_RESULT:
        return timer.Stop();
    case ARENA_BATTLE_END:
        return Close();
    default:
        return;
    }
}

// The join has already written 30, so the first text here is 29, after one second, and 0 appears
// after thirty.
Routine ArenaBattleTopInfoCtr::TimerUpdate() {
    for (int left = duelSeconds - 1; left >= 0; --left) {
        co_await Seconds(1);
        labelTime->SetText(std::to_string(left));
    }
    // This event also reaches OnEvent above, which stops this routine, so no work should follow
    // the post.
    Post(ARENA_BATTLE_RESULT, this);
}
