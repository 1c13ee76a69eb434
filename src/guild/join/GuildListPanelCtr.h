/*
 * Declares the popup that lists guilds to join, the row it is made of and the popup that takes a
 * name to search for. The row builds on ListedGuildRow, so what all guild rows show is filled in
 * one place, and only the join conditions and the join button are added here.
 */
#pragma once

#include "engine/ui/TextInput.h"
#include "guild/GuildPopup.h"
#include "guild/GuildRows.h"
#include "guild/join/ListedGuild.h"
#include "shell/widgets/TwoStateButton.h"

/// The guilds that the server recommends, or those that a search has found.
class GuildListPanelCtr : public PopupCtr {
public:
    void OnCreate() override;
    void Open() override;
    void ClickClose(Object* button) override;
    void Search(const std::string& name);

private:
    void ClickRefreshButton();
    void ClickSearchButton();
    void WaitToJoinButton();
    Callback<std::optional<GuildList>> CreateListCallback();
    void UpdateRecommendGuildList(std::optional<GuildList> list);

    WeakRef<GuildRows> rows;
    WeakRef<Object> goEmpty;
    int lastRequest = 0;
};

class GuildListItemCtr : public ListedGuildRow {
public:
    // Has to run ListedGuildRow::OnCreate as well, because that binds the portrait and labels that
    // UpdateGuildData writes to.
    void OnCreate() override;
    void Init(const ListedGuild& shown);

private:
    void ClickJoinButton();

    WeakRef<Label> joinConditionLevelLabel;
    WeakRef<Label> joinConditionStateLabel;
};

/// Asks for the name of the guild to search for.
class GuildSearchPopupCtr : public GuildPopup {
public:
    void OnCreate() override;
    void Open() override;

private:
    void CheckGuildName();
    void ClickSearchButton();

    WeakRef<TextInput> textInput;
    WeakRef<TwoStateButton> searchButton;
};
