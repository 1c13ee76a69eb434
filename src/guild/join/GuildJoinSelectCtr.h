#pragma once

#include "shell/ScreenCtr.h"

/// What a player without a guild sees first: join one, or found one.
class GuildJoinSelectCtr : public ScreenCtr {
public:
    void OnCreate() override;

private:
    void ClickGuildJoinButton();
    void ClickGuildCreateButton();
    void CloseAndOpen(ScreenCtr& next);
};
