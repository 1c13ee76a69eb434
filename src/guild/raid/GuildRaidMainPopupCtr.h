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
    /// From the records as they are; also draws an open one anew. There is none without a boss.
    void Open() override;
    /// Gives the music back to the stage.
    void Close() override;
    /// The tickets and the start button.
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
