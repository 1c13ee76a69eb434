#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// The growth of the hero and of the quests.
namespace Server {

/// Raises the power that others see, and by which the arena decides their revenge, as much as the hero's
/// strength has grown. The client doesn't report it after a level-up.
static void RaiseAttackPower(Account& account, const Json& before, const Json& after) {
    Json& row = account.SingleRow("p_account");
    row["attack_power"] = (Big(row, "attack_power") * Big(after, "attack") / Big(before, "attack")).Text();
}

static void OrvanLevelUp(Account& account, const Json& form, Reply& reply) {
    Json& orvan = account.SingleRow("p_orvan");
    const Json& rule = account.content["r_orvan_level"].at(0);
    const Json before = HeroStat(account);
    if (!RaiseLevel(orvan, "orvan_level", Int(form, "orvan_level"), Int(form, "levelUp"),
                    Int(rule, "max_level") + Int(rule, "option_max_level")))
        return reply.Add("rt_type", 0);

    const int level = Int(orvan, "orvan_level");
    const Json after = HeroStat(account);
    RaiseAttackPower(account, before, after);
    account.SetItem(Item::Gold, Big(form, "gold"));
    reply.Add("rt_type", 1);
    reply.Add("p_orvan", orvan);
    reply.Add("r_orvan_level_cost", OrvanLevelCost(account.content, level));
    reply.Add("r_orvan_stat", after);
}

/// Raises the hero's enhancement or evolution by one step.
static bool RaiseOrvan(Account& account, const Json& form, const char* step, int limit, Reply& reply) {
    Json& orvan = account.SingleRow("p_orvan");
    const bool isRaised = RaiseLevel(orvan, step, Int(form, step), 1, limit);
    reply.Add("rt_type", int(isRaised));
    reply.Add("p_orvan", orvan);
    return isRaised;
}

static void OrvanEnhance(Account& account, const Json& form, Reply& reply) {
    const Json& rule = account.content["r_orvan_enhance"].at(0);
    if (!RaiseOrvan(account, form, "orvan_enhance", highestEnhance, reply)) return;
    reply.Add("p_item", account.SetItem(Int(rule, "item_id"), Big(form, "soul_stone")));
}

static void OrvanEvolution(Account& account, const Json& form, Reply& reply) {
    const Json& rule = account.content["r_orvan_evolution"].at(0);
    if (!RaiseOrvan(account, form, "orvan_evolution", highestEvolution, reply)) return;
    const int soulStone = Int(account.content["r_orvan_enhance"].at(0), "item_id");
    const int essence = Int(rule, "item_id");
    reply.Add("p_item", account.SetItem(soulStone, Big(form, "soul_stone")));
    reply.Add("p_item", account.SetItem(essence, Big(form, "essence")));
}

static void OrvanSkillLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "skill_id");
    const Json& skill = GetRow(account.content["r_orvan_skill"], "skill_id", id);
    Json& own = account.FindOrAddRow("p_orvan_skill", {{"skill_id", id}, {"skill_level", 0}});
    if (!RaiseLevel(own, "skill_level", Int(form, "cur_level"), Int(form, "level_up"),
                    Int(skill, "skill_effect_max_level")))
        return reply.Add("rt_type", 0);

    reply.Add("rt_type", 1);
    reply.Add("p_orvan_skill", own);
    reply.Add("p_item", account.SetItem(Int(skill, "cost_num"), Big(form, "cost")));
}

static void QuestLevelUp(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "quest_id");
    const Json& quest = GetRow(account.content["r_quest"], "quest_id", id);
    Json& own = account.FindOrAddRow("p_quest", {{"quest_id", id}, {"quest_level", 0}});
    const int before = Int(own, "quest_level");
    const bool isRaised = RaiseLevel(own, "quest_level", Int(form, "cur_level"), Int(form, "level"),
                                     Int(quest, "quest_maxLevel"));
    const int level = Int(own, "quest_level");
    if (isRaised) account.SetItem(Item::Gold, Big(form, "gold"));
    if (level > before) CountEvent(account, "r_event_day_quest", level - before);

    reply.Add("rt_type", int(isRaised));
    reply.Add("p_quest", level > 0 ? own : Json::array());
    reply.Add("p_item", account.ChangedItems());
    reply.Add("r_quest_cost", QuestCost(account.content, id, level));
}

static const Endpoints orvanCalls = {
    {"api/Orvan/OrvanLevelUpEX", OrvanLevelUp},     {"api/Orvan/OrvanEnhanceEX", OrvanEnhance},
    {"api/Orvan/OrvanEvolutionEX", OrvanEvolution}, {"api/Orvan/OrvanSkillLevelUpEX", OrvanSkillLevelUp},
    {"api/Quest/QuestLevelUpEX", QuestLevelUp},
};

} // namespace Server
