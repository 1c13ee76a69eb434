#pragma once

/// What is fought. Battle modes put the stages off, one at a time.
enum class Mode { Stage, Arena, Dungeon, Expedition, GuildRaid };

/// What the shell and the battle, which is built on top of it, have to know of each other.
struct MainSceneState {
    bool isSavingOn = false; // the power-saving screen covers everything

    // Of the battle.
    Mode mode = Mode::Stage;
    bool isModeOver = false; // its result shows
    void SetMode(Mode next) {
        mode = next;
        isModeOver = false;
    }
    bool IsFighting(Mode which) const { return mode == which && !isModeOver; }
    bool IsBattleMode() const { return mode != Mode::Stage && !isModeOver; }
    bool isSpeaking = false; // one of the partners, whose unit id is `speaker`
    int speaker = 0;
};

inline MainSceneState mainScene;
