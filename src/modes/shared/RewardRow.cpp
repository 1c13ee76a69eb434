/*
 * Fills a table with one slot for each reward, and shows such a row in a popup when a sweep's
 * event arrives.
 */
#include "modes/shared/RewardRow.h"

#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "shell/widgets/Shop_Item_Ctr.h"
#include "shell/widgets/TableRows.h"

COMPONENT(RewardRow);

void RewardRow::Show(const Rewards& rewards, Digits digits) {
    const auto slots = ShowRows<Shop_Item_Ctr>(*object().Get<Table>(), rewards.size());
    for (size_t i = 0; i < rewards.size(); ++i) {
        const auto& [item, count] = rewards[i];
        slots[i]->SetData(item, digits == Short ? Num::MarkNum(count) : count.Text());
        // Must follow SetData, whose text it replaces by the bare number.
        if (digits == Bare) slots[i]->Find<Label>("Label")->SetText(count.Text());
    }
}

void SweepResultPopup::OnCreate() {
    Bind(tableReward, "Reward");
    BindClick(this, "ButtonConfirm", &SweepResultPopup::ClickClose);
    // The subclass has passed sweptEvent to the constructor, so it is known by now.
    EventManager::Ins().AddListener(sweptEvent, {this, &SweepResultPopup::OnEvent});
}

void SweepResultPopup::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    tableReward->Show(parameters[0].List<Model::reward>());
    Open();
}
