// The stage bar in battle modes: the curtain behind which the map changes, the mode's name and its time.

#include "battle/StageInfoCtr.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/Fades.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/Waiting.h"

// How far above the bottom of the screen the curtain ends.
static constexpr float stageEdge = 1030, modeEdge = 1000, raidEdge = -400;

// The curtain is bound twice from one path: as a sprite, whose alpha PlayCurtain fades, and as an
// anchor, whose lower edge SetCurtainEdge moves. The mode events that start or end each change of
// map come to OnModeEvent.
void StageInfoCtr::InitModes() {
    Bind(spriteCurtain, "CurtainSprite");
    Bind(curtainAnchor, "CurtainSprite");
    Bind(goDungeon, "Dungeon");
    Bind(labelDungeon, "Dungeon/Label");
    Bind(labelDungeonTime, "Dungeon/Time/Label");
    Bind(goExpedition, "Expedition");
    Bind(labelExpedition, "Expedition/Label");
    Bind(labelExpeditionTime, "Expedition/Time/Label");
    Bind(spriteExpeditionTime, "Expedition/Time/ForeSprite");
    Bind(guildRaidBar, "GuildRaid");
    EventManager::Ins().AddListener({GOLEMDUNGEON_JOIN, GOLEMDUNGEON_END, ARENA_BATTLE_JOIN, ARENA_BATTLE_END,
                                     EXPEDITION_JOIN, EXPEDITION_END, EXPEDITION_BATTLE_END, GUILDRAID_JOIN,
                                     GUILDRAID_END},
                                    {this, &StageInfoCtr::OnModeEvent});
}

// Parameters are read by position, so the sender's order matters: a golem dungeon brings its
// record and then its seconds, an expedition or a raid only its record. The ends need none.
void StageInfoCtr::OnModeEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    constexpr int arenaMap = 310103;
    switch (type) {
    case GOLEMDUNGEON_JOIN: {
        const auto dungeon = parameters[0].Record<Model::r_dungeon>();
        const int seconds = parameters[1].Int();
        labelDungeon->SetText(Message::GetMessage(dungeon->dungeon_name_tk));
        labelDungeonTime->SetText("");
        // The countdown starts in the `opened` callback, a second after the event, so no time runs
        // off while the curtain hides the dungeon.
        Join(GOLEMDUNGEON_MAP_CHANGE, {dungeon->continent_id}, goDungeon,
             {this, [this, seconds] { cModeTime = Start(DungeonTimeUpdate(seconds)); }});
        break;
    }
    case GOLEMDUNGEON_END:
        End(GOLEMDUNGEON_END_MAP_CHANGE, goDungeon);
        break;

    case ARENA_BATTLE_JOIN:
        // The arena has no panel and no countdown here, so both stay empty, and Join then only
        // hides the stage and changes the map.
        Join(ARENA_BATTLE_MAP_CHANGE, {arenaMap}, {}, {});
        break;
    case ARENA_BATTLE_END:
        End(ARENA_BATTLE_END_MAP_CHANGE, {});
        break;

    case EXPEDITION_JOIN: {
        const auto expedition = parameters[0].Record<Model::r_expedition>();
        labelExpedition->SetText(Message::GetMessage(expedition->expedition_name_tk));
        // The full time, the empty label and the full bar are set before the curtain moves, as the
        // countdown first writes its text only after the opening. The bar is the stage's own and
        // may still show its last fight.
        labelExpeditionTime->SetText(Spaced(ClockText(expedition->battle_time)));
        labelHp->SetText("");
        spriteHp->SetFill(1);
        Join(EXPEDITION_MAP_CHANGE, {expedition->continent_id}, goExpedition,
             {this, [this, seconds = expedition->battle_time] {
                  cModeTime = Start(ExpeditionTimeUpdate(seconds));
              }});
        break;
    }
    case EXPEDITION_BATTLE_END:
        // The fight is decided, but the panel stays until EXPEDITION_END. Stopping the countdown
        // now keeps it from posting EXPEDITION_TIMEOVER in between.
        cModeTime.Stop();
        break;
    case EXPEDITION_END:
        End(EXPEDITION_END_MAP_CHANGE, goExpedition);
        break;

    case GUILDRAID_JOIN:
        GuildRaidJoin(parameters[0].Record<Model::r_guild_raid_boss>());
        break;
    case GUILDRAID_END:
        GuildRaidEnd();
        break;
    default:
        break;
    }
}

// ---- the curtain

void StageInfoCtr::PlayCurtain(Callback<> closed, Callback<> opened) {
    // Both tweens fade the same sprite, so those of an earlier change must go first or they would
    // pull its alpha against the new ones. The second waits 0.5 seconds, just as long as the first
    // takes: `closed` comes at 0.5 seconds, `opened` at 1.
    tweener.Kill();
    tweener2.Kill();
    tweener = FadeTo(*spriteCurtain, 1, 0.5f).InRealTime().OnEnd(closed);
    tweener2 = FadeTo(*spriteCurtain, 0, 0.5f).Delay(0.5f).InRealTime().OnEnd(opened);
}

