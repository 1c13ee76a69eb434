#include "guild/join/GuildJoinSelectCtr.h"

#include "guild/GuildCtr.h"
#include "guild/join/GuildCreatePopupCtr.h"
#include "guild/join/GuildListPanelCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildJoinSelectCtr);

void GuildJoinSelectCtr::OnCreate() {
    BindClick(this, "GuildJoinButton", &GuildJoinSelectCtr::ClickGuildJoinButton);
    BindClick(this, "GuildCreateButton", &GuildJoinSelectCtr::ClickGuildCreateButton);
}

void GuildJoinSelectCtr::ClickGuildJoinButton() { CloseAndOpen(*GuildUi().guildListPanelCtr); }
void GuildJoinSelectCtr::ClickGuildCreateButton() { CloseAndOpen(*GuildUi().guildCreatePopupCtr); }

void GuildJoinSelectCtr::CloseAndOpen(ScreenCtr& next) {
    SoundManager::Click();
    Close();
    next.Open();
}
