/*
 * Keeps the raid banner in step with the time. SetGuildSubjugationBtn shows or hides it and starts
 * a routine that redraws the state and the time left, waits, and begins again. SetLook switches
 * between the running and the resting appearance. A click first loads the boss data, and the reply
 * opens the raid popup.
 */
#include "guild/lobby/GuildRaidBanner.h"

#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "guild/GuildCtr.h"
#include "guild/raid/RaidRules.h"
#include "net/DataUpdateManager.h"
#include "shell/bars/RedDots.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildRaidBanner);

void GuildRaidBanner::OnCreate() {
    Bind(guildSubjugationBtnSpr, "Banner");
    Bind(guildSubjugationBtnSprText, "Banner/Caption");
    Bind(guildSubjugationBtnBossImg, "Banner/Boss");
    Bind(guildSubjugationBtnTxt, "Banner/Status");
    Bind(guildSubjugationBtnRedDot, "Banner/RedDot");
    Bind(goResting, "Banner/Resting");
    BindClickWithSound(this, "Banner", &GuildRaidBanner::ClickGuildSubjugationBtn);
}

void GuildRaidBanner::SetGuildSubjugationBtn() {
    const bool isOpen = Data().contents_open_check->guild_raid_open > 0;
    guildSubjugationBtnSpr->object().SetActive(isOpen);
    // Stops the earlier loop before another starts; otherwise each call, on showing or after a
    // change of tickets, would add one more. It also ends the loop when the raid is not open.
    StopRoutines();
    if (isOpen) Start(CoCheckGuildSubjugationTime());
}

Routine GuildRaidBanner::CoCheckGuildSubjugationTime() {
    for (;;) {
        const bool isRunning = Model::b_guild_raid::CheckGuildRaidTime();
        // Needs loaded raid data. The server's clock is used, so a wrong clock on the device does
        // not change the time shown.
        const TimeSpan left = Data().b_guild_raid_data->close_time - ServerNow();
        SetLook(isRunning);
        guildSubjugationBtnTxt->SetText(isRunning ? Raid::TimeLeftText(left)
                                                  : Message::GetMessage("GUILD_RAID_RESTING"));
        // In the last hour the text is renewed every 30 seconds, otherwise every 60: with 45
        // minutes left it waits 30, with 90 minutes 60. A raid at rest takes the slow pace even if
        // its closing time has passed. The start or end of a raid can therefore show up to one
        // wait late.
        co_await RealSeconds(isRunning && left.TotalHours() <= 1 ? 30 : 60);
    }
}

void GuildRaidBanner::SetLook(bool isRunning) {
    // Both looks give a value for every property, so nothing of one is left over after a change to
    // the other.
    static constexpr struct {
        const char* sprite;
        Color top, bottom;
        float x, width, font;
    } running{"guild_laid_banner", Color::Hex(0xfeefa8), Color::Hex(0xe4a681), 178, 230, 30},
        resting{"guild_laid_banner_b", Color::Hex(0xffffff), Color::Hex(0xb6b6b6), 135, 320, 41};
    const auto& look = isRunning ? running : resting;
    guildSubjugationBtnSpr->SetSprite(look.sprite);
    Label& caption = *guildSubjugationBtnSprText;
    caption.SetColor(look.top);
    caption.SetGradient(look.bottom);
    caption.SetFontSize(look.font);
    caption.SetWidth(look.width);
    caption.object().SetPosition({look.x, 6});

    goResting->SetActive(!isRunning);
    // A ticket alone does not light the dot; the raid must be running too.
    guildSubjugationBtnRedDot->SetActive(isRunning && HasRaidTicket());
    guildSubjugationBtnBossImg->object().SetActive(isRunning);
    // The boss's id is part of the sprite's name: 3 gives "3_guild_laid".
    guildSubjugationBtnBossImg->SetSprite(std::to_string(Data().b_guild_raid_data->raid_boss_id) +
                                          "_guild_laid");
}

void GuildRaidBanner::ClickGuildSubjugationBtn() {
    // The popup's Open is the callback, so it opens on the reply and not on the click.
    DataUpdateManager::Ins().GetGuildRaidBossData(
        {GuildScreen().guildRaidMainPopupCtr.Get(), &ScreenCtr::Open});
}
