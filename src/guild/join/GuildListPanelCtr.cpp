#include "guild/join/GuildListPanelCtr.h"

#include "core/state/Message.h"
#include "guild/GuildCtr.h"
#include "guild/GuildLooks.h"
#include "guild/join/GuildInfoPopupCtr.h"
#include "guild/join/GuildJoinSelectCtr.h"
#include "guild/join/WaitToJoinGuildListPanelCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildListPanelCtr);
COMPONENT(GuildListItemCtr);
COMPONENT(GuildSearchPopupCtr);

// ---- the list

void GuildListPanelCtr::OnCreate() {
    Bind(rows, "Scrollview");
    Bind(goEmpty, "Empty");
    BindClick(this, "Title/CloseButton", &GuildListPanelCtr::ClickClose);
    BindClickWithSound(this, "Buttons/RefreshButton", &GuildListPanelCtr::ClickRefreshButton);
    BindClickWithSound(this, "Buttons/SearchButton", &GuildListPanelCtr::ClickSearchButton);
    BindClick(this, "Buttons/WaitToJoinButton", &GuildListPanelCtr::WaitToJoinButton);
}

void GuildListPanelCtr::Open() {
    PopupCtr::Open();
    DataUpdateManager::Ins().GuildRecommendList(CreateListCallback());
}

void GuildListPanelCtr::ClickClose(Object* button) {
    PopupCtr::ClickClose(button);
    GuildUi().guildJoinSelectCtr->Open();
}

void GuildListPanelCtr::ClickRefreshButton() { Open(); }

void GuildListPanelCtr::ClickSearchButton() { GuildUi().guildSearchPopupCtr->Open(); }

void GuildListPanelCtr::WaitToJoinButton() {
    SoundManager::Click();
    Close();
    GuildUi().waitToJoinGuildListPanel->Open();
}

void GuildListPanelCtr::Search(const std::string& name) {
    DataUpdateManager::Ins().GuildRecommendList(name, CreateListCallback());
}

/// Creates the callback for a requested list. It ignores all answers but that to the latest request, since
/// they may arrive in another order.
Callback<std::optional<GuildList>> GuildListPanelCtr::CreateListCallback() {
    return {this, [this, request = ++lastRequest](std::optional<GuildList> list) {
                if (request == lastRequest) UpdateRecommendGuildList(list);
            }};
}

void GuildListPanelCtr::UpdateRecommendGuildList(std::optional<GuildList> list) {
    if (!list) return Guilds::ShowRequestLost(); // without a message, the old rows would look like the result
    goEmpty->SetActive(list->guilds.empty());
    rows->Reset();
    std::vector<ListedGuild> guilds;
    for (const auto& guild : list->guilds)
        if (const ListedGuild listed(guild, *list); listed.master) guilds.push_back(listed);
    const auto shown = rows->Show<GuildListItemCtr>(guilds.size());
    for (size_t i = 0; i < shown.size(); ++i) shown[i]->Init(guilds[i]);
}

// ---- a row

void GuildListItemCtr::OnCreate() {
    ListedGuildRow::OnCreate();
    Bind(joinConditionLevelLabel, "JoinButton/Condition/Lv/Label");
    Bind(joinConditionStateLabel, "JoinButton/Condition/State/Label");
    BindClickWithSound(this, "JoinButton", &GuildListItemCtr::ClickJoinButton);
}

void GuildListItemCtr::Init(const ListedGuild& shown) {
    UpdateGuildData(shown);
    joinConditionLevelLabel->SetText(std::to_string(std::max(shown.guild->join_level_type, 1)));
    joinConditionStateLabel->SetText(Guilds::JoinButtonText(*shown.guild));
}

void GuildListItemCtr::ClickJoinButton() { GuildUi().guildInfoPopupCtr->OpenFromGuildListPanel(listed); }

// ---- the search

void GuildSearchPopupCtr::OnCreate() {
    GuildPopup::OnCreate();
    Bind(textInput, "Panel/Main/TextInput");
    Bind(searchButton, "Panel/Main/SearchButton");
    BindClickWithSound(this, "Panel/Main/SearchButton", &GuildSearchPopupCtr::ClickSearchButton);
    textInput->OnSubmit({this, &GuildSearchPopupCtr::CheckGuildName});
}

void GuildSearchPopupCtr::Open() {
    Guilds::ClearToHint(*textInput, Message::GetMessage("GUILD_SEARCH_TEXT_2"));
    CheckGuildName();
    GuildPopup::Open();
}

void GuildSearchPopupCtr::CheckGuildName() { searchButton->SetEnabled(!textInput->Value().empty()); }

void GuildSearchPopupCtr::ClickSearchButton() {
    GuildUi().guildListPanelCtr->Search(textInput->Value());
    Close();
}
