#include "core/model/FixedNumbers.h"
#include "server/Calls.h"

// Costumes.
namespace Server {

static const Json& CostumeReference(const Account& account, int id) {
    return GetRow(account.content["r_costume"], "costume_id", id);
}

void GiveCostume(Account& account, int origin, Reply& reply) {
    for (const Json& costume : account.content["r_costume"]) {
        if (Int(costume, "origin_id") != origin) continue;
        reply.Add("p_costume", account.FindOrAddRow("p_costume", {{"costume_id", costume.at("costume_id")},
                                                                  {"costume_level", 1},
                                                                  {"wear", 0}}));
    }
}

static void BuyCostume(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "costume_id");
    if (FindRow(account["p_costume"], "costume_id", id)) return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    const Json& costume = CostumeReference(account, id);
    GiveCostume(account, Int(costume, "origin_id"), reply);
    reply.Add("p_item", account.SetItem(Int(costume, "item_id"), Big(form, "cost")));
}

static void CostumeEnhance(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "costume_id");
    Json& costume = GetRow(account["p_costume"], "costume_id", id);
    if (!RaiseLevel(costume, "costume_level", Int(form, "cur_level"), Int(form, "levelUp"), costumeMaxLevel))
        return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    // The costumes of both characters get the new level, so that it outlasts a change of the character.
    const int origin = Int(CostumeReference(account, id), "origin_id");
    for (Json& own : account["p_costume"]) {
        if (Int(CostumeReference(account, Int(own, "costume_id")), "origin_id") != origin) continue;
        own["costume_level"] = Int(costume, "costume_level");
        reply.Add("p_costume", own);
    }
    reply.Add("p_item", account.SetItem(Int(form, "cost_id"), Big(form, "cost")));
}

static void CostumeWear(Account& account, const Json& form, Reply& reply) {
    GetRow(account["p_costume"], "costume_id", Int(form, "costume_id"));
    for (Json& costume : account["p_costume"])
        costume["wear"] = int(costume.at("costume_id") == form.at("costume_id"));
    reply.Add("p_costume", account["p_costume"]);
    reply.Add("rt_type", 1);
}

static const Endpoints costumeCalls = {
    {"api/Costume/BuyCostumeEX", BuyCostume},
    {"api/Costume/CostumeEnhanceEX", CostumeEnhance},
    {"api/Costume/CostumeWearEX", CostumeWear},
};

} // namespace Server
