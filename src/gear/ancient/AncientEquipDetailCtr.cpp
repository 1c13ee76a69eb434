/*
 * Shows one set in a popup: its pieces as cells and its effects as lines. OpenSet reads the owned
 * levels once and uses them for both the title's count and the lines, so the two agree on which
 * effects are reached. Each line shows a level and a value if enough pieces are owned, else the
 * condition that opens it.
 */
#include "gear/ancient/AncientEquipDetailCtr.h"

#include "core/state/Message.h"
#include "core/state/OptionText.h"
#include "engine/ui/TouchArea.h"
#include "gear/ancient/AncientSetRow.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(AncientSetEffectLine);
COMPONENT(AncientEquipDetailCtr);

void AncientSetEffectLine::OnCreate() {
    Bind(labelName, "Name");
    Bind(labelLevel, "Level");
    Bind(labelValue, "Value");
    Bind(labelOpen, "Open");
}

void AncientSetEffectLine::SetValue(const AncientSetEffect& effect, const std::vector<int>& levels,
                                    const std::string& setName) {
    constexpr Color ACTIVE_COLOR = Color::Hex(0x2f3445), INACTIVE_COLOR = Color::Hex(0x5b5859);
    // `levels` has one entry for each owned piece: with three entries an effect for two pieces is
    // active and one for four isn't.
    const bool isActive = std::ssize(levels) >= effect.pieces;
    labelName->SetText(Message::GetMessage(OptionRow(effect.option).option_text_tk));
    labelName->SetColor(isActive ? ACTIVE_COLOR : INACTIVE_COLOR);
    labelOpen->SetText(
        Message::GetMessage("ANCIENT_OPEN_CONDITION", {setName, std::to_string(effect.pieces)}));
    // Both cases set all three labels, since a line may be used again for another set.
    labelOpen->object().SetActive(!isActive);
    labelLevel->object().SetActive(isActive);
    labelValue->object().SetActive(isActive);
    // From here on there are at least as many levels as the effect needs, which MeanLevel is asked
    // to average.
    if (!isActive) return;

    const int level = MeanLevel(levels, effect.pieces);
    labelLevel->SetText(Message::GetMessage("TREASURE_LEVEL", {std::to_string(level)}));
    labelValue->SetText(AncientSetEffectText(effect, level));
}

void AncientEquipDetailCtr::OnCreate() {
    Bind(labelDetailTitle, "TitleBG/Label");
    Bind(labelSetInfoTitle, "EffectBG/Label");
    Bind(pieceTable, "InfoTable");
    Bind(effectTable, "EffectTable");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
}

void AncientEquipDetailCtr::OpenSet(int set_id) {
    const auto set = AncientSet(set_id);
    const auto pieces = PiecesOfSet(set_id);
    const std::vector<int> levels = LevelsOfSet(set_id);
    const std::string name = Message::GetMessage(set->tk);
    labelDetailTitle->SetText(name);
    // Owned pieces first, then all of the set, such as 3 and 4.
    labelSetInfoTitle->SetText(Message::GetMessage(
        "ANCIENT_SET_EFFECT", {std::to_string(levels.size()), std::to_string(pieces.size())}));

    const auto cells = ShowRows<AncientEquip>(*pieceTable, pieces.size());
    for (size_t i = 0; i < pieces.size(); ++i) cells[i]->ShowCombat(*pieces[i]);

    const auto effects = AncientSetEffects(*set);
    const auto lines = ShowRows<AncientSetEffectLine>(*effectTable, effects.size());
    for (size_t i = 0; i < effects.size(); ++i) lines[i]->SetValue(effects[i], levels, name);

    SoundManager::Click();
    // Opens last, when the title, cells and lines already belong to this set.
    Open();
}
