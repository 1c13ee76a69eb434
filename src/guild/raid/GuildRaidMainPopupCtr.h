#pragma once

#include "engine/motion/Skeleton.h"
#include "guild/raid/RaidBossBox.h"
#include "guild/raid/RaidPopups.h"
#include "shell/widgets/PayButton.h"

/// The raid's lobby, over the guild's screen: the boss, where guild and player stand, and the
/// way to a battle.
class GuildRaidMainPopupCtr : public PopupCtr {
public:
    void OnCreate() override;
    /// Shows the lobby from the present records, or redraws it if it is open. Does nothing without a boss.
    void Open() override;
    /// Also plays the stage's music again.
    void Close() override;
    /// Redraws only the tickets and the start button.
    void Refresh() override;

private:
    /// Takes back the news that the season is over, if the player has joined a battle in its last second.
    void OnClosed() override;
    void BindPopup(std::string_view button, std::string_view popup);
    void SetInfo();
    void ShowSeason();
    void OnTicketBought();
    Routine CoCheckGuildSubjugationTime();
    void ClickStartBtn();

    bool isResting = false;
    WeakRef<Object> seasonOver; // the message

    WeakRef<Sprite> bossSpr;
    WeakRef<Skeleton> bossFigure;
    WeakRef<Sprite> bossBG;
    WeakRef<Object> goRaidEffectList;
    WeakRef<RaidBossBox> bossBox;
    WeakRef<Label> roundTxt;
    WeakRef<Label> guildRankTxt;
    WeakRef<Label> insideRankTxt;
    WeakRef<Label> remainTimeTxt;
    WeakRef<Label> ticketTxt;
    WeakRef<PayButton> joinBtn;
    WeakRef<Object> joinBtnObj;
    WeakRef<Object> notJoinBtnObj;
    WeakRef<RaidTicketPopup> buyPopup;
};
