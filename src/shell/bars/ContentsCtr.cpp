/*
 * Runs the tab that leads to the side modes: it shows what is open or locked and passes taps on to
 * the UI manager. OnCreate binds the widgets and writes the level conditions, and showing the tab
 * starts a routine that rechecks the player's level, the exploration switch and the guild raid
 * every second. The handlers of the gated entries don't test the level again; they look at whether
 * the lock is active, so they depend on what the last check has set.
 */
#include "shell/bars/ContentsCtr.h"

#include "core/model/RaidBossIds.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "shell/UIManager.h"
#include "shell/bars/RedDots.h"
#include "shell/services/SoundManager.h"

COMPONENT(ContentsCtr);

void ContentsCtr::OnCreate() {
    BindGate(guild, "List/Guild");
    BindGate(arena, "List/Arena");
    BindGate(expedition, "List/Expedition");
    BindGate(explore, "List/Explore");
    Bind(goExplore, "List/Explore");
    Bind(labelExplore, "List/Explore/Label");
    Bind(goExploreCompleteCheck, "List/Explore/Open/Sprite");
    Bind(goGuildRaidIcon, "List/Guild/RaidIcon");
    Bind(guildRaidCheckIcon, "List/Guild/RaidIcon/SubjugationIcon");
    Bind(guildRedDotObj, "List/Guild/RedDot");

    BindClickWithSound(this, "List/Dungeon", &ContentsCtr::DungeonOpen);
    BindClick(this, "List/Arena", &ContentsCtr::ArenaOpen);
    BindClick(this, "List/Guild", &ContentsCtr::GuildOpen);
    BindClick(this, "List/Expedition", &ContentsCtr::ExpeditionOpen);
    BindClick(this, "List/Explore", &ContentsCtr::ExploreOpen);
}

// The gate's level must be set before this, as the condition's text is written once here and not
// refreshed later. A label that could not be bound is skipped.
void ContentsCtr::BindGate(Gate& gate, const std::string& entry) {
    Bind(gate.open, entry + "/Open");
    Bind(gate.lock, entry + "/Lock");
    const std::string text = Message::GetMessage("PLAYER_LEVEL_CONDTIOIN", {std::to_string(gate.level)});
    for (const char* name : {"/Lock/TitleBG/Label", "/Lock/TitleBG/LabelEffect"}) {
        WeakRef<Label> label;
        Bind(label, entry + name);
        if (label) label->SetText(text);
    }
}

/// Checks every second what can be entered: a level may be reached, and a raid begin, while the tab shows.
Routine ContentsCtr::UpdateGates() {
    for (;;) {
        ContensOpenCheck();
        CheckGuildRaid();
        co_await RealSeconds(1);
    }
}

// ---- what can be entered

void ContentsCtr::ContensOpenCheck() {
    for (const Gate* gate : {&guild, &arena, &expedition, &explore}) {
        const bool isOpen = Data().p_account->player_level >= gate->level;
        gate->open->SetActive(isOpen);
        gate->lock->SetActive(!isOpen);
    }
    // Has to follow the loop: while exploration is closed, it hides both the open and the lock
    // object that the loop has just set by level.
    ShowExploreEnabled(Data().contents_open_check->explore_open > 0);
}

void ContentsCtr::ShowExploreEnabled(bool isEnabled) {
    goExplore->SetSprite(isEnabled ? "panel_contents_explore" : "panel_contents_b");
    labelExplore->SetText(Message::GetMessage(isEnabled ? "CONTENTS_EXPLORE" : "CONTENTS_NOTREADY"));
    labelExplore->SetOutline(Color::Hex(isEnabled ? 0xb667ff : 0x616672));
    // With exploration closed the lock is hidden as well, so the test in ExploreOpen would let a
    // tap through. Turning the touch off is what stops it.
    SetTouchable(goExplore->object(), isEnabled);
    if (isEnabled) return;
    explore.open->SetActive(false);
    explore.lock->SetActive(false);
}

// Gives the index of the boss's child among the effects, so the order of the children must match.
// An id that has no case of its own yields 0, as Newt does.
static int EffectOf(int boss) {
    switch (RaidBoss::Id(boss)) {
    case RaidBoss::Newt:
        break;
    case RaidBoss::Colossus:
        return 1;
    case RaidBoss::Wyrm:
        return 2;
    case RaidBoss::Ogre:
        return 3;
    }
    return 0;
}

void ShowRaidBossEffect(const Object& effects, int boss) {
    for (int i = 0; i < effects.ChildCount(); ++i) effects.Child(i)->SetActive(i == EffectOf(boss));
}

void ContentsCtr::CheckGuildRaid() {
    const bool isOn = IsGuildRaidOn();
    goGuildRaidIcon->SetActive(isOn);
    guildRedDotObj->SetActive(isOn && HasRaidTicket());
    // The boss's sprite and effect may stay as they were, because they sit below the raid icon
    // that has just been hidden.
    if (!isOn) return;
    const int boss = Data().b_guild_raid_data->raid_boss_id;
    guildRaidCheckIcon->SetSprite(std::to_string(boss) + "_laid_ch");
    ShowRaidBossEffect(guildRaidCheckIcon->object(), boss);
}

// ---- the entries. A screen that has to load its data first blocks the clicks itself until it's there.

void ContentsCtr::DungeonOpen(Object*) { Ui().GolemDungeonOpen(); }

void ContentsCtr::ArenaOpen(Object*) {
    if (arena.lock->Active()) return;
    SoundManager::Click();
    Ui().ArenaOpen();
}

void ContentsCtr::GuildOpen(Object*) {
    if (!guild.lock->Active()) Ui().GuildOpen();
}

void ContentsCtr::ExpeditionOpen(Object*) {
    if (expedition.lock->Active()) return;
    SoundManager::Click();
    Ui().ExpeditionOpen();
}

void ContentsCtr::ExploreOpen(Object*) {
    if (explore.lock->Active()) return;
    SoundManager::Click();
    Ui().ExploreOpen();
}
