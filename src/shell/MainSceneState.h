#pragma once

#include "core/model/Model.h"
#include "engine/Call.h"
#include "shell/popups/Rewards.h"

/// What the shell has to know of screens and of the battle, which are built on top of it and set this.
struct MainSceneState {
    bool isSavingOn = false; // the power-saving screen covers everything
    Call<> openOfflinePopup; // the reward for the time away
    Call<Model::List<Model::reward_item>, RewardOptions> openItemGetPopup; // call it through ShowRewards

    // Of the battle. Its modes, one at a time, put the stages off.
    bool isArena = false;
    bool isDungeon = false;
    bool isExpedition = false;
    bool isGuildRaid = false;
    bool IsBattleMode() const { return isArena || isDungeon || isExpedition || isGuildRaid; }
    bool isSpeaking = false; // one of the partners, whose unit id is `speaker`
    int speaker = 0;
};

inline MainSceneState mainScene;
