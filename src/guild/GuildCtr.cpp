#include "guild/GuildCtr.h"

#include "core/state/EventManager.h"
#include "engine/Preferences.h"
#include "engine/ui/SceneFile.h"
#include "guild/attendance/AttendanceCheckPopupCtr.h"
#include "guild/food/FoodGatheringPanelCtr.h"
#include "guild/join/GuildJoinSelectCtr.h"
#include "guild/lobby/GuildMainLobbyCtr.h"
#include "guild/lobby/GuildMainPanelCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/bars/ContentsCtr.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/ChatManager.h"

COMPONENT(GuildCtr);

/// The name of the preference that remembers the player's guild until the player leaves it or is told of an
/// expulsion. So the next visit can tell of one that happened while the game was closed.
static std::string OwnGuildKey() { return "GuildName" + std::to_string(Data().p_account->player_uid); }

static void SaveOwnGuild() {
    if (Guilds::OwnMember()) Preferences::SetText(OwnGuildKey(), Data().Guild->guild_name);
}

GuildCtr& GuildScreen() { return *Ui().guildCtr->object().Get<GuildCtr>(); }

void GuildCtr::Init() {
    bonuses = Guilds::TreasureBonuses();
    SaveOwnGuild();
    EventManager::Ins().AddListener(NEW_DAY, {this, &GuildCtr::OnNewDay});
}

/// Loads the panels at the first visit: they are many, and the game's start needn't wait for them.
void GuildCtr::InitUI() {
    if (panels) return;
    for (const char* file : {"BasePanel", "raid/RaidMainPopup", "raid/RaidUnitSelectPopup"})
        object().AddChild(SceneFile::Read(std::string("main/guild/") + file));
    Bind(panels, "BasePanel");
    Bind(guildRaidMainPopupCtr, "RaidMainPopup");
    Bind(guildRaidUnitSelectPopupCtr, "RaidUnitSelectPopup");
    BindClick(this, "BasePanel/Title/CloseButton", &GuildCtr::ClickCloseButton);
}

// ---- opening and closing

void GuildCtr::Open() {
    InitUI();
    panels->AllPanelClose();
    PopupCtr::Open();
    DataUpdateManager::Ins().GuildDataGet({this, &GuildCtr::OnReloaded});
}

void GuildCtr::OnReloaded() {
    if (!Guilds::OwnMember()) FireFromGuild();
    OpenState();
    ChatManager::Ins().FollowGuild();
}

void GuildCtr::OpenIfJoined() {
    if (Guilds::OwnMember()) OnReloaded();
}

void GuildCtr::OpenState() {
    PostChangedBonuses();
    SaveOwnGuild();
    if (!Showing()) return; // the player has moved on, and the next visit comes here again
    panels->AllPanelClose();
    if (!Guilds::OwnMember()) return panels->guildJoinSelectCtr->Open();
    panels->guildMainPanelCtr->Open();
}

void GuildCtr::ClickCloseButton(Object* button) {
    if (panels->foodGatheringPanelCtr->Showing()) return panels->foodGatheringPanelCtr->ClickClose(button);
    ClickClose(button);
}

void GuildCtr::CloseGuildPanel() {
    if (!Showing()) return;
    panels->AllPanelClose();
    guildRaidUnitSelectPopupCtr->Close();
    guildRaidMainPopupCtr->Close();
    Ui().contentsCtr->CheckGuildRaid();
    PopupCtr::Close();
}

void GuildCtr::ClickTest2() {
    if (guildRaidMainPopupCtr->Showing()) guildRaidUnitSelectPopupCtr->Open();
}

/// Loads the guild again, since its members may check in and do their jobs once more.
void GuildCtr::OnNewDay() {
    const auto loaded = [this, tier = Guilds::OwnTier()] {
        if (!Showing() || CloseIfExpelled()) return;
        if (Guilds::OwnTier() != tier) return OpenState(); // the open panels offer what the old rank allowed
        if (panels->attenddanceCheckPopupCtr->Showing()) panels->attenddanceCheckPopupCtr->ShowOffers();
        if (panels->foodGatheringPanelCtr->Showing())
            panels->foodGatheringPanelCtr->GuildExpeditionList(FoodGatheringPanelCtr::None);
        panels->guildMainLobbyCtr->UpdateButtons();
    };
    if (Showing() && Guilds::OwnMember()) DataUpdateManager::Ins().GuildDataGet({this, loaded});
}

// ---- the membership

bool GuildCtr::CloseIfExpelled(bool isExpelled) {
    // The reply to the rejection of an applicant has the guild even if the player is no longer a member.
    if (!Guilds::OwnMember()) Data().Guild = nullptr;
    PostChangedBonuses();
    if (!isExpelled && Guilds::OwnMember()) return false;
    if (!Preferences::Has(OwnGuildKey())) return true; // the player has been told already
    FireFromGuild();
    CloseForMembers();
    return true;
}

/// Tells the player of an expulsion, once. If another popup is in the way, the next visit does it.
void GuildCtr::FireFromGuild() {
    const std::string name = Preferences::GetText(OwnGuildKey());
    if (name.empty()) return;
    PopupManager::Ins().Close(raidErrorMessage);
    if (ShowMessage("GUILD_TEXT_FIRE_FROM_GUILD", {name})) Preferences::Delete(OwnGuildKey());
}

void GuildCtr::EndMembership() {
    Preferences::Delete(OwnGuildKey());
    CloseForMembers();
}

void GuildCtr::CloseForMembers() {
    PostChangedBonuses();
    ChatManager::Ins().SubscribedGuildChannel(false);
    CloseGuildPanel();
}

void GuildCtr::PostChangedBonuses() {
    for (const auto& [effect, bonus] : Guilds::TreasureBonuses())
        if (std::exchange(bonuses[effect], bonus) != bonus) Post(GUILD_TREASURE_UPDATE, this, {effect});
}
