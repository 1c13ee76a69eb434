#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Values.h"

// The growth of the hero.
namespace Server {

static void OrvanLevelUp(Account& account, const Json& form, Reply& reply) {
    Json& orvan = account.One("p_orvan");
    const int level = Int(orvan, "orvan_level");
    const int levelUp = Int(form, "levelUp");
    if (Int(form, "orvan_level") != level || levelUp < 1) return reply.Send("rt_type", 0);

    orvan["orvan_level"] = level + levelUp;
    account.SetItem(Item::Gold, Big(form, "gold"));
    reply.Send("rt_type", 1);
    reply.Send("p_orvan", orvan);
    reply.Send("r_orvan_level_cost", OrvanLevelCost(account.content, level + levelUp));
    reply.Send("r_orvan_stat", OrvanStat(account.content, level + levelUp));
}

static const Endpoints endpoints = {{"api/Orvan/OrvanLevelUpEX", OrvanLevelUp}};

} // namespace Server
