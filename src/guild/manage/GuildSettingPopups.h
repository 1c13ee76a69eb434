#pragma once

#include "guild/GuildPopup.h"
#include "guild/join/JoinConditionEditor.h"

/// Edits a setting of the guild over the management popup, which shows afterwards what is in force.
class GuildSettingPopup : public GuildPopup {
public:
    void OnCreate() override;

protected:
    virtual void Send(Call<> end) = 0;

private:
    void ClickConfirmButton();
    void Answered();
};

/// Who may join.
class GuildJoinConditionPopupCtr : public GuildSettingPopup {
public:
    void OnCreate() override;
    void Open() override;

private:
    void Send(Call<> end) override;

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
    void Send(Call<> end) override;

    std::vector<std::pair<Ref<Object>, int>> checks; // each with its bit
    int permissionState = 0;
};
