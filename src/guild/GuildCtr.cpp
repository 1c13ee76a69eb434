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

/// The preference with the guild's name as long as the player may believe to belong to it. It tells at the
/// next visit whoever was expelled meanwhile, even while the game was closed.
static std::string OwnGuild() { return "GuildName" + std::to_string(Data().p_account->player_uid); }

static void NoteGuild() {
    if (Guilds::OwnMember()) Preferences::SetText(OwnGuild(), Data().Guild->guild_name);
}

GuildCtr& GuildScreen() { return *Ui().guildCtr->object().Get<GuildCtr>(); }

void GuildCtr::Init() {
    bonuses = Guilds::TreasureBonuses();
    NoteGuild();
    EventManager::Ins().AddListener(NEW_DAY, {this, &GuildCtr::NewDay});
}

/// The panels are many, and the game's start needn't wait for them.
void GuildCtr::InitUI() {
    if (panels) return;
    for (const char* file : {"BasePanel", "raid/RaidMainPopup", "raid/RaidUnitSelectPopup"})
        object().Adopt(SceneFile::Read(std::string("main/guild/") + file));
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
    DataUpdateManager::Ins().GuildDataGet({this, &GuildCtr::Reloaded});
}

void GuildCtr::Reloaded() {
    if (!Guilds::OwnMember()) FireFromGuild();
    OpenState();
    ChatManager::Ins().FollowGuild();
}

void GuildCtr::OpenIfJoined() {
    if (Guilds::OwnMember()) Reloaded();
}

void GuildCtr::OpenState() {
    TellChangedBonuses();
    panels->AllPanelClose();
    if (!Guilds::OwnMember()) return panels->guildJoinSelectCtr->Open();
    NoteGuild();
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

/// The members may check in and do their jobs again.
void GuildCtr::NewDay() {
    const auto loaded = [this] {
        if (!Showing() || CloseIfExpelled()) return;
        if (panels->attenddanceCheckPopupCtr->Showing()) panels->attenddanceCheckPopupCtr->ShowOffers();
        if (panels->foodGatheringPanelCtr->Showing())
            panels->foodGatheringPanelCtr->GuildExpeditionList(FoodGatheringPanelCtr::None);
        panels->guildMainLobbyCtr->UpdateButtons();
    };
    if (Showing() && Guilds::OwnMember()) DataUpdateManager::Ins().GuildDataGet({this, loaded});
}

// ---- the membership

bool GuildCtr::CloseIfExpelled(bool isToldOut) {
    TellChangedBonuses();
    if (!isToldOut && Guilds::OwnMember()) return false;
    if (!Preferences::Has(OwnGuild())) return true; // told already, however many replies do it again
    FireFromGuild();
    CloseForMembers();
    return true;
}

/// With another popup in the way, it waits for the next visit.
void GuildCtr::FireFromGuild() {
    const std::string name = Preferences::GetText(OwnGuild());
    if (name.empty()) return;
    PopupManager::Ins().Close(raidRefusal);
    if (ShowMessage("GUILD_TEXT_FIRE_FROM_GUILD", {name})) Preferences::Delete(OwnGuild());
}

void GuildCtr::EndMembership() {
    Preferences::Delete(OwnGuild());
    CloseForMembers();
}

void GuildCtr::CloseForMembers() {
    if (!Guilds::OwnMember()) Data().Guild = nullptr; // a rejection's reply brings the guild to anybody
    TellChangedBonuses();
    ChatManager::Ins().SubscribedGuildChannel(false);
    CloseGuildPanel();
}

void GuildCtr::TellChangedBonuses() {
    for (const auto& [effect, bonus] : Guilds::TreasureBonuses())
        if (std::exchange(bonuses[effect], bonus) != bonus) Post(GUILD_TREASURE_UPDATE, this, {effect});
}
