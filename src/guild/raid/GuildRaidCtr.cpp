#include "guild/raid/GuildRaidCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "guild/GuildCtr.h"
#include "guild/raid/RaidBossBox.h"
#include "guild/raid/RaidRules.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/bars/ContentsCtr.h"
#include "shell/bars/ResourceInfoCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/Rewards.h"
#include "shell/services/SoundManager.h"

COMPONENT(RaidResultPanel);
COMPONENT(GuildRaidCtr);

void ShowMenusAroundRaid(bool isShown) {
    UIManager& ui = Ui();
    for (Object* menu : {&ui.contentsCtr->object(), ui.bottomUI.Get(), ui.chatBtn.Get(),
                         &ui.resInfo->object(), &ui.guildCtr->object()})
        menu->SetActive(isShown);
}

void RaidResultPanel::OnCreate() {
    BindClick(this, "LockSprite", &RaidResultPanel::ClickClose);
    if (Find("ButtonConfirm")) BindClick(this, "ButtonConfirm", &RaidResultPanel::ClickClose);
}

void RaidResultPanel::Show(Callback<> then) {
    next = std::move(then);
    SceneManager::Ins().BackKeyStateChange(true); // off since the player joined the battle
    Open();
}

void RaidResultPanel::ClickClose(Object* button) {
    PopupCtr::ClickClose(button);
    next();
}

void GuildRaidCtr::Init() {
    Bind(profile, "Profile");
    Bind(labelHp, "LabelHp");
    Bind(spriteHp, "ProgressBar/ForeSprite");
    Bind(labelDamage, "Damage/Label");
    Bind(goLastAttack, "LastCutIn");
    Bind(goResult, "Result");
    Bind(goResult2, "Result2");
    EventManager::Ins().AddListener({GUILDRAID_BATTLE_MAP_CHANGE, GUILDRAIDBOSS_HP_UPDATE,
                                     GUILDRAID_ORVAN_HP_UPDATE, GUILDRAID_BATTLE_END,
                                     GUILDRAID_BATTLE_END_MAP_CHANGE, GUILDRAID_BOSS_LASTATTACK_CUTIN},
                                    {this, &GuildRaidCtr::OnEvent});
}

void GuildRaidCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case GUILDRAID_BATTLE_MAP_CHANGE:
        return BattleStart();
    case GUILDRAIDBOSS_HP_UPDATE:
        if (!battleEnd) SetDamage(damage + parameters[2].Big());
        return;
    case GUILDRAID_ORVAN_HP_UPDATE:
        return GuildRaidOrvanHpInfoUpdate(parameters[0].Big(), parameters[1].Big());
    case GUILDRAID_BOSS_LASTATTACK_CUTIN:
        playerDamage = damage;
        return goLastAttack->Open();
    case GUILDRAID_BATTLE_END:
        return BattleEnd();
    case GUILDRAID_BATTLE_END_MAP_CHANGE:
        return BackToLobby();
    default:
        return;
    }
}

// ---- the battle

void GuildRaidCtr::BattleStart() {
    battleEnd = isKill = false;
    playerDamage = 0;
    SetDamage(0);
    profile->Show(*Data().p_account);
    spriteHp->SetFill(1);
    ShowRaidBoss(*Find<Sprite>("Result/Boss"));
    SoundManager::Instance().StopVoice();
    Open();
}

void GuildRaidCtr::SetDamage(const BigInteger& total) {
    damage = total;
    labelDamage->SetText(Message::GetMessage("GUILDRAIDBOSS_DAMAGE", {Num::MarkNum(damage)}));
}

void GuildRaidCtr::GuildRaidOrvanHpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp) {
    labelHp->SetText(Num::MarkNum(hp));
    spriteHp->SetFill(Num::FillOf(hp, maxHp, 10'000));
}

void GuildRaidCtr::BattleEnd() {
    if (!Showing() || std::exchange(battleEnd, true)) return;
    reportedBoss = Data().p_guild_raid_boss->raid_boss_uid;
    const BigInteger bossHp = Data().p_guild_raid_boss->hp;
    isKill = damage >= bossHp;
    if (isKill) damage = bossHp;
    if (playerDamage <= 0) playerDamage = damage;
    DataUpdateManager::Ins().GuildRaidBossResult(damage, playerDamage, {this, &GuildRaidCtr::OnReported});
}

// ---- the result

void GuildRaidCtr::OnReported(int code, int rankBefore, int rankAfter) {
    constexpr int booked = 1, tooLate = -3;
    if (code == tooLate) return goResult2->Show({this, &GuildRaidCtr::GuildRaidEnd});
    if (code != booked) {
        GuildRaidEnd();
        GuildScreen().raidErrorMessage = ShowMessage("COMMON_REQUEST_FAILED");
        return;
    }
    // Others may have weakened the boss meanwhile. If it has fallen, the reply brings the next one.
    if (Data().p_guild_raid_boss->raid_boss_uid != reportedBoss) isKill = true;
    Find<Label>("Result/LabelDamage")->SetText(Num::MarkNum(playerDamage));
    Find<Label>("Result/LabelRank")->SetText(Raid::RankChangeText(rankBefore, rankAfter));
    goResult->Show({this, &GuildRaidCtr::RewardPopupOpen});
}

/// Shows the rewards, which the player already got with the reply to the battle's result.
void GuildRaidCtr::RewardPopupOpen() {
    ShowRewards({Reward(Item::MemoryStone, raidRewardStones), Reward(Item::RaidCoin, raidRewardCoins)},
                {.closed = {this, isKill ? &GuildRaidCtr::ShowKillMessage : &GuildRaidCtr::GuildRaidEnd}});
}

/// The message has no button, so the back key is handled here.
void GuildRaidCtr::ShowKillMessage() {
    killMessage = PopupManager::Ins().PopupCommonMsg(Message::GetMessage("BOSSKILL_MESSAGE"),
                                                     {this, &GuildRaidCtr::CloseKillMessage}, {}, true, true);
    if (!killMessage) return GuildRaidEnd(); // another message is open
    Find("Laurels")->CopyTo(*killMessage->Find("Panel"))->SetActive(true);
    SceneManager::Ins().BackButtonList.Add({this, &GuildRaidCtr::CloseKillMessage}, BackStack::OverAll);
}

void GuildRaidCtr::CloseKillMessage(Object* button) {
    if (!button) SoundManager::Click(); // a tap on the message has played the click already
    SceneManager::Ins().BackButtonList.Remove({this, &GuildRaidCtr::CloseKillMessage});
    PopupManager::Ins().Close(killMessage);
    GuildRaidEnd();
}

// ---- the way back

void GuildRaidCtr::GuildRaidEnd() {
    Post(GUILDRAID_END, this);
    Close();
}

/// Loads the lobby's data again, since the reply to a battle's result lacks the ranks among all
/// guilds and all players.
static void ReloadLobby(ScreenCtr& lobby) {
    const auto loaded = [&lobby] {
        if (lobby.Showing()) lobby.Open();
    };
    DataUpdateManager::Ins().GetGuildRaidBossData({&lobby, loaded});
}

void GuildRaidCtr::BackToLobby() {
    GuildCtr& guild = GuildScreen();
    guild.guildRaidUnitSelectPopupCtr->Close();
    ShowMenusAroundRaid(true);
    guild.OnNewDay(); // a new day may have begun during the battle
    guild.guildRaidMainPopupCtr->Open();
    if (battleEnd) ReloadLobby(*guild.guildRaidMainPopupCtr);
}
