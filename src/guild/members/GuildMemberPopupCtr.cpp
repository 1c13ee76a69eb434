#include "guild/members/GuildMemberPopupCtr.h"

#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/lobby/GuildMainLobbyCtr.h"
#include "guild/members/GuildMemberItemCtr.h"
#include "guild/members/GuildSortPopupCtr.h"
#include "guild/members/MemberDialogs.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildMemberPopupCtr);

void GuildMemberPopupCtr::OnCreate() {
    GuildPopup::OnCreate();
    Bind(rows, "Panel/Main/Scrollview");
    Bind(goEmpty, "Panel/Main/Empty");
    Bind(memberCountLabel, "Panel/Main/MemberCount/Label");
    Bind(goGuildMasterButtonRoot, "Panel/Main/GuildMasterButton");
    Bind(goGuildViceMasterButtonRoot, "Panel/Main/GuildViceMasterButton");
    Bind(goGuildMemberButtonRoot, "Panel/Main/GuildMemberButton");
    Bind(viceMasterFireButtonSprite, "Panel/Main/GuildViceMasterButton/FireButton");
    BindMode("Panel/Main/GuildMasterButton/FireButton", FIRE_MEMEBER_SELECT);
    BindMode("Panel/Main/GuildMasterButton/ViceMasterManaging", VICE_MASTER_SELECT);
    BindMode("Panel/Main/GuildMasterButton/GuildMasterAbandonment", MASTER_ABANDONMENT_SELECT);
    BindMode("Panel/Main/GuildViceMasterButton/FireButton", FIRE_MEMEBER_SELECT);
    BindClickWithSound(this, "Panel/Main/GuildViceMasterButton/Leave", &GuildMemberPopupCtr::ClickGuildLeave);
    BindClickWithSound(this, "Panel/Main/GuildMemberButton/Leave", &GuildMemberPopupCtr::ClickGuildLeave);
    BindClickWithSound(this, "Panel/Main/SortButton", &GuildMemberPopupCtr::ClickSortButton);
}

/// Makes a button switch its mode on and off.
void GuildMemberPopupCtr::BindMode(std::string_view path, STATE mode) {
    WeakRef<Sprite> button;
    Bind(button, path);
    modeButtons.emplace_back(button, mode);
    BindClickWithSound(this, path,
                       [this, mode](Object*) { UpdateGuildMemeberPopup(state == mode ? NORMAL : mode); });
}

void GuildMemberPopupCtr::Open(bool isReflash) {
    Open();
    UpdateGuildMemeberPopup(NORMAL);
    if (!isReflash) return;
    rows->Clear();
    const auto own = Guilds::OwnMember();
    DataUpdateManager::Ins().GuildMasterValidityCheck(own->guild_uid, own->member_uid,
                                                      {this, &GuildMemberPopupCtr::OnMasterChecked});
}

/// If the check gets lost, the player may still be a member, so the popup shows the records that it has.
void GuildMemberPopupCtr::OnMasterChecked(int code) {
    if (GuildScreen().CloseIfExpelled(code != 0 && code != 1 && code != Guilds::lostOfJoining)) return;
    GuildUi().guildMainLobbyCtr->UpdateGuildInfo();
    UpdateGuildMemeberPopup(NORMAL);
}

void GuildMemberPopupCtr::UpdateGuildMemeberPopup(STATE mode) {
    state = mode;
    memberCountLabel->SetText(Guilds::MemberCountText("GUILD_MEMBER_POPUP_MEMBER_COUNT"));
    UpdateButtons();

    auto members = SortGuildMemeberList();
    // Only members of a lower rank can be chosen, and lower ranks have higher numbers.
    if (mode != NORMAL)
        std::erase_if(members, [own = Guilds::OwnTier()](const auto& member) { return member->tier <= own; });
    goEmpty->SetActive(members.empty());
    rows->Reset();
    const auto shown = rows->Show<GuildMemberItemCtr>(members.size());
    for (size_t i = 0; i < shown.size(); ++i) shown[i]->Init(members[i], mode);
}

void GuildMemberPopupCtr::UpdateButtons() {
    const Model::GUILD_TIER tier = Guilds::OwnTier();
    goGuildMasterButtonRoot->SetActive(tier == Model::GUILD_TIER::MASTER);
    goGuildViceMasterButtonRoot->SetActive(tier == Model::GUILD_TIER::VICE_MASTER);
    goGuildMemberButtonRoot->SetActive(tier == Model::GUILD_TIER::MEMBER);
    Guilds::SetEnabled(*viceMasterFireButtonSprite,
                       Guilds::HasPermission(Model::VICE_GUILD_MASTER_PERMISSION::FIRE_GUILD_MEMBER));
    for (const auto& [button, mode] : modeButtons)
        button->SetSprite(mode == state ? "button" : "button_blue");
}

void GuildMemberPopupCtr::ClickSortButton() { GuildUi().guildSortPopupCtr->Open(); }

void GuildMemberPopupCtr::ClickGuildLeave() { GuildUi().guildLeaveConfirmPopupCtr->Open(); }
