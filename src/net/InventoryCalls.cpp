#include "core/model/ItemIds.h"
#include "core/state/EventManager.h"
#include "core/state/OptionSums.h"
#include "net/DataUpdateManager.h"

#include <nlohmann/json.hpp>

static ServerCall ItemsEarned(const std::vector<Model::ADD_MAIL_LIST_TABLE>& items, int ad_view) {
    return Request("api/Inventory/SaveItemEX")
        .Player()
        .Add("item_list", items)
        .Add("ad_view", ad_view)
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.ItemSetting();
            reply.SetCode(reply.document.Table("p_item").empty() ? 0 : 1);
        })
        .UntilArrived();
}

void DataUpdateManager::SaveItem(const std::vector<Model::ADD_MAIL_LIST_TABLE>& items, int ad_view,
                                 Callback<int> end) {
    const bool isBattleDrop = !ad_view;
    ItemsEarned(items, ad_view).InBackground(isBattleDrop).Send(end, 0);
}

// ---- the offline time

void DataUpdateManager::PayOfflineTime(const std::vector<Model::ADD_MAIL_LIST_TABLE>& items,
                                       Callback<int> end) {
    Data().BeginOfflinePayment();
    const auto ended = [end](int code) {
        Data().EndOfflinePayment(true); // also when it may be unpaid: it mustn't be paid twice
        end(code);
    };
    ItemsEarned(items, 0)
        .InBackground()
        .SaveRequestKey([](const std::string& requestKey) { Data().SetOfflinePaymentKey(requestKey); })
        .Send(ended, [ended] { ended(0); });
}

void DataUpdateManager::SettleOfflinePayment(Callback<> end) { Start(QueryOfflinePayment(std::move(end))); }

Routine DataUpdateManager::QueryOfflinePayment(Callback<> end) {
    const auto payment = std::make_shared<ServerCall>("api/Inventory/SaveItemEX");
    payment->Player().WithoutCode(); // nothing in the reply is read: the login has brought newer balances
    Delivery outcome = Delivery::Lost;
    if (const std::string requestKey = Data().OfflinePaymentKey(); !requestKey.empty())
        outcome = (co_await QueryOutcome(payment, requestKey)).value_or(Delivery::Unknown);
    if (outcome == Delivery::Abandoned) co_return;
    Data().EndOfflinePayment(outcome != Delivery::Lost);
    end();
}

void DataUpdateManager::UseInventoryItem(int item, const BigInteger& amount, int reward,
                                         const BigInteger& rewardAmount, Callback<int> end) {
    const ItemTotal boxes{item, amount}, contents{reward, rewardAmount};
    Request("api/Inventory/UseInventoryItemEX")
        .Player()
        .Add("item_id", item)
        .Add("item_amount", boxes)
        .Add("reward_id", reward)
        .Add("reward_amount", contents)
        .AddLogText("log_item_amount", boxes)
        .AddLogText("log_reward_amount", contents)
        .OnSuccess([](Reply& reply) { reply.ItemSetting(); })
        .Send(end, 0);
}

void DataUpdateManager::UseBuffBox(const BigInteger& amount, Callback<int> end) {
    Request("api/Inventory/UseBuffBoxEX")
        .Player()
        .Balance("item_amount", {Item::BuffBox, amount})
        .OnReply([](Reply& reply) { reply.ServerTime(); })
        .OnSuccess([](Reply& reply) {
            reply.ItemSetting();
            reply.Replace(Data().p_buff);
        })
        .Send(end, 0);
}

void DataUpdateManager::SaveOptionInfo(const BigInteger& attackPower) {
    Form options = Form::array();
    for (const auto& option : Data().r_option_list) {
        const State::OPTION id = option->option_id;
        options.push_back({{"option_id", int(id)}, {"value", Common::OptionValueSum(id).Text()}});
    }
    const int report = ++optionReports_;
    Request("api/Common/SaveOptionInfoEX")
        .Player()
        .Add("p_option", options)
        .Add("attack_power", attackPower)
        .InBackground()
        .DroppedWhen([this, report] { return report != optionReports_; })
        .WithoutCode()
        .OnReply([this, report, power = attackPower.Text()](Reply& reply) {
            reply.OnCommit([this, report, power] {
                Data().p_account->attack_power = power;
                lastReportHeard_ = report;
            });
        })
        .UntilAnswered()
        .Send();
}

/// Replaces all items with those of the server, but for gold and elixir: the battle has gone on earning since
/// the sync.
static void ApplyAllItems(Reply& reply) {
    if (!reply.document.Has("p_item")) return;
    reply.OnCommit([rows = reply.document.Rows<Model::p_item>()] {
        auto& items = Data().item_list;
        const auto gold = items.Find(Item::Gold), elixir = items.Find(Item::Elixir);
        items.clear();
        for (const auto& row : rows) items.Set(row->item_id, row);
        if (gold) items.Set(Item::Gold, gold);
        if (elixir) items.Set(Item::Elixir, elixir);
    });
}

/// Sends the player's progress first, as the reply replaces what the player has with what the server knows.
void DataUpdateManager::CoNextDay(Callback<> end) {
    Request("api/User/UserDayResetEX")
        .After(ProgressSync())
        .InBackground()
        .Player()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            ApplyAllItems(reply);
            reply.InfoSetting(reply.document.Single<Model::p_info>());
            reply.OnCommit([] { Data().mission_count.DayReset(); });
            reply.Replace(Data().p_gift);
            reply.Replace(Data().p_reset);
            reply.Replace(Data().p_shop_list);
            reply.Replace(Data().p_build_change_free);
            reply.Replace(Data().p_attendance);
            reply.Replace(Data().p_gacha_list);
            reply.Replace(Data().p_artifact_store_list);
        })
        .Send(
            [this, end](int) {
                ::Post(NEW_DAY, this);
                end();
            },
            [end] { end(); });
}
