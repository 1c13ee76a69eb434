#include "modes/shared/RewardRow.h"

#include "core/state/Num.h"
#include "engine/ui/Table.h"
#include "engine/ui/TouchArea.h"
#include "shell/widgets/Shop_Item_Ctr.h"

COMPONENT(RewardRow);

void RewardRow::Show(const Rewards& rewards, Digits digits) {
    for (int i = 0; i < object().ChildCount(); ++i) {
        Object& slot = *object().Child(i);
        slot.SetActive(size_t(i) < rewards.size());
        if (!slot.Active()) continue;
        const auto& [item, count] = rewards[i];
        slot.Get<Shop_Item_Ctr>()->SetData(item, digits == Short ? Num::MarkNum(count) : count.Text());
        if (digits == Bare) slot.Find("Label")->Get<Label>()->SetText(count.Text());
    }
    object().Get<Table>()->Reposition();
}

void SweepResultPopup::OnCreate() {
    Bind(tableReward, "Reward");
    BindClick(this, "ButtonConfirm", &SweepResultPopup::ClickClose);
    EventManager::Ins().AddListener(sweptEvent, {this, &SweepResultPopup::OnEvent});
}

void SweepResultPopup::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    tableReward->Show(parameters[0].List<Model::reward>());
    Open();
}
