#pragma once

#include "battle/raid/GuildRaidBar.h"
#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "shell/ScreenCtr.h"

class UnitCtr;

/// The bar over the battle. It shows the stage, the opponent's hit points and the time left for a boss, and
/// sends the player back to ordinary monsters when that time is over. For battle modes it closes a curtain
/// over the battlefield, has the map changed behind it, and counts the mode's time.
class StageInfoCtr : public ScreenCtr {
public:
    void Init() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    // ---- StageInfoCtr.cpp: stages
    void ContinentInfoUpdate();
    void StageInfoUpdate(int curField, int maxField);
    void HpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp);
    void ShowOpponent(const UnitCtr& unit);
    Routine BossTimeUpdate(int bossTime);
    void StopBossTime();
    void FirstDefeat();
    Routine BossKillChange();
    void ChapterChange();
    void OpenMissedStories();
    void CheckStoryOpen(int chapter_id);

    // ---- StageModes.cpp: battle modes
    void InitModes();
    void OnModeEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void ShowStage(bool isShown);
    void PlayCurtain(Callback<> closed, Callback<> opened);
    void Join(EVENT_TYPE mapChange, const Parameters& map, WeakRef<Object> panel, Callback<> opened);
    void End(EVENT_TYPE mapChange, WeakRef<Object> panel);
    void SetCurtainEdge(float offset);
    Routine DungeonTimeUpdate(int seconds);
    Routine ExpeditionTimeUpdate(int seconds);
    void GuildRaidJoin(std::shared_ptr<Model::r_guild_raid_boss> boss);
    void GuildRaidEnd();

    WeakRef<Object> goContinent;
    WeakRef<Label> labelContinent;
    WeakRef<Label> labelStage;
    WeakRef<Table> titles; // holds the two labels above
    WeakRef<Object> goBossInfo;
    WeakRef<Sprite> spriteHp;
    WeakRef<Label> labelHp;
    WeakRef<Object> goBossTime;
    WeakRef<Sprite> spriteBossTime;
    WeakRef<Label> labelBossTime;
    int curFieldCount = 1;
    int maxFieldCount = 10;
    RoutineHandle cBossTime;

    WeakRef<Sprite> spriteCurtain;
    WeakRef<Anchor> curtainAnchor;
    Tween tweener;  // the curtain closes
    Tween tweener2; // the curtain opens
    Tween modeEnd;  // the curtain opens after a mode

    WeakRef<Object> goDungeon;
    WeakRef<Label> labelDungeon;
    WeakRef<Label> labelDungeonTime;
    WeakRef<Object> goExpedition;
    WeakRef<Label> labelExpedition;
    WeakRef<Label> labelExpeditionTime;
    WeakRef<Sprite> spriteExpeditionTime;
    RoutineHandle cModeTime; // there is one mode at a time
    WeakRef<GuildRaidBar> guildRaidBar;
};
