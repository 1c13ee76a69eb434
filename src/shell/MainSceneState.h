#pragma once

/// What is being fought: the stages, or one of the battle modes, which interrupt them.
enum class Mode { Stage, Arena, Dungeon, Expedition, GuildRaid };

/// The state of the main scene that the shell and the battle share.
struct MainSceneState {
    bool isSavingOn = false; // the power-saving screen covers everything

    // The state of the battle.
    Mode mode = Mode::Stage;
    bool isModeOver = false; // the mode's result shows
    void SetMode(Mode next) {
        mode = next;
        isModeOver = false;
    }
    bool IsFighting(Mode which) const { return mode == which && !isModeOver; }
    /// Whether a mode is being fought. False while its result shows, though the stage isn't back by then: to
    /// know that, compare `mode`.
    bool IsBattleMode() const { return mode != Mode::Stage && !isModeOver; }
    bool isSpeaking = false; // whether a partner is speaking, whose unit id is `speaker`
    int speaker = 0;
};

inline MainSceneState mainScene;
