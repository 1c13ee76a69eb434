#pragma once

#include "guild/GuildPopup.h"
#include "guild/join/JoinConditionEditor.h"

/// A popup that edits a setting of the guild. It lies over the management popup, which then shows the setting
/// that is in force.
class GuildSettingPopup : public GuildConfirmPopup {
protected:
    /// Called when the server has answered. `isInForce`: whether the guild's record has the new setting,
    /// which alone shows a success, since these replies have no result code.
    void OnAnswered(bool isInForce);
};

/// Sets who may join: from which level on, and whether the guild has to approve.
class GuildJoinConditionPopupCtr : public GuildSettingPopup {
public:
    void OnCreate() override;
    void Open() override;

private:
    void OnConfirm() override;

    WeakRef<JoinConditionEditor> joinCondition;
};

/// Sets what vice masters may do.
class ViceGuildMasterManagementPopupCtr : public GuildSettingPopup {
public:
    void OnCreate() override;
    void Open() override;

private:
    void BindPermission(const std::string& name, Model::VICE_GUILD_MASTER_PERMISSION permission);
    void Show(int permissions);
    void OnConfirm() override;

    std::vector<std::pair<WeakRef<Object>, int>> checks; // each with its bit
    int permissionState = 0;
};
