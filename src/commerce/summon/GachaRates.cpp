/*
 * Fills the popups that list the chances of a draw, one for units and one for ancient equipment.
 * PopupSummonProb takes the chances from the given offer, writes them into table rows, and opens
 * the popup last, when its contents are complete. Rarities, sets and chances are matched by their
 * position, so the order of these tables matters.
 */
#include "commerce/summon/GachaRates.h"

#include "commerce/summon/GachaRules.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "engine/ui/TouchArea.h"
#include "shell/widgets/LabelTranslationCtr.h"
#include "shell/widgets/TableRows.h"

#include <algorithm>

COMPONENT(UnitGachaRates);
COMPONENT(AncientGachaRates);

// The position is rare_type minus 1 and also the index into rare_appear: a rare_type of 3 finds
// entry 2, "SSR". Reordering the entries would put wrong names beside the chances.
static constexpr struct {
    const char* name;
    uint32_t color;
} rarities[] = {{"R", 0x20a789},   {"SR", 0x00a4e8}, {"SSR", 0x1552b6}, {"UR", 0xff7800},
                {"UUR", 0xcb2525}, {"S", 0xffba00},  {"SS", 0x9247d1}};

static Label& LabelOf(const Widget& line, const char* name) {
    return *line.object().Find(name)->Get<Label>();
}
static void ShowRate(const Widget& line, float percent) {
    LabelOf(line, "Prob").SetText(Num::Text(percent) + "%");
}

static void ShowRarity(const Widget& line, size_t index) {
    LabelOf(line, "Rare").SetText(rarities[index].name);
    LabelOf(line, "Rare").SetColor(Color::Hex(rarities[index].color));
}

void GachaRates::ShowTitle(const std::string& titleKey, const std::string& textKey) {
    Find<LabelTranslationCtr>("TitleLabel")->SetTranslation(titleKey);
    Find<LabelTranslationCtr>("Text")->SetTranslation(textKey);
}

// ---- units

void UnitGachaRates::OnCreate() { BindClick(this, "UnitClose", &UnitGachaRates::ClickClose); }

void UnitGachaRates::PopupSummonProb(const Model::r_gacha& gacha) {
    const bool isAttacker = gacha.gacha_origin_id == GachaOrigin::Attacker;
    if (isAttacker)
        ShowTitle("SUMMON_ATK_INFO", "SUMMON_ATK_PROB_INFO");
    else
        ShowTitle("SUMMON_DEF_INFO", "SUMMON_DEF_PROB_INFO");

    Table& table = *Find<Table>("RareInfo/ProbObj");
    // One line for each rarity, including those with a chance of zero. rare_appear needs at least
    // as many entries as there are rarities.
    const auto lines = ShowRows<Widget>(table, std::size(rarities));
    for (size_t i = 0; i < lines.size(); ++i) {
        ShowRarity(*lines[i], i);
        ShowRate(*lines[i], gacha.rare_appear[i]);
    }
    // Class 1 is for attackers, class 2 for defenders; this must agree with the titles chosen
    // above.
    ShowUnits(isAttacker ? 1 : 2, gacha);
    Open();
}

void UnitGachaRates::ShowUnits(int unit_class, const Model::r_gacha& gacha) {
    // Works on a copy, since the filtering and sorting below would otherwise change the shared
    // unit list.
    Model::List<Model::r_unit> units = Data().r_unit_list;
    std::erase_if(units, [=](const auto& unit) { return unit->unit_class != unit_class; });
    // Ascending by rarity; units of equal rarity keep their order from the unit list.
    std::ranges::stable_sort(units, {}, [](const auto& unit) { return unit->rare_type; });

    const auto rows = ShowRows<Widget>(*Find<Table>("UnitInfo/ProbScroll/ProbGrid"), units.size());
    for (size_t i = 0; i < rows.size(); ++i) {
        const Model::r_unit& unit = *units[i];
        const Object& row = rows[i]->object();
        // rare_type has to lie between 1 and the number of rarities, as the index is not checked.
        ShowRarity(*rows[i], unit.rare_type - 1);
        ShowRate(*rows[i], RateOfUnit(unit, gacha));
        LabelOf(*rows[i], "Name").SetText(Message::GetMessage(unit.unit_name_tk));
        row.Find("Face")->Get<Sprite>()->SetSprite(std::to_string(unit.unit_id) + "_S");
        // Gives every second row a background, starting with the second.
        row.Find("Bg")->SetActive(i % 2 == 1);
    }
    // Comes after the rows are filled, since the number of units can differ from the last time.
    Find<ScrollView>("UnitInfo/ProbScroll")->Reset();
}

// ---- ancient equipment

void AncientGachaRates::OnCreate() { BindClick(this, "AntClose", &AncientGachaRates::ClickClose); }

void AncientGachaRates::PopupSummonProb(const Model::r_gacha& gacha) {
    ShowTitle("SUMMON_ANC_INFO", "SUMMON_ANC_PROB_INFO");
    const auto& sets = Data().r_ancient_equip_set_list;
    // Stops at the shorter of the two, so that each row has both a name and a chance: 9 sets with
    // 7 chances would give 7 rows.
    const size_t count = std::min(sets.size(), std::size(gacha.rare_appear));
    const auto lines = ShowRows<Widget>(*Find<Table>("InfoSprite/ProbObj"), count);
    for (size_t i = 0; i < count; ++i) {
        LabelOf(*lines[i], "Set").SetText(Message::GetMessage(sets[i]->tk));
        ShowRate(*lines[i], gacha.rare_appear[i]);
        lines[i]->object().Find("Bg")->SetActive(i % 2 == 1);
    }
    Open();
}
