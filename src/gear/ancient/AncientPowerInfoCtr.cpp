#include "gear/ancient/AncientPowerInfoCtr.h"

#include "core/state/Message.h"
#include "core/state/OptionText.h"
#include "engine/ui/TouchArea.h"
#include "shell/widgets/TableRows.h"

COMPONENT(AncientPowerLine);
COMPONENT(AncientPowerInfoCtr);

void AncientPowerLine::OnCreate() {
    Bind(labelOptionName, "LabelName");
    Bind(labelCondition, "LabelCondition");
    Bind(goValue, "Value");
    Bind(labelbeforeValue, "Value/BeforeValue");
    Bind(labelnextValue, "Value/NextValue");
}

void AncientPowerLine::Show(const PowerEffect& effect, const AncientPower& power) {
    const bool isOpen = power.level >= effect.need_level;
    labelOptionName->SetText(Message::GetMessage(OptionRow(effect.option).option_text_tk));
    labelCondition->SetText(
        isOpen ? "" : Message::GetMessage("ANCIENT_POWER_CONDITION", {std::to_string(effect.need_level)}));
    goValue->SetActive(isOpen);
    if (!isOpen) return;
    labelbeforeValue->SetText(PowerEffectText(effect, power.level));
    labelnextValue->SetText(power.isMax ? "Max" : PowerEffectText(effect, power.level + 1));
}

void AncientPowerInfoCtr::OnCreate() {
    Bind(labelLevel, "LevelInfo/LabelLevel");
    Bind(table, "OptionInfo/Option");
    BindClick(this, "CloseButton", &AncientPowerInfoCtr::ClickClose);
}

void AncientPowerInfoCtr::Open() {
    const AncientPower power = CurrentAncientPower();
    labelLevel->SetText(power.isMax ? "Max" : std::to_string(power.level));
    const auto effects = PowerEffects();
    const auto lines = ShowRows<AncientPowerLine>(*table, effects.size());
    for (size_t i = 0; i < effects.size(); ++i) lines[i]->Show(effects[i], power);
    PopupCtr::Open();
}
