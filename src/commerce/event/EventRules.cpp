#include "commerce/event/EventRules.h"

#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/GameDay.h"
#include "core/state/ItemRules.h"

#include <algorithm>

// ---- events

template <class Quest> static Model::List<Quest> QuestsOfEvent(Model::List<Quest> quests, int event_id) {
    std::erase_if(quests, [=](const auto& quest) { return quest->event_id != event_id; });
    std::ranges::sort(quests, {}, &Quest::event_quest_id);
    return quests;
}

Model::List<Model::r_event> EventQuests(int event_id) { return QuestsOfEvent(Data().r_event_list, event_id); }

Model::List<Model::p_event> OwnEventQuests(int event_id) {
    return QuestsOfEvent(Data().p_event_list, event_id);
}

bool IsEventListed(const Model::r_event& quest) {
    const auto quests = EventQuests(quest.event_id);
    if (quest.isHide != 1) {
        return std::ranges::any_of(quests, [now = ServerNow()](const auto& each) {
            return each->open_time <= now && now < each->close_time;
        });
    }
    const auto own = OwnEventQuests(quest.event_id);
    const auto isUnclaimed = [](const auto& each) {
        return each->get_reward < Model::REWARD_STATE::GET_REWARD;
    };
    return !own.empty() && (own.size() != quests.size() || std::ranges::any_of(own, isUnclaimed));
}

bool HasEventReward(int event_id) {
    return std::ranges::any_of(Data().p_event_list, [=](const auto& quest) {
        return quest->event_id == event_id && quest->get_reward == Model::REWARD_STATE::COMPLETE;
    });
}

std::string EventPeriodText(int event_id) {
    const auto first = EventQuests(event_id).at(0);
    return first->open_time.Text("yyyy/MM/dd") + " ~ " + first->close_time.Text("yyyy/MM/dd");
}

// ---- quests

QuestProgress ProgressOf(const Model::r_event& quest) {
    const int id = quest.event_quest_id;
    const auto own = FindFirst(Data().p_event_list, &Model::p_event::event_quest_id, id);
    if (!own) return {};

    int count = own->cur_cnt;
    bool isDone = own->get_reward == Model::REWARD_STATE::COMPLETE;
    if (id == EventQuest::KillsOfFirstDay || id == EventQuest::KillsForPoints) {
        const BigInteger kills = std::max(BigInteger(count), KillsOfToday());
        count = int(std::min(kills, BigInteger(own->target_cnt)));
        isDone |= count == own->target_cnt; // one that is done stays done when its target is raised
    }
    const float ratio = float(count) / float(std::max(own->target_cnt, 1));
    if (own->get_reward == Model::REWARD_STATE::GET_REWARD) return {QuestProgress::Claimed, count, ratio};
    return {isDone ? QuestProgress::Claimable : QuestProgress::Ongoing, count, ratio};
}

// ---- the point store

Model::List<Model::r_event_shop> PointProducts() {
    auto products = Data().r_event_shop_list;
    std::ranges::sort(products, {},
                      [](const auto& each) { return std::pair(-each->reset_type, each->item_id); });
    return products;
}

static std::shared_ptr<Model::p_event_shop> PointPurchases(const Model::r_event_shop& product) {
    return FindFirst(Data().p_event_shop_list, [&](const auto& each) {
        return each.event_id == product.event_id && each.item_id == product.item_id;
    });
}

int PurchasesLeft(const Model::r_event_shop& product) {
    const auto bought = PointPurchases(product);
    return product.buy_limit - (bought ? bought->buy_count : 0);
}

bool CanBuyForPoints(const Model::r_event_shop& product) {
    const auto bought = PointPurchases(product);
    if (bought && (bought->buy_count >= product.buy_limit || bought->sold_out != 0)) return false;
    return CanPay(Item::EventPoint, product.price_amount);
}

int MaxPurchases(const Model::r_event_shop& product) {
    if (product.price_amount == 0) return 0;
    const BigInteger affordable = Data().GetMarkItemAmount(Item::EventPoint) / product.price_amount;
    return int(std::min(affordable, BigInteger(PurchasesLeft(product))));
}
