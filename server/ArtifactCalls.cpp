#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// Artifacts. The server works out the new balances itself.
namespace Server {

/// An artifact's row for one step of its upgrade; none past the last.
static const Json* Step(const Account& account, int id, int upgrade) {
    for (const Json& step : account.content["r_artifact"]) {
        if (Int(step, "artifact_id") == id && Int(step, "upgrade") == upgrade) return &step;
    }
    return nullptr;
}

/// The first row of each artifact.
static Json FirstSteps(const Account& account) {
    Json first = Json::array();
    for (const Json& step : account.content["r_artifact"]) {
        if (Int(step, "upgrade") == 0) first.push_back(step);
    }
    return first;
}

void RenewArtifactStore(Account& account) {
    Json& store = account.FindOrAddSingleRow("artifact_store");
    const std::string end = NextDay(account.now).Text();
    if (store.contains("end") && store["end"] == end) return;
    store["end"] = end;

    const Json artifacts = FirstSteps(account);
    const int today = int((account.now - DateTime(2021, 1, 1)).Days());
    Json& offers = account["p_artifact_store"] = Json::array();
    for (int i = 0; i < 3; ++i) {
        offers.push_back({{"artifact_id", artifacts.at((today * 3 + i) % artifacts.size()).at("artifact_id")},
                          {"target_amount", 5},
                          {"current_amount", 0}, // the first copy is free
                          {"unit_cost", 300},
                          {"sold_out", 0}});
    }
}

static const Json& AddArtifact(Account& account, int id, int copies) {
    Json& artifact = account.FindOrAddRow(
        "p_artifact", {{"artifact_id", id}, {"artifact_level", 1}, {"artifact_upgrade", 0}, {"amount", 0}});
    Raise(artifact, "amount", copies);
    return artifact;
}

/// Pays a price. False, without a change, when the player hasn't enough.
static bool Pay(Account& account, int item, const BigInteger& price, Reply& reply) {
    const BigInteger left = account.Item(item) - price;
    if (price < 0 || left < 0) return false;
    reply.Add("p_item", account.SetItem(item, left));
    return true;
}

static void BuyArtifact(Account& account, const Json&, Reply& reply) {
    const bool isPaid = Pay(account, Item::Dia, artifactPrice, reply);
    reply.Add("rt_type", int(isPaid));
    if (!isPaid) return;
    reply.Add("p_artifact", AddArtifact(account, Int(PickRandomRow(FirstSteps(account)), "artifact_id"), 1));
}

static void ArtifactLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "artifact_id");
    Json& own = GetRow(account["p_artifact"], "artifact_id", id);
    const Json* step = Step(account, id, Int(own, "artifact_upgrade"));
    const bool paysElixir = Int(form, "type") == 0;
    const int price = paysElixir ? 0 : Int(form, "high_elixir");
    const bool isRaised = price >= 0 && price <= account.Item(Item::HighElixir) &&
                          RaiseLevel(own, "artifact_level", Int(form, "cur_level"), Int(form, "level_up"),
                                     Int(*step, "glowth_max_level"));
    if (isRaised && paysElixir) account.SetItem(Item::Elixir, Big(form, "after_elixir"));
    if (isRaised && !paysElixir) account.SetItem(Item::HighElixir, account.Item(Item::HighElixir) - price);
    reply.Add("rt_type", int(isRaised));
    reply.Add("p_artifact", own);
    reply.Add("p_item", account.ChangedItems());
}

static void ArtifactAdvanceUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "artifact_id");
    Json& own = GetRow(account["p_artifact"], "artifact_id", id);
    const Json* next = Step(account, id, Int(own, "artifact_upgrade") + 1);
    const bool isAllowed = next && Int(own, "amount") >= Int(*next, "cost_artifact") &&
                           Int(account.SingleRow("p_account"), "player_level") >= Int(*next, "user_level");
    if (!isAllowed || !Pay(account, Item::HighElixir, Int(*next, "upgrade_cost"), reply))
        return reply.Add("rt_type", 0);

    Raise(own, "amount", -Int(*next, "cost_artifact"));
    own["artifact_upgrade"] = Int(*next, "upgrade");
    reply.Add("rt_type", 1);
    reply.Add("p_artifact", own);
}

/// Changes several copies of one artifact into one copy of another.
static void ChangeArtifact(Account& account, const Json& form, Reply& reply) {
    const int wanted = Int(form, "replace_id"), count = Int(form, "change_count");
    Json& consumed = GetRow(account["p_artifact"], "artifact_id", Int(form, "consume_id"));
    const int left = Int(consumed, "amount") - artifactsForOne * count;
    if (count < 1 || left < 0 || !Step(account, wanted, 0)) return reply.Add("rt_type", 0);

    consumed["amount"] = left;
    reply.Add("rt_type", 1);
    reply.Add("p_artifact", consumed);
    reply.Add("p_artifact", AddArtifact(account, wanted, count)); // the last one, as the client shows that
}

static void BuyArtifactStore(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "artifact_id");
    Json* offer = FindRow(account["p_artifact_store"], "artifact_id", id);
    if (!offer) return reply.Add("rt_type", 0); // an offer of yesterday
    const int bought = Int(*offer, "current_amount");
    if (bought >= Int(*offer, "target_amount") ||
        !Pay(account, Item::Dia, bought == 0 ? 0 : Int(*offer, "unit_cost"), reply))
        return reply.Add("rt_type", 0);

    (*offer)["current_amount"] = bought + 1;
    (*offer)["sold_out"] = int(bought + 1 == Int(*offer, "target_amount"));
    reply.Add("rt_type", 1);
    reply.Add("p_artifact", AddArtifact(account, id, 1));
    // All offers, since the client puts those of a reply at the end of its list.
    reply.Add("p_artifact_store", account["p_artifact_store"]);
}

static const Endpoints artifactCalls = {
    {"api/Artifact/BuyArtifactEX", BuyArtifact},
    {"api/Artifact/ArtifactLevelUpEX", ArtifactLevelUp},
    {"api/Artifact/ArtifactAdvanceUpEX", ArtifactAdvanceUp},
    {"api/Artifact/ChangeArtifactEX", ChangeArtifact},
    {"api/Artifact/BuyArtifactStoreEX", BuyArtifactStore},
};

} // namespace Server
