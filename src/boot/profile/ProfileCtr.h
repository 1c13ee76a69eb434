#pragma once

#include "boot/profile/ChangeProfileIconPopupCtr.h"
#include "boot/profile/IntroPopupCtr.h"
#include "boot/profile/ProfileStatsCtr.h"
#include "shell/ScreenInterfaces.h"
#include "shell/widgets/TabRow.h"

/// The player's own profile: who the player is, with buttons to change that, and tabs for stats and stages.
class ProfileCtr : public PopupCtr {
public:
    void Init() override;
    void Open() override;
    /// Whether the reward of a cleared chapter is unclaimed. That of the chapter in which the player fights
    /// counts, though it can't be claimed now.
    bool NewMarkCheck() override;

    void OnCreate() override;

private:
    enum Tab { Stats, Stages };
    void ShowTab(int tab);
    void ShowAccount();
    void ClickChange();
    void ClickGenderBtn();
    void ClickIntroBtn();

    TabRow tabs;
    WeakRef<ProfileStatsCtr> stats;
    WeakRef<Object> stages;
    WeakRef<Object> redDot;
    WeakRef<IntroPopupCtr> introPopup;
    WeakRef<ChangeProfileIconPopupCtr> iconPopup;
};

/// Another player's profile, without what that player keeps private.
class OtherProfileCtr : public PlayerProfileScreen {
public:
    void OpenPlayer(std::shared_ptr<Model::p_account> account, std::shared_ptr<Model::p_info> info,
                    Model::List<Model::p_option> optionList) override;

    void OnCreate() override;
};
