#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Label.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/Portrait.h"

/// Shows or hides what makes way for a raid battle: the bars, the contents menu and the guild's screen.
void ShowMenusAroundRaid(bool isShown);

/// A panel at the end of a raid battle. A tap anywhere or the back key closes it, then runs `next`.
class RaidResultPanel : public PopupCtr {
public:
    void OnCreate() override;
    void Show(Callback<> next);
    void ClickClose(Object* button) override;

private:
    Callback<> next;
};

/// Shows the hero's hit points and the damage done during a raid battle. Then it reports the battle to the
/// server, shows the result and returns to the lobby.
class GuildRaidCtr : public ScreenCtr {
public:
    void Init() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void BattleStart();
    void SetDamage(const BigInteger& total);
    void GuildRaidOrvanHpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp);
    void BattleEnd();
    void OnReported(int code, int rankBefore, int rankAfter);
    void RewardPopupOpen();
    void ShowKillMessage();
    void CloseKillMessage(Object* button);
    void GuildRaidEnd();
    void BackToLobby();

    BigInteger damage;
    BigInteger playerDamage; // without the finishing blow; 0 until that begins or the battle ends
    bool battleEnd = false;
    bool isKill = false;
    int reportedBoss = 0;
    WeakRef<Object> killMessage;

    WeakRef<Portrait> profile;
    WeakRef<Label> labelHp;
    WeakRef<Sprite> spriteHp;
    WeakRef<Label> labelDamage;
    WeakRef<ScreenCtr> goLastAttack;
    WeakRef<RaidResultPanel> goResult;
    WeakRef<RaidResultPanel> goResult2; // says that another member has killed the boss meanwhile
};
