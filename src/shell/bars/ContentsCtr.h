#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/ScreenCtr.h"

#include <array>

/// The tab of the side modes. Most open with the player's level, exploration also by the server's leave.
class ContentsCtr : public ScreenCtr {
public:
    static constexpr int OPEN_LEVEL_GUILD = 80;
    static constexpr int OPEN_LEVEL_ARENA = 120;
    static constexpr int OPEN_LEVEL_EXPEDITION = 160;
    static constexpr int OPEN_LEVEL_EXPLORE = 200;

    void OnCreate() override;
    void OnShow() override { Start(FollowGates()); }
    /// Shows which boss the player's guild can fight now. Called again when the guild's screen closes.
    void CheckGuildRaid();
    /// Marks exploration while a place for an explorer waits.
    void OnExploreCompleteShow(bool on) { goExploreCompleteCheck->SetActive(on); }

private:
    /// What covers an entry until the player has reached its level.
    struct Gate {
        Ref<Object> open;
        Ref<Object> lock;
        int level;
    };
    void BindGate(Gate& gate, const std::string& entry);
    Routine FollowGates();
    void ContensOpenCheck();
    void ShowExploreOffered(bool isOffered);

    void DungeonOpen(Object* go);
    void ArenaOpen(Object* go);
    void GuildOpen(Object* go);
    void ExpeditionOpen(Object* go);
    void ExploreOpen(Object* go);

    Gate guild{.level = OPEN_LEVEL_GUILD};
    Gate arena{.level = OPEN_LEVEL_ARENA};
    Gate expedition{.level = OPEN_LEVEL_EXPEDITION};
    Gate explore{.level = OPEN_LEVEL_EXPLORE};
    Ref<Sprite> goExplore;
    Ref<Label> labelExplore;
    Ref<Object> goExploreCompleteCheck;
    Ref<Object> goGuildRaidIcon;
    Ref<Sprite> guildRaidCheckIcon;
    Ref<Object> guildRedDotObj;
};

/// The object has one child for each boss of the guild raid. Shows the one that plays around this boss.
void ShowRaidBossEffect(const Object& effects, int boss);
