#pragma once

#include "engine/Tween.h"
#include "modes/shared/FightOverlay.h"
#include "shell/services/SoundManager.h"

/// Shows what a duel has paid. It opens upon its event, which carries the three amounts and the new rank.
class DuelResult : public ResultPopup {
public:
    void OnCreate() override;
    void ClickClose(Object* button) override;

protected:
    DuelResult(EVENT_TYPE event, SoundManager::SFX_STATE fanfare)
        : ResultPopup(ARENA_BATTLE_END)
        , event(event)
        , fanfare(fanfare) {}
    /// Called right after the popup has opened.
    virtual void Present(int ranking) = 0;

    WeakRef<Object> title;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    EVENT_TYPE event;
    SoundManager::SFX_STATE fanfare;
};

class ArenaWinResultCtr : public DuelResult {
public:
    ArenaWinResultCtr()
        : DuelResult(ARENA_BATTLE_WIN, SoundManager::SFX_ARENA_WIN) {}

private:
    void Present(int ranking) override;
    Routine Sparkle();
};

class ArenaLoseResultCtr : public DuelResult {
public:
    ArenaLoseResultCtr()
        : DuelResult(ARENA_BATTLE_LOSE, SoundManager::SFX_ARENA_LOSE) {}

private:
    void Present(int ranking) override;
    void OnClosed() override;

    std::vector<Tween> motions;
};
