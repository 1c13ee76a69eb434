#pragma once

#include "engine/motion/Skeleton.h"
#include "guild/raid/RaidBossBox.h"
#include "guild/raid/RaidPopups.h"
#include "shell/widgets/PayButton.h"

/// The raid's lobby, over the guild's screen: the boss, where guild and player stand, and the way to a
/// battle.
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
    void BindPopup(std::string_view button, std::string_view popup);
    void SetInfo();
    void ShowSeason();
    void TicketBought();
    Routine CoCheckGuildSubjugationTime();
    void ClickStartBtn();

    bool isResting = false;

    Ref<Sprite> bossSpr;
    Ref<Skeleton> bossFigure;
    Ref<Sprite> bossBG;
    Ref<Object> goRaidEffectList;
    Ref<RaidBossBox> bossBox;
    Ref<Label> roundTxt;
    Ref<Label> guildRankTxt;
    Ref<Label> insideRankTxt;
    Ref<Label> remainTimeTxt;
    Ref<Label> ticketTxt;
    Ref<PayButton> joinBtn;
    Ref<Object> joinBtnObj;
    Ref<Object> notJoinBtnObj;
    Ref<RaidTicketPopup> buyPopup;
};
