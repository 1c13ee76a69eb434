#include "guild/manage/GuildSettingPopups.h"

#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/manage/GuildManagementPopupCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildJoinConditionPopupCtr);
COMPONENT(ViceGuildMasterManagementPopupCtr);

void GuildSettingPopup::OnAnswered(bool isInForce) {
    if (requestOpening) ClickClose(nullptr); // with a click, as the management popup comes back into view
    if (GuildScreen().CloseIfExpelled()) return;
    GuildUi().guildManagementPopupCtr->Refresh();
    if (!isInForce) Guilds::ShowRequestLost();
}

// ---- who may join

void GuildJoinConditionPopupCtr::OnCreate() {
    GuildSettingPopup::OnCreate();
    Bind(joinCondition, "Panel/Main/JoinCondition");
}

void GuildJoinConditionPopupCtr::Open() {
    joinCondition->Show(Data().Guild->join_level_type, Data().Guild->join_type);
    GuildSettingPopup::Open();
}

void GuildJoinConditionPopupCtr::OnConfirm() {
    const int level = joinCondition->levelLimit;
    const Model::JOIN_TYPE type = joinCondition->joinType;
    const auto answered = [this, level, type] {
        const auto guild = Data().Guild;
        OnAnswered(guild && guild->join_level_type == level && guild->join_type == type);
    };
    DataUpdateManager::Ins().GuildJoinConditionSet(Data().Guild->guild_uid, level, type,
                                                   request.Until(this, answered));
}

// ---- what vice masters may do

void ViceGuildMasterManagementPopupCtr::OnCreate() {
    using enum Model::VICE_GUILD_MASTER_PERMISSION;
    GuildSettingPopup::OnCreate();
    BindPermission("JoinCondition", GUILD_JOIN_CONDITION_SET);
    BindPermission("JoinConfirm", NEW_GUILD_MEMBER_JOIN);
    BindPermission("FireMember", FIRE_GUILD_MEMBER);
}

void ViceGuildMasterManagementPopupCtr::BindPermission(const std::string& name,
                                                       Model::VICE_GUILD_MASTER_PERMISSION permission) {
    WeakRef<Object> check;
    Bind(check, "Panel/Main/JoinCondition/Condition/" + name + "/CheckBox/Check");
    checks.emplace_back(check, int(permission));
    const auto toggle = [this, permission](Object*) {
        if (request) return;
        SoundManager::Click();
        Show(permissionState ^ int(permission));
    };
    SetClick(*check->Parent(), {this, toggle});
}

void ViceGuildMasterManagementPopupCtr::Open() {
    Show(int(Data().Guild->vice_guild_master_permission));
    GuildSettingPopup::Open();
}

void ViceGuildMasterManagementPopupCtr::Show(int permissions) {
    permissionState = permissions;
    for (const auto& [check, bit] : checks) check->SetActive(permissions & bit);
}

void ViceGuildMasterManagementPopupCtr::OnConfirm() {
    const auto answered = [this, sent = permissionState] {
        OnAnswered(Data().Guild && int(Data().Guild->vice_guild_master_permission) == sent);
    };
    DataUpdateManager::Ins().GuildViceMasterPermission(Data().Guild->guild_uid, permissionState,
                                                       request.Until(this, answered));
}
