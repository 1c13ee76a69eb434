#pragma once

#include "core/model/Model.h"
#include "engine/ui/Sprite.h"
#include "guild/GuildPopup.h"
#include "shell/widgets/PayButton.h"

/// Offers the day's check-ins.
class AttendanceCheckPopupCtr : public GuildPopup {
public:
    void OnCreate() override;
    void Open() override;
    /// Shows which of the day's check-ins are left.
    void ShowOffers();
    /// Checks the player in. `done` runs first when the answer has come.
    void GuildAttendance(Model::CheckIn type, Callback<> done = {});

private:
    void ClickNormalAttendanceButton();
    void ClickSpecialAttendanceButton();
    void ClickGuildAdBtn();
    void OnAnswered(Model::CheckIn type, int guild_level, int code);

    WeakRef<Sprite> normalAttendanceButtonSprite;
    WeakRef<Sprite> specialAttendanceButtonSprite;
    WeakRef<Sprite> adAttendanceButtonSprite;
    WeakRef<PayButton> price;
};

/// Asks before a check-in is paid for with diamonds.
class SpecialAttendancePopupCtr : public GuildDialog {
public:
    void Open() override;

private:
    void OnConfirm() override;
};

/// The two rewards of a check-in. The guild's level raises the flags among them.
std::vector<Model::reward_item> GuildAttendanceRewards(Model::CheckIn type, int guild_level);
