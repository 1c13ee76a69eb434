#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/popups/PopupCtr.h"

/// A popup of the raid's lobby: the style <RaidPopup>.
class RaidPopup : public PopupCtr {
public:
    void OnCreate() override;
};

/// The rules of the raid.
class RaidHelpPopup : public RaidPopup {
protected:
    void OnOpened() override;
};

/// One skill of the boss.
class GuildRaidBossSkillInfoListCtr : public Component {
public:
    /// An id that names no skill hides the row.
    void SetGuildBossSkill(int skill_id);
};

/// What the guild's boss can do.
class RaidSkillPopup : public RaidPopup {
protected:
    void OnOpened() override;
};

/// Sells the day's ticket to a player who holds none.
class RaidTicketPopup : public RaidPopup {
public:
    void OnCreate() override;

    Callback<> onBought;

protected:
    void OnOpened() override { ShowPrice(); }

private:
    /// Shows the price, and whether the player can buy the ticket.
    void ShowPrice();
    void ClickTicketBuyBtn();
    void Buy();
    void OnAnswered(int result);

    WeakRef<Sprite> buyBtnSpr;
    WeakRef<Label> buyBtnTxt;
    WeakRef<Label> amountTxt;
};
