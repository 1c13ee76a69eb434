#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/ScreenCtr.h"

#include <array>

/// The tab of the side modes. Most open at a player level; the server can also close exploration.
class ContentsCtr : public ScreenCtr {
public:
    static constexpr int OPEN_LEVEL_GUILD = 80;
    static constexpr int OPEN_LEVEL_ARENA = 120;
    static constexpr int OPEN_LEVEL_EXPEDITION = 160;
    static constexpr int OPEN_LEVEL_EXPLORE = 200;

    void OnCreate() override;
    void OnShow() override { Start(UpdateGates()); }
    /// Shows which boss the player's guild can fight now. Called again when the guild's screen closes.
    void CheckGuildRaid();
    /// Marks exploration while one of the player's slots there is idle, or its unit is back.
    void OnExploreCompleteShow(bool on) { goExploreCompleteCheck->SetActive(on); }

private:
    /// An entry that is locked until the player has reached its level.
    struct Gate {
        WeakRef<Object> open;
        WeakRef<Object> lock;
        int level;
    };
    void BindGate(Gate& gate, const std::string& entry);
    Routine UpdateGates();
    void ContensOpenCheck();
    void ShowExploreEnabled(bool isEnabled);

    void DungeonOpen(Object* go);
    void ArenaOpen(Object* go);
    void GuildOpen(Object* go);
    void ExpeditionOpen(Object* go);
    void ExploreOpen(Object* go);

    Gate guild{.level = OPEN_LEVEL_GUILD};
    Gate arena{.level = OPEN_LEVEL_ARENA};
    Gate expedition{.level = OPEN_LEVEL_EXPEDITION};
    Gate explore{.level = OPEN_LEVEL_EXPLORE};
    WeakRef<Sprite> goExplore;
    WeakRef<Label> labelExplore;
    WeakRef<Object> goExploreCompleteCheck;
    WeakRef<Object> goGuildRaidIcon;
    WeakRef<Sprite> guildRaidCheckIcon;
    WeakRef<Object> guildRedDotObj;
};

/// Shows the effect of this guild raid boss, and hides the others. `effects` has one child for each boss.
void ShowRaidBossEffect(const Object& effects, int boss);
