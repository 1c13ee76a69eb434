#include "guild/raid/GuildRaidMainPopupCtr.h"

#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "engine/ui/TouchArea.h"
#include "guild/GuildCtr.h"
#include "guild/lobby/GuildRaidBanner.h"
#include "guild/raid/RaidRules.h"
#include "modes/UnitFigure.h"
#include "net/DataUpdateManager.h"
#include "shell/bars/ContentsCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildRaidMainPopupCtr);

static const char* PreseasonBadge() {
    constexpr std::pair<const char*, const char*> badges[] = {
        {"ko", "preseason"}, {"ja", "preseason_jp"}, {"zh-CN", "preseason_cn"}, {"zh-TW", "preseason_tw"}};
    for (const auto& [language, badge] : badges)
        if (Preferences::GetText("GameLang", "ko") == language) return badge;
    return "preseason_en";
}

void GuildRaidMainPopupCtr::OnCreate() {
    Bind(bossSpr, "BgPanel/Boss");
    Bind(bossFigure, "BgPanel/Figure");
    Bind(bossBG, "BgPanel/Background");
    Bind(goRaidEffectList, "BgPanel/Raid");
    Bind(bossBox, "BossInfo/Box");
    Bind(roundTxt, "BossInfo/Round");
    Bind(guildRankTxt, "GuildRank/Label");
    Bind(insideRankTxt, "OwnRank/Label");
    Bind(remainTimeTxt, "Time/Label");
    Bind(ticketTxt, "Ticket/Label");
    Bind(joinBtn, "StartBtn");
    Bind(joinBtnObj, "StartBtn/Join");
    Bind(notJoinBtnObj, "StartBtn/NotJoin");
    Bind(buyPopup, "BuyPopup");
    buyPopup->onBought = {this, &GuildRaidMainPopupCtr::OnTicketBought};
    EventManager::Ins().AddListener(GET_ITEM, {this, &GuildRaidMainPopupCtr::Refresh});

    BindClick(this, "Title/CloseButton", &GuildRaidMainPopupCtr::ClickClose);
    BindClickWithSound(this, "StartBtn", &GuildRaidMainPopupCtr::ClickStartBtn);
    BindPopup("RankBtn", "RankPopup");
    BindPopup("RewardBtn", "RewardPopup");
    BindPopup("HelpBtn", "HelpPopup");
    BindPopup("BossInfo/InfoBtn", "SkillPopup");
    BindPopup("Ticket/BuyBtn", "BuyPopup");
}

void GuildRaidMainPopupCtr::BindPopup(std::string_view button, std::string_view popup) {
    BindClickWithSound(this, button, [screen = Find<ScreenCtr>(popup)](Object*) { screen->Open(); });
}

// ---- opening and closing

void GuildRaidMainPopupCtr::Open() {
    constexpr int lobbyMusic = 921005;
    if (GuildScreen().CloseIfExpelled() || !Data().p_guild_raid_boss) return;
    SetInfo();
    PopupCtr::Open();
    SoundManager::Instance().PlayBGM(lobbyMusic);
    StopRoutines();
    Start(CoCheckGuildSubjugationTime());
}

void GuildRaidMainPopupCtr::Close() {
    if (!object().Active()) return;
    SoundManager::Instance().PlayMapBGM(Data().p_stage->continent_id);
    PopupCtr::Close();
}

void GuildRaidMainPopupCtr::OnClosed() {
    if (seasonOver) PopupManager::Ins().Close(seasonOver);
}

// ---- what it shows

template <class Ranking> static std::string RankText(const std::shared_ptr<Ranking>& own) {
    return (own ? std::to_string(own->rank) : "-") + " " + Message::GetMessage("COMMON_RANKING_TEXT");
}

void GuildRaidMainPopupCtr::SetInfo() {
    const Model::p_guild_raid_boss& boss = *Data().p_guild_raid_boss;
    Find<Sprite>("Preseason")->SetSprite(PreseasonBadge());
    ShowRaidBoss(*bossSpr);
    ShowRaidBackground(*bossBG);
    SetUnitFigure(*bossFigure, boss.raid_boss_id, 0.34f);
    bossFigure->Play("Idle", true);
    ShowRaidBossEffect(*goRaidEffectList, boss.raid_boss_id);
    roundTxt->SetText(Raid::RoundText(boss.number));
    bossBox->SetBossInfo();
    guildRankTxt->SetText(RankText(Data().user_guild_ranking_info));
    insideRankTxt->SetText(RankText(Data().guild_raid_ranking_user));
}

void GuildRaidMainPopupCtr::ShowSeason() {
    isResting = !Model::b_guild_raid::CheckGuildRaidTime();
    remainTimeTxt->SetText(isResting
                               ? Message::GetMessage("GUILD_RAID_RESTING")
                               : "[FB4A4A][" + Message::GetMessage("IN_BATTLE") + "][-] " +
                                     Raid::SpanText(Data().b_guild_raid_data->close_time - ServerNow()));
    Refresh();
}

void GuildRaidMainPopupCtr::Refresh() {
    ticketTxt->SetText(Raid::TicketCount().Text());
    joinBtn->ShowEnabled(Raid::TicketCount() >= 1 && !Raid::IsOutOfBattles() && !isResting);
    joinBtnObj->SetActive(!isResting);
    notJoinBtnObj->SetActive(isResting);
}

void GuildRaidMainPopupCtr::OnTicketBought() {
    Refresh();
    GuildUi().Find<GuildRaidBanner>("MainPanel/Lobby/Raid")->SetGuildSubjugationBtn();
}

/// Keeps the time left up to date. Asks the server for everything again when the season ends or begins, or
/// when a new day brings new battles.
Routine GuildRaidMainPopupCtr::CoCheckGuildSubjugationTime() {
    const DateTime begin = ServerNow();
    ShowSeason();
    const bool wasResting = isResting;
    while (isResting == wasResting && Raid::IsSameGameDay(begin, ServerNow())) {
        co_await RealSeconds(1);
        ShowSeason();
    }
    if (isResting && !wasResting) seasonOver = ShowMessage("GUILD_RAID_END_TXT");
    const auto answered = [this] {
        if (Showing()) Open(); // starts this routine anew
    };
    for (;;) {
        DataUpdateManager::Ins().GetGuildRaidBossData({this, answered});
        co_await RealSeconds(60);
    }
}

void GuildRaidMainPopupCtr::ClickStartBtn() {
    if (const char* reason = Raid::WhyNoBattle())
        ShowMessage(reason);
    else if (Raid::TicketCount() < 1)
        buyPopup->Open();
    else
        GuildScreen().ClickTest2();
}
