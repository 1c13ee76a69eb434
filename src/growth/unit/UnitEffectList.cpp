/*
 * Lists the stats that a unit brings, one row for each slot. The two public methods turn the
 * parallel arrays of the table row into slots; Show then pairs each open slot with one of the
 * given values, or with the slot's first value if there is none for its stat. A locked slot shows
 * a hint in place of a number, and a tap on it opens a guide message.
 */
#include "growth/unit/UnitEffectList.h"

#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"
#include "engine/ui/TouchArea.h"
#include "shell/popups/PopupManager.h"
#include "shell/widgets/TableRows.h"

#include <algorithm>

COMPONENT(UnitEffectList);

static constexpr Color COLOR_LABEL_OPTION_VALUE = Color::Hex(0x05c4ee),
                       COLOR_LABEL_OPTION_LOCK = Color::Hex(0xfbdf4f);

void UnitEffectList::ShowGetEffects(const Model::r_unit& unit, bool isLinked,
                                    const Model::List<Model::p_option>& values) {
    std::vector<Slot> slots;
    // The three arrays share one index, so values and flags must be at least as long as the
    // effects. A slot flagged 1 stays locked until the unit is linked.
    for (size_t i = 0; i < unit.get_effect.size(); ++i)
        slots.push_back(
            {unit.get_effect[i], unit.get_effect_value[i], unit.get_effect_exceed[i] == 1 && !isLinked});
    Show(slots, values);
}

void UnitEffectList::ShowJoinEffects(const Model::r_unit& unit, const Model::List<Model::p_option>& values) {
    std::vector<Slot> slots;
    for (size_t i = 0; i < unit.join_effect.size(); ++i)
        slots.push_back({unit.join_effect[i], unit.join_effect_value[i]});
    // The lock is left at its default here, and the link plays no part.
    Show(slots, values);
}

/// Removes the first value of a stat from the list and returns it: several slots may name one stat, and each
/// has its own value. Without one, `otherwise` is returned.
static BigInteger TakeValue(Model::List<Model::p_option>& values, State::OPTION option, float otherwise) {
    const auto found = std::ranges::find(values, option, &Model::p_option::option_id);
    // The table's value is brought to the scale of the stored ones, so EffectText can treat both
    // alike.
    if (found == values.end()) return Num::OptionValueConversionBigInt_Multiply(otherwise);
    // Copied before the erase, which invalidates the iterator.
    const BigInteger value = (*found)->valueList;
    values.erase(found);
    return value;
}

// The list is taken by value because TakeValue uses it up. If two slots name one stat with values
// 5 and 8, the first row gets 5 and the second 8; without the removal both would show 5.
void UnitEffectList::Show(const std::vector<Slot>& slots, Model::List<Model::p_option> values) {
    const auto rows = MakeRows<Widget>(object(), slots.size());
    for (size_t i = 0; i < slots.size(); ++i) {
        const Slot& slot = slots[i];
        Object& row = rows[i]->object();
        // An empty slot keeps its row, hidden, so that rows and slots still match by index.
        row.SetActive(slot.option != State::OPTION::NONE);
        if (!row.Active()) continue;
        // A locked slot takes no value, which leaves one of the same stat for a later slot.
        ShowRow(row, slot, slot.isLocked ? 0 : TakeValue(values, slot.option, slot.firstValue));
    }
    // Runs once, after all rows have been switched on or off.
    object().Get<Table>()->Reposition();
}

static std::string EffectText(const Model::r_option& option, const BigInteger& value) {
    const BigInteger whole = Num::OptionValueConversionBigInt(value);
    const bool isPercent = option.option_value == 1;
    // Percentages keep two decimals, so 12,500,000 millionths read 12.50; other stats show the
    // whole number.
    return WithUnit(option, whole,
                    isPercent ? Num::Fixed(Num::OptionValueConversionFloat(value), 2) : whole.Text());
}

void UnitEffectList::ShowRow(Object& row, const Slot& slot, const BigInteger& value) {
    const Model::r_option& option = OptionRow(slot.option);
    row.Find("OptionName")->Get<Label>()->SetText(Message::GetMessage(option.option_text_tk));
    Label& label = *row.Find("Value")->Get<Label>();
    label.SetText(slot.isLocked ? Message::GetMessage("LINK_ON_OPEN") : EffectText(option, value));
    label.SetColor(slot.isLocked ? COLOR_LABEL_OPTION_LOCK : COLOR_LABEL_OPTION_VALUE);
    // All visible rows get the handler, but only locked ones can be touched.
    SetClick(label.object(), {this, &UnitEffectList::ClickLinkLabel});
    SetTouchable(label.object(), slot.isLocked);
}

void UnitEffectList::ClickLinkLabel(Object*) { ShowMessage("LINK_GUIDE"); }
