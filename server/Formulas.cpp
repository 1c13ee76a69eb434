#include "server/Formulas.h"

#include "core/model/FixedNumbers.h"
#include "core/state/HeroGrowth.h"
#include "core/state/Num.h"

namespace Server {

BigInteger Scaled(float digits, int power) {
    const BigInteger millionths = Num::OptionValueConversionBigInt_Multiply(digits);
    return Num::OptionValueConversionBigInt(Num::TimesThousand(millionths, power));
}

/// Throws for a level that is too high: each level takes a step of work, during which nobody else is served.
static void CheckLevel(int level) {
    if (level > highestLevel) throw std::runtime_error("no level is as high as " + std::to_string(level));
}

/// A price or strength after this many steps, each rounded as the screens do it when they show later prices.
static BigInteger Grown(BigInteger value, float factor, int times) {
    CheckLevel(times);
    for (int i = 0; i < times; ++i) value = Num::MultiplyRound(value, factor);
    return value;
}

Json OrvanLevelCost(const Content& content, int level) {
    const Json& rule = content["r_orvan_level"].at(0);
    const BigInteger cost = Grown(Big(rule, "basic_gold"), Float(rule, "add_gold_rate"), level - 1);
    return {{"orvan_level", level}, {"cost_gold", cost.Text()}};
}

Json OrvanStat(const Content& content, int level) {
    CheckLevel(level);
    const Json& base = content.Beginner().tables.at("p_orvan").at(0);
    const Json& one = GetRow(content["r_orvan_growth_rate"], "lv_section", 1);
    const Json& ten = GetRow(content["r_orvan_growth_rate"], "lv_section", 10);
    const auto stat = [&](const char* name, const char* growth) {
        return StatAtLevel(Int(base, name), Float(one, growth), Float(ten, growth), level).Text();
    };
    return {{"attack", stat("attack", "attack_growth")}, {"hp", stat("hp", "hp_growth")}};
}

Json StageHp(const Content& content, int continent, int chapter, int stage) {
    for (const Json& row : content["r_stage"]) {
        if (Int(row, "continent_id") != continent || Int(row, "chapter") != chapter) continue;
        const BigInteger first = Scaled(Float(row, "foeboss_hp"), Int(row, "hp_mark"));
        return {{"hp", Grown(first, Float(row, "hoe_hpup"), stage - 1).Text()}};
    }
    throw std::runtime_error("no such stage");
}

Json QuestCost(const Content& content, int questId, int level) {
    const Json& quest = GetRow(content["r_quest"], "quest_id", questId);
    const auto grown = [&](const char* value, const char* power, const char* growth) {
        return Grown(Scaled(Float(quest, value), Int(quest, power)), Float(quest, growth), level).Text();
    };
    return {{"quest_id", questId},
            {"quest_level", level},
            {"cost", grown("quest_cost", "quest_cost_num", "quest_cost_glowth")},
            {"reward", grown("quest_reward", "quest_reward_num", "quest_reward_glowth")}};
}

Json TreasureCost(const Content& content, int treasureId, int level) {
    const Json& treasure = GetRow(content["r_treasure"], "treasure_id", treasureId);
    const BigInteger first = Scaled(Float(treasure, "cost"), Int(treasure, "cost_unit"));
    return {{"treasure_id", treasureId},
            {"treasure_level", level},
            {"cost", Grown(first, Float(treasure, "cost_glowth"), level - 1).Text()}};
}

Json NewSpecialGift(const Content& content, DateTime now) {
    Json gifts = Json::array();
    for (const Json& gift : content["r_gift_list"]) {
        if (Int(gift, "gift_type") < 2) gifts.push_back(gift); // the others come from gift boxes
    }
    const Json& gift = PickRandomRow(gifts, "propability");
    // The client sets its clock by this time: it must be exact.
    const DateTime due = now.AddHours(SpecialGiftHours(Int(gift, "gift_type")));
    return {{"gift_id", gift.at("gift_id")}, {"reward_time", due.Text()}};
}

std::mt19937& RandomGenerator() {
    static std::mt19937 generator(std::random_device{}());
    return generator;
}

const Json& PickRandomRow(const Json& rows, const char* weight) {
    std::vector<float> weights;
    for (const Json& row : rows) weights.push_back(weight ? Float(row, weight) : 1);
    return rows.at(std::discrete_distribution<size_t>(weights.begin(), weights.end())(RandomGenerator()));
}

DateTime NextDay(DateTime now) {
    const DateTime today = now.Date().AddHours(dayBegins);
    return now < today ? today : today.AddDays(1);
}

DateTime NextWeek(DateTime now) {
    DateTime day = NextDay(now);
    while (day.DayOfWeek() != 1) day = day.AddDays(1);
    return day;
}

DateTime NextMonth(DateTime now) {
    DateTime day = NextDay(now);
    while (day.Day() != 1) day = day.AddDays(1);
    return day;
}

} // namespace Server
