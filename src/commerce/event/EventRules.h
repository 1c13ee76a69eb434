#pragma once

#include "core/model/Model.h"
#include "core/model/RuleIds.h"

// ---- events

/// An event's quests in the order of their ids.
Model::List<Model::r_event> EventQuests(int event_id);
/// The player's progress in an event's quests, in the order of their ids.
Model::List<Model::p_event> OwnEventQuests(int event_id);
/// Whether the list shows the event of this quest: while it runs or, for events with `isHide`, until the
/// player has claimed all rewards.
bool IsEventListed(const Model::r_event& quest);
bool HasEventReward(int event_id);
/// The dates between which an event runs, such as "2027/03/01 ~ 2027/03/31".
std::string EventPeriodText(int event_id);

// ---- quests

struct QuestProgress {
    enum State { Locked, Ongoing, Claimable, Claimed } state = Locked;
    int count = 0;
    float ratio = 0; // count divided by the target
};
/// The player's progress in a quest. Today's kills are counted on this device,
/// which may be ahead of the server.
QuestProgress ProgressOf(const Model::r_event& quest);

// ---- the point store

/// The products of the point store; those that refill come first.
Model::List<Model::r_event_shop> PointProducts();
int PurchasesLeft(const Model::r_event_shop& product);
bool CanBuyForPoints(const Model::r_event_shop& product);
/// How many purchases the points and the limit allow at once.
int MaxPurchases(const Model::r_event_shop& product);
