#pragma once

#include "guild/GuildPopup.h"
#include "guild/join/JoinConditionEditor.h"

/// Edits a setting of the guild over the management popup, which shows afterwards what is in force.
class GuildSettingPopup : public GuildConfirmPopup {
protected:
    /// These calls have no code: only the guild's record tells whether the setting got through.
    void Answered(bool isInForce);
};

/// Who may join.
class GuildJoinConditionPopupCtr : public GuildSettingPopup {
public:
    void OnCreate() override;
    void Open() override;

private:
    void Confirmed() override;

    Ref<JoinConditionEditor> joinCondition;
};

/// What vice masters may do.
class ViceGuildMasterManagementPopupCtr : public GuildSettingPopup {
public:
    void OnCreate() override;
    void Open() override;

private:
    void BindRight(const std::string& name, Model::VICE_GUILD_MASTER_PERMISSION right);
    void Show(int permissions);
    void Confirmed() override;

    std::vector<std::pair<Ref<Object>, int>> checks; // each with its bit
    int permissionState = 0;
};
