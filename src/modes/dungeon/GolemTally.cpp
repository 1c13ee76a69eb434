/*
 * Writes the kills of a run into three labels, either as bare numbers or as texts that pop when
 * they change.
 */
#include "modes/dungeon/GolemTally.h"

#include "core/state/Message.h"
#include "engine/Tween.h"

COMPONENT(GolemTally);

// The order must match that of the labels bound in OnCreate, as both are paired by index.
static std::array<int, 3> Counts(GolemKills kills) {
    return {kills.All(), kills.golems, kills.crystalGolems};
}

void GolemTally::OnCreate() {
    Bind(labels[0], "All/Label");
    Bind(labels[1], "Golem/Label");
    Bind(labels[2], "CristalGolem/Label");
}

void GolemTally::ShowNumbers(GolemKills kills) {
    for (size_t i = 0; const int count : Counts(kills)) labels[i++]->SetText(std::to_string(count));
}

void GolemTally::ShowKills(GolemKills kills) {
    for (size_t i = 0; const int count : Counts(kills)) {
        Label& label = *labels[i++];
        const std::string text = Message::GetMessage("GOLEM_KILLCOUNT2", {std::to_string(count)});
        // Only a changed label pops: a crystal kill moves the total and its own label, not that of
        // the plain golems.
        if (text == label.Text()) continue;
        label.SetText(text);
        // While hidden, the label takes the new text without the tween.
        if (!Showing()) continue;
        label.object().SetScale(1.3f);
        ScaleTo(label.object(), {1, 1}, 0.2f);
    }
}