/// Sets how far down the curtain reaches: in a raid, over the whole screen.
void StageInfoCtr::SetCurtainEdge(float offset) {
    curtainAnchor->SetOffset(Anchor::Bottom, offset);
    curtainAnchor->Apply();
}

/// Shows or hides the stage's part of the bar, and the tutorial's guide. Modes show their own panels there.
void StageInfoCtr::ShowStage(bool isShown) {
    // Hiding the stage also stops the boss's time. Showing it again doesn't restart that time.
    for (Object* each :
         {goContinent.Get(), &labelStage->object(), goBossInfo.Get(), &Ui().tutorialInfoCtr->object()})
        each->SetActive(isShown);
    if (!isShown) StopBossTime();
}

/// Closes the curtain for a mode. Behind it the map changes and the mode's panel appears; `opened` is called
/// at the end.
void StageInfoCtr::Join(EVENT_TYPE mapChange, const Parameters& map, WeakRef<Object> panel,
                        Callback<> opened) {
    // The stage's panels go at once, before the fade, while the mode's panel waits for the closed
    // curtain. The alpha is set to 0 because an earlier fade may have been cut off halfway.
    ShowStage(false);
    spriteCurtain->SetAlpha(0);
    SetCurtainEdge(modeEdge);
    // Captured by copy, since `map` is a reference to the caller's temporary list, which is gone
    // when the curtain closes half a second later.
    const auto closed = [=, this] {
        Post(mapChange, this, map);
        if (panel) panel->SetActive(true);
        goBossInfo->SetActive(panel == goExpedition); // expeditions use the stage's bar of hit points
    };
    PlayCurtain({this, closed}, opened);
}

// The reverse of Join: the mode's panel vanishes at once, and the map and the stage return behind
// the closed curtain. The countdown stops here too, so it can't report a timeout for a mode that
// has ended. An empty panel, as for the arena, is skipped.
void StageInfoCtr::End(EVENT_TYPE mapChange, WeakRef<Object> panel) {
    if (panel) panel->SetActive(false);
    goBossInfo->SetActive(false);
    cModeTime.Stop();
    spriteCurtain->SetAlpha(0);
    const auto closed = [=, this] {
        // The continent is read only when the curtain has closed, so the map follows the player's
        // position at that moment.
        Post(mapChange, this, {Data().p_stage->continent_id});
        labelHp->SetText("");
        ShowStage(true);
    };
    // Clicks are blocked until the mode has given the battle back, so that no other mode begins before.
    PlayCurtain(BlockClicksUntil(this, closed, ClickBlock::Playing),
                {this, [this] { SetCurtainEdge(stageEdge); }});
    // Must come after PlayCurtain, which replaces tweener2: only then is it the opening of this
    // curtain.
    modeEnd = tweener2;
}

// A raid goes its own way instead of through Join: its bar gets the boss while the curtain closes,
// the map event carries the whole boss record, and a second event tells when the curtain is open
// again.
void StageInfoCtr::GuildRaidJoin(std::shared_ptr<Model::r_guild_raid_boss> boss) {
    ShowStage(false);
    SetCurtainEdge(raidEdge);
    guildRaidBar->SetBoss(boss);
    const auto closed = [=, this] {
        guildRaidBar->object().SetActive(true);
        Post(GUILDRAID_BATTLE_MAP_CHANGE, this, {boss});
    };
    PlayCurtain({this, closed}, {this, [this] { Post(GUILDRAID_BATTLE_MAP_CHANGE_COMPLETE, this); }});
}

void StageInfoCtr::GuildRaidEnd() {
    guildRaidBar->object().SetActive(false);
    const auto closed = [this] {
        ShowStage(true);
        Post(GUILDRAID_BATTLE_END_MAP_CHANGE, this, {Data().p_stage->continent_id});
    };
    // The edge shrinks only after the opening. Until then the curtain is still fading over the
    // whole screen, and a shorter one would uncover part of it with a jerk.
    const auto opened = [this] {
        SetCurtainEdge(stageEdge);
        Post(GUILDRAID_BATTLE_END_MAP_CHANGE_COMPLETE, this);
    };
    PlayCurtain(BlockClicksUntil(this, closed, ClickBlock::Playing), {this, opened});
    modeEnd = tweener2;
}

// ---- the time of a mode

Routine StageInfoCtr::DungeonTimeUpdate(int seconds) {
    // Zero is shown for a full second as well: with 60 seconds the label runs from 60 down to 0,
    // and the end is posted after 61. Stopping cModeTime earlier means that nothing is posted.
    for (; seconds >= 0; --seconds) {
        labelDungeonTime->SetText(Spaced(ClockText(seconds)));
        co_await Seconds(1);
    }
    Post(GOLEMDUNGEON_BATTLE_END, this);
}

Routine StageInfoCtr::ExpeditionTimeUpdate(int seconds) {
    // `seconds` keeps the whole time as the divisor of the bar: 30 left of 120 fill it to 0.25.
    // Without the casts, whole-number division would empty the bar after the first second.
    for (int left = seconds; left >= 0; --left) {
        labelExpeditionTime->SetText(Spaced(ClockText(left)));
        spriteExpeditionTime->SetFill(float(left) / float(seconds));
        co_await Seconds(1);
    }
    Post(EXPEDITION_TIMEOVER, this);
}
