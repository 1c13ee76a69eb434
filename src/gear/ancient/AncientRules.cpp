#include "gear/ancient/AncientRules.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/OptionSums.h"
#include "core/state/OptionText.h"
#include "growth/Prices.h"

#include <algorithm>
#include <numeric>

using State::OPTION;

// ---- pieces and their sets

std::shared_ptr<Model::p_ancient_equip> OwnedPiece(int ancient_equip_id) {
    return FindFirst(Data().p_ancient_equip_list, &Model::p_ancient_equip::ancient_equip_id,
                     ancient_equip_id);
}

std::shared_ptr<Model::r_ancient_equip_set> AncientSet(int set_id) {
    return FindOne(Data().r_ancient_equip_set_list, &Model::r_ancient_equip_set::ancient_equip_set_id,
                   set_id);
}

Model::List<Model::r_ancient_equip> PiecesOfSet(int set_id) {
    Model::List<Model::r_ancient_equip> pieces;
    for (const auto& piece : Data().r_ancient_equip_list)
        if (piece->ancient_equip_set_id == set_id) pieces.push_back(piece);
    std::ranges::sort(pieces, {}, [](const auto& piece) { return piece->ancient_equip_id; });
    return pieces;
}

std::vector<int> LevelsOfSet(int set_id) {
    std::vector<int> levels;
    for (const auto& own : Data().p_ancient_equip_list)
        if (own->ancient_equip_set_id == set_id) levels.push_back(own->enhance_lv);
    std::ranges::sort(levels, std::greater());
    return levels;
}

int MeanLevel(const std::vector<int>& levels, int count) {
    return count > 0 ? std::accumulate(levels.begin(), levels.begin() + count, 0) / count : 0;
}

std::array<AncientSetEffect, 3> AncientSetEffects(const Model::r_ancient_equip_set& set) {
    return {{{OPTION(set.set_effect1), set.set_effect1_equip_count, set.set_effect1_glowth},
             {OPTION(set.set_effect2), set.set_effect2_equip_count, set.set_effect2_glowth},
             {OPTION(set.set_effect3), set.set_effect3_equip_count, set.set_effect3_glowth}}};
}

std::string AncientSetEffectText(const AncientSetEffect& effect, int meanLevel) {
    const BigInteger value = Num::OptionValueConversionBigInt_Multiply(effect.glowth) * meanLevel;
    const BigInteger whole = Num::OptionValueConversionBigInt(value);
    const bool hasDecimals = whole < abbreviatedFrom && Common::isOptionFloatMark(effect.option);
    if (hasDecimals)
        return Message::GetMessage("ANCIENT_EFFECT_UNIT",
                                   {Num::Fixed(Num::OptionValueConversionFloat(value), 2)});
    if (Common::isOptionTimeMark(effect.option))
        return Message::GetMessage("ANCIENT_EFFECT_UNIT2", {whole.Text()});
    return Message::GetMessage("ANCIENT_EFFECT_UNIT", {Num::MarkNum(whole)});
}

// ---- the ancient power

AncientPower CurrentAncientPower() {
    AncientPower power;
    for (const auto& piece : Data().r_ancient_equip_list)
        if (const auto own = OwnedPiece(piece->ancient_equip_id))
            power.exp += own->enhance_lv * piece->combat_power;

    const auto& levels = Data().r_ancient_power_data_list;
    for (const auto& row : levels) {
        if (row->ancient_power_exp > power.exp || row->ancient_power_level < power.level) continue;
        power.level = row->ancient_power_level;
        power.base = row->ancient_power_exp;
    }
    const auto next = FindFirst(levels, &Model::r_ancient_power_data::ancient_power_level, power.level + 1);
    power.isMax = !next;
    power.goal = next ? next->ancient_power_exp : power.base;
    return power;
}

std::array<PowerEffect, 5> PowerEffects() {
    const Model::r_ancient_power& row = *Data().r_ancient_power_list.at(0);
    return {{
        {OPTION(row.ancient_power_set_effect1), row.set_effect1_need_level, row.set_effect1_value,
         row.set_effect1_glowth},
        {OPTION(row.ancient_power_set_effect2), row.set_effect2_need_level, row.set_effect2_value,
         row.set_effect2_glowth},
        {OPTION(row.ancient_power_set_effect3), row.set_effect3_need_level, row.set_effect3_value,
         row.set_effect3_glowth},
        {OPTION(row.ancient_power_set_effect4), row.set_effect4_need_level, row.set_effect4_value,
         row.set_effect4_glowth},
        {OPTION(row.ancient_power_set_effect5), row.set_effect5_need_level, row.set_effect5_value,
         row.set_effect5_glowth},
    }};
}

std::string PowerEffectText(const PowerEffect& effect, int level) {
    const float value = effect.ValueAt(level);
    return (Common::isOptionFloatMark(effect.option) ? Num::Fixed(value, 2) : Num::Text(value)) +
           OptionSuffix(effect.option);
}

// ---- the player's stats

static Model::List<Model::p_option> SetOptions() {
    constexpr int needed[] = {2, 4, 6}; // owned pieces; the numbers in the set's row are only for display
    Model::List<Model::p_option> options;
    for (const auto& set : Data().r_ancient_equip_set_list) {
        const std::vector<int> levels = LevelsOfSet(set->ancient_equip_set_id);
        const auto effects = AncientSetEffects(*set);
        for (size_t i = 0; i < effects.size() && std::ssize(levels) >= needed[i]; ++i) {
            const float value = effects[i].glowth * float(MeanLevel(levels, needed[i]));
            options.push_back(
                Common::Contribution(effects[i].option, Num::OptionValueConversionBigInt_Multiply(value)));
        }
    }
    return options;
}

static Model::List<Model::p_option> PowerOptions() {
    const int level = CurrentAncientPower().level;
    Model::List<Model::p_option> options;
    for (const PowerEffect& effect : PowerEffects()) {
        if (level < effect.need_level) continue;
        options.push_back(Common::Contribution(
            effect.option, Num::OptionValueConversionBigInt_Multiply(effect.ValueAt(level))));
    }
    return options;
}

void AncientOptionCal() {
    Data().p_ancient_equip_set_option_list = SetOptions();
    Data().p_ancient_power_option_list = PowerOptions();
}

// ---- level-up

LevelOffer AncientOffer(const Model::r_ancient_equip& piece, const Model::p_ancient_equip& own,
                        LevelUpType type, int batch, const BigInteger& balance) {
    const int byCopies = piece.upgrade_count > 0 ? own.amount / piece.upgrade_count : 0;
    const int maxLevels = std::min({batch, byCopies, piece.upgrade_max - own.enhance_lv});
    if (type == WithHighElixir) return HighElixirOffer(balance, maxLevels);
    LevelPrices prices;
    prices.Set(Grown(piece.cost_1, piece.cost_glowth, own.enhance_lv - 1), piece.cost_glowth,
               Num::Percent(0));
    return PricedOffer(prices, balance, maxLevels);
}
