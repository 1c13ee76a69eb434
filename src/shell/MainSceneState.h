#pragma once

#include "core/model/Model.h"
#include "engine/Call.h"
#include "shell/popups/Rewards.h"

/// What is fought. Battle modes put the stages off, one at a time.
enum class Mode { Stage, Arena, Dungeon, Expedition, GuildRaid };

/// What the shell has to know of screens and of the battle, which are built on top of it and set this.
struct MainSceneState {
    bool isSavingOn = false; // the power-saving screen covers everything
    Call<> openOfflinePopup; // the reward for the time away
    Call<Model::List<Model::reward_item>, RewardOptions> openItemGetPopup; // call it through ShowRewards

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
