/*
 * Tells the player which gold and elixir bonuses the current hot time gives and when it ends. Open
 * looks up the entry by the server's clock, fills in both texts and only then shows the popup;
 * when no entry is running, it stays closed.
 */
#include "battle/BuffInfoPopup.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"

COMPONENT(BuffInfoPopup);

/// "Gold 50%" for a factor of 1.5; empty for a factor of 0.
static std::string EffectText(const char* name, float factor) {
    // A factor of 1 isn't empty: it reads as 0%.
    return factor > 0 ? Message::GetMessage(name) + " " + Num::Text(factor * 100 - 100) + "%" : "";
}

void BuffInfoPopup::OnCreate() {
    Bind(buffEndTime, "Popup/Time/Text");
    Bind(buffEffect, "Popup/Buff/Text");
    BindClick(this, "Popup/CloseButton", &BuffInfoPopup::ClickClose);
}

void BuffInfoPopup::Open() {
    const DateTime now = ServerNow();
    const auto hours = FindFirst(Data().r_hot_time_list, [=](const Model::r_hot_time& each) {
        // The end is excluded: hours from 12:00 to 14:00 run at 12:00 but no longer at 14:00, so
        // of two that follow each other only one matches.
        return each.open_time <= now && now < each.close_time;
    });
    if (!hours) return;
    buffEndTime->SetText(hours->close_time.Text("yy-MM-dd HH:mm") + Message::GetMessage("BUFF_END_TIME"));
    const std::string gold = EffectText("BUFF_EFFECT_GOLD", hours->increase_value1);
    const std::string elixir = EffectText("BUFF_EFFECT_ELIXIR", hours->increase_value2);
    buffEffect->SetText(gold + (gold.empty() || elixir.empty() ? "" : "\n") + elixir);
    PopupCtr::Open();
}
