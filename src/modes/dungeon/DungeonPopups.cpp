/*
 * Asks the player to confirm a run or a sweep, sends the request and announces the outcome when
 * the answer is good. Each of the two popups stores what its opening event brought, because the
 * request and its answer come later and still need it. The events after an advert fill the same
 * fields and then go straight to the request. A successful run is handed on to the battle display,
 * a successful sweep to the result popup.
 */
#include "modes/dungeon/DungeonPopups.h"

#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "modes/shared/Tickets.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(GolemDungeonJoinPopupCtr);
COMPONENT(GolemDungeonSweepPopupCtr);
COMPONENT(GolemDungeonSweepResultPopupCtr);

// ---- entry

void GolemDungeonJoinPopupCtr::OnCreate() {
    Bind(labelMessage, "LabelMessage");
    BindClick(this, "CloseButton", &GolemDungeonJoinPopupCtr::ClickClose);
    BindClickWithSound(this, "ButtonJoin", &GolemDungeonJoinPopupCtr::ClickJoin);
    EventManager::Ins().AddListener({GOLEMDUNGEON_JOIN_POPUP_OPEN, GOLEMDUNGEON_JOIN_AFTER_AD},
                                    {this, &GolemDungeonJoinPopupCtr::OnEvent});
}

void GolemDungeonJoinPopupCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    // Stored before the branch, since the request without a popup uses the same fields.
    r_dungeon = parameters[0].Record<Model::r_dungeon>();
    battleTime = parameters[1].Int();
    bossAppear = parameters[2].Float();
    if (type == GOLEMDUNGEON_JOIN_AFTER_AD) return Join(0);
    labelMessage->SetText(
        Message::GetMessage("GOLEMDUNGEON_JOIN_MESSAGE",
                            {Message::GetMessage(r_dungeon->dungeon_name_tk), std::to_string(battleTime)}));
    Open();
}

void GolemDungeonJoinPopupCtr::ClickJoin() { Join(1); }

void GolemDungeonJoinPopupCtr::Join(int tickets) {
    // The request takes the tickets that remain, not the price: with 5 tickets a click sends 4,
    // and a join after an advert sends 5.
    DataUpdateManager::Ins().GolemDungeonJoin(r_dungeon->dungeon_id, dungeonTickets.Count() - tickets,
                                              BlockClicksUntil(this, &GolemDungeonJoinPopupCtr::JoinResult));
}

void GolemDungeonJoinPopupCtr::JoinResult(int dungeon_battle_uid) {
    // Zero or less means that no run was created. The popup then stays as it is, and no run is
    // counted.
    if (dungeon_battle_uid <= 0) return;
    Close();
    // The receiver reads these by position. It keeps the last one, the id of the run, to report
    // the kills under it.
    Post(GOLEMDUNGEON_JOIN, this, {r_dungeon, battleTime, bossAppear, dungeon_battle_uid});
    CountDungeonRuns(1);
}

// ---- sweep

void GolemDungeonSweepPopupCtr::OnCreate() {
    Bind(labelMessage, "LabelMessage");
    Bind(tableReward, "Reward");
    Bind(buttonSweep, "ButtonSweep");
    BindClick(this, "CloseButton", &GolemDungeonSweepPopupCtr::ClickClose);
    BindClick(this, "ButtonSweep", &GolemDungeonSweepPopupCtr::ClickSweep);
    EventManager::Ins().AddListener({GOLEMDUNGEON_SWEEP_POPUP_OPEN, GOLEMDUNGEON_SWEEP_AFTER_AD},
                                    {this, &GolemDungeonSweepPopupCtr::OnEvent});
}

void GolemDungeonSweepPopupCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    r_dungeon = parameters[0].Record<Model::r_dungeon>();
    // A sweep needs a record, which is dereferenced here; the row of a level posts these events
    // only if it has one.
    best = KillsOf(*parameters[1].Record<Model::p_dungeon>());
    Count = parameters[2].Int();
    // Calculated once per opening, so that the popup, the request and the result show the same
    // amounts.
    rewards = DungeonRewards(*r_dungeon, best, Count);
    if (type == GOLEMDUNGEON_SWEEP_AFTER_AD) return Sweep(0);
    InfoUpdate();
    Open();
}

void GolemDungeonSweepPopupCtr::InfoUpdate() {
    labelMessage->SetText(Message::GetMessage("GOLEMDUNGEON_SWEEP_MESSAGE", {std::to_string(Count)}));
    tableReward->Show(ShownRewards(rewards));
    buttonSweep->SetAmount("x" + Num::MarkNum(Count));
}

void GolemDungeonSweepPopupCtr::Sweep(int tickets) {
    SoundManager::Click();
    // All three rewards are sent, even a third one of zero, so the full list is kept and only the
    // copies for the screen are shortened. With 12 tickets, a sweep of 10 runs sends 2 as the
    // rest.
    DataUpdateManager::Ins().GolemDungeonSweep(r_dungeon->dungeon_id, Count, dungeonTickets.Count() - tickets,
                                               BalanceWith(rewards[0]), BalanceWith(rewards[1]),
                                               BalanceWith(rewards[2]),
                                               BlockClicksUntil(this, &GolemDungeonSweepPopupCtr::OnSwept));
}

void GolemDungeonSweepPopupCtr::OnSwept(int code) {
    // Only code 1 is a success; with any other the popup stays and nothing is counted.
    if (code != 1) return;
    Close();
    Post(GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN, this, {ShownRewards(rewards)});
    CountDungeonRuns(Count);
    // Swept kills count like fought ones: 10 runs with a best of 42 golems and 3 crystal ones add
    // 450.
    Data().mission_count.CountGolemKill(Count * best.All());
}
