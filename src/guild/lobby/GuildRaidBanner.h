#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// Announces the raid in the lobby, and leads to it. It keeps itself up to date for as long as it shows.
class GuildRaidBanner : public Component {
public:
    void OnCreate() override;
    void OnShow() override { SetGuildSubjugationBtn(); }
    /// Shows the raid's state and keeps it up to date. Also called when the player's tickets have changed.
    void SetGuildSubjugationBtn();

private:
    Routine CoCheckGuildSubjugationTime();
    void SetLook(bool isRunning);
    void ClickGuildSubjugationBtn();

    WeakRef<Sprite> guildSubjugationBtnSpr;
    WeakRef<Label> guildSubjugationBtnSprText;
    WeakRef<Sprite> guildSubjugationBtnBossImg;
    WeakRef<Label> guildSubjugationBtnTxt;
    WeakRef<Object> guildSubjugationBtnRedDot;
    WeakRef<Object> goResting;
};
