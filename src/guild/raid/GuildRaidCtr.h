#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Label.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/Portrait.h"

/// The bars, the contents menu and the guild's screen, which make way for a raid battle.
void ShowMenusAroundRaid(bool isShown);

/// A panel at the end of a raid battle. A tap anywhere and the back key lead on.
class RaidResultPanel : public PopupCtr {
public:
    void OnCreate() override;
    void Show(Call<> next);
    void ClickClose(Object* button) override;

private:
    Call<> next;
};

/// Over a raid battle: the hero's hit points and the damage done. It reports the battle, shows what has come
/// of it, and leads back to the lobby.
class GuildRaidCtr : public ScreenCtr {
public:
    void Init() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void BattleStart();
    void SetDamage(const BigInteger& total);
    void GuildRaidOrvanHpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp);
    void BattleEnd();
    void Reported(int code, int rankBefore, int rankAfter);
    void RewardPopupOpen();
    void TellOfKill();
    void CloseKillMessage(Object* button);
    void GuildRaidEnd();
    void BackToLobby();

    BigInteger damage;
    BigInteger playerDamage; // without the finishing blow; 0 until that begins or the battle ends
    bool battleEnd = false;
    bool isKill = false;
    Ref<Object> killMessage;

    Ref<Portrait> profile;
    Ref<Label> labelHp;
    Ref<Sprite> spriteHp;
    Ref<Label> labelDamage;
    Ref<ScreenCtr> goLastAttack;
    Ref<RaidResultPanel> goResult;
    Ref<RaidResultPanel> goResult2; // another member has felled the boss meanwhile
};
