/*
 * Asks before a fight or a sweep and sends the paid request to the server. The popups keep the
 * stage from init for their own buttons, but Join and Sweep take the stage and the price as
 * arguments, so a caller can skip init after an advert. Only a reply with code 1 closes the popup
 * and posts the event that carries on.
 */
#include "modes/expedition/ExpeditionPopups.h"

#include "modes/shared/Tickets.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ExpeditonJoinCtr);
COMPONENT(ExpeditonSweepCtr);
COMPONENT(ExpeditionResultCtr);

// ---- entry

void ExpeditonJoinCtr::OnCreate() {
    Bind(labelMessage, "LabelMessage");
    BindClick(this, "CloseButton", &ExpeditonJoinCtr::ClickClose);
    BindClick(this, "ButtonJoin", &ExpeditonJoinCtr::ClickJoin);
}

void ExpeditonJoinCtr::init(std::shared_ptr<Model::r_expedition> stage) {
    r_expedition = stage;
    labelMessage->SetText(WithStageName("EXPEDITION_JOIN_MESSAGE", *stage));
    Open();
}

void ExpeditonJoinCtr::ClickJoin() {
    if (!expeditionTickets.Any()) return;
    SoundManager::Click();
    Join(r_expedition, 1);
}

void ExpeditonJoinCtr::Join(std::shared_ptr<Model::r_expedition> stage, int tickets) {
    // The callback holds the stage itself, since r_expedition is unset or outdated when Join is
    // called without init.
    const auto joined = [this, stage](int code) {
        if (code != 1) return;
        Close();
        Post(EXPEDITION_JOIN, this, {stage});
    };
    // The request carries the tickets that remain, not the price: with 5 tickets, a price of 1
    // sends 4 and a price of 0 sends 5.
    DataUpdateManager::Ins().JoinExpedition(stage->expedition_id, expeditionTickets.item,
                                            expeditionTickets.Count() - tickets,
                                            BlockClicksUntil(this, joined));
}

// ---- sweep

void ExpeditonSweepCtr::OnCreate() {
    Bind(labelMessage, "LabelMessage");
    Bind(labelRewardAmount, "LabelReward");
    Bind(ButtonSweep, "ButtonSweep");
    BindClick(this, "CloseButton", &ExpeditonSweepCtr::ClickClose);
    BindClickWithSound(this, "ButtonSweep", &ExpeditonSweepCtr::ClickSweep);
}

void ExpeditonSweepCtr::init(std::shared_ptr<Model::r_expedition> stage, int runs) {
    r_expedition = stage;
    count = runs;
    labelMessage->SetText(WithStageName("EXPEDITION_SWEEP_MESSAGE", *stage));
    labelRewardAmount->SetText(ClearRewardText(*stage));
    ButtonSweep->SetAmount("x" + std::to_string(runs));
    Open();
}

void ExpeditonSweepCtr::ClickSweep() { Sweep(*r_expedition, count, count); }

static Rewards WithoutEmpty(Rewards rewards) {
    // The draw leaves an amount of 0 for each item that no run has hit. The request still carries
    // all three entries; only the posted result drops the empty ones.
    std::erase_if(rewards, [](const Model::reward& each) { return each.item_count == 0; });
    return rewards;
}

void ExpeditonSweepCtr::Sweep(const Model::r_expedition& stage, int runs, int tickets) {
    // The rewards are drawn once, before the request, so the result shows the same amounts that
    // were sent.
    const Rewards rewards = PickSweepRewards(stage, runs);
    const auto swept = [this, rewards](int code) {
        if (code != 1) return;
        Close();
        Post(EXPEDITION_SWEEP_REULST, this, {WithoutEmpty(rewards)});
    };
    DataUpdateManager::Ins().SweepExpedition(stage.expedition_id, expeditionTickets.item,
                                             expeditionTickets.Count() - tickets, rewards,
                                             BlockClicksUntil(this, swept));
}
