/*
 * Fills and opens the popup of a won or a lost duel when the event given to its constructor
 * arrives. The shared part plays the sound, lists the three amounts and opens the popup, then
 * hands the new rank to Present. A win compares that rank with the one last loaded and lets a
 * sparkle wander; a loss slides its panel in and shakes the title.
 */
#include "modes/arena/DuelResults.h"

#include "core/state/DataManager.h"
#include "engine/ui/Fades.h"
#include "modes/arena/ArenaPlayer.h"
#include "modes/shared/RewardRow.h"

COMPONENT(ArenaWinResultCtr);
COMPONENT(ArenaLoseResultCtr);

void DuelResult::OnCreate() {
    ResultPopup::OnCreate();
    Bind(title, "Title");
    EventManager::Ins().AddListener(event, {this, &DuelResult::OnEvent});
}

void DuelResult::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    SoundManager::Instance().PlaySFX(fanfare);
    // The event brings amounts only. Which items they are is read from the first reward row, so
    // the list must not be empty.
    const Model::r_arena_reward& items = *Data().r_arena_reward_list.at(0);
    const Rewards rewards{{items.battle_reward1, parameters[0].Big()},
                          {items.battle_reward2, parameters[1].Big()},
                          {items.battle_reward3, parameters[2].Big()}};
    Find<RewardRow>("Reward")->Show(rewards, RewardRow::Bare);
    Post(GET_DIA, this);
    Open();
    Present(parameters[3].Int());
}

void DuelResult::ClickClose(Object* button) {
    SoundManager::Click();
    ResultPopup::ClickClose(button);
}

// ---- won

void ArenaWinResultCtr::Present(int ranking) {
    const auto rank =
        RowOfPlayer(Data().p_arena_ranking_list, Data().p_account->player_uid); // as last loaded
    // A player without a row in the loaded list gets the new rank on both labels, and thus no
    // gain.
    const int before = rank ? rank->ranking : ranking;
    std::string after = "[ffffff]" + std::to_string(ranking);
    // A smaller number is a better rank: from 120 to 95 the label reads 95(+25), with the gain in
    // green. An equal or worse rank stands alone.
    if (before > ranking) after += "([8cfe39]+" + std::to_string(before - ranking) + "[ffffff])";
    Find<Label>("BattleInfo/Info/BeforeRankLabel")->SetText(std::to_string(before));
    Find<Label>("BattleInfo/Info/AfterRankLabel")->SetText(after);

    title->SetScale(0);
    ScaleTo(*title, {1, 1}, 0.4f).Easing(Ease::OutBack);
    Start(Sparkle());
}

// Child 3 of the decoration is the sparkle, and children 0 to 2 only lend it their positions. The
// loop has no end of its own.
Routine ArenaWinResultCtr::Sparkle() {
    constexpr int positions = 3; // the children before the sparkle
    const WeakRef<Object> deco = Find("BattleInfo/Info/Deco");
    const WeakRef<Sprite> sparkle = deco->Child(positions)->Get<Sprite>();
    sparkle->SetAlpha(0);
    co_await Seconds(0.2);
    for (int i = 0;; i = (i + 1) % positions) {
        sparkle->object().SetPosition(deco->Child(i)->Position());
        sparkle->SetAlpha(0);
        // Two passes of 0.25 seconds, in and out, fill the wait of 0.5 seconds below, so the
        // sparkle has faded before it moves on.
        FadeTo(*sparkle, 1, 0.25f).Easing(Ease::OutSine).Loops(2, Loop::PingPong);
        co_await Seconds(0.5);
    }
}

// ---- lost

void ArenaLoseResultCtr::Present(int) {
    Widget& panel = *object().Get<Widget>();
    // The resting position must be read before the panel is shifted, as it is the target of the
    // move.
    const Vec2 position = object().Position();
    panel.SetAlpha(0);
    object().SetPosition(position + Vec2{0, 100});
    // Ten passes are five swings there and back, so the title ends at the angle where it began.
    motions = {FadeTo(panel, 1, 0.4f), MoveTo(object(), position, 0.5f),
               RotateBy(*title, 2, 0.075f).Delay(0.3f).Loops(10, Loop::PingPong)};
}

// Brings each motion to its end. If the popup closed halfway, the next Present would otherwise
// take a position on the way for the resting one.
void ArenaLoseResultCtr::OnClosed() {
    for (Tween& each : motions) each.Complete();
}
