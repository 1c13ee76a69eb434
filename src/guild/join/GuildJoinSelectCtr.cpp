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

void GuildJoinSelectCtr::ClickGuildJoinButton() { GoOnTo(*GuildUi().guildListPanelCtr); }
void GuildJoinSelectCtr::ClickGuildCreateButton() { GoOnTo(*GuildUi().guildCreatePopupCtr); }

void GuildJoinSelectCtr::GoOnTo(ScreenCtr& next) {
    SoundManager::Click();
    Close();
    next.Open();
}
