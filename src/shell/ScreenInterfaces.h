#pragma once

#include "core/model/Model.h"
#include "shell/popups/PopupCtr.h"

// Screens of folders that are built on top of the shell. Each declares what the shell calls beyond the
// operations of every ScreenCtr.

/// "CenterUI/UnitGetDetailPopUp": a rare unit that the player has got for the first time.
class NewUnitScreen : public PopupCtr {
public:
    /// Shows the unit. The reward popup waits until this screen has closed.
    virtual void Introduce(std::shared_ptr<Model::r_unit> unit) = 0;

private:
    BackStack::Layer BackLayer() const override { return BackStack::InCenterUI; }
};

/// "PackageBuyCheck" and "ItemBuyCheck": the dialog before a purchase.
class BuyCheckScreen : public PopupCtr {
public:
    virtual void OpenPackagePopup(std::shared_ptr<Model::r_shop> product) = 0;
    virtual void OpenItemPopup(std::shared_ptr<Model::r_shop> product) = 0;
};

/// "OtherUserProfile"
class PlayerProfileScreen : public PopupCtr {
public:
    virtual void OpenPlayer(std::shared_ptr<Model::p_account> account, std::shared_ptr<Model::p_info> info,
                            Model::List<Model::p_option> optionList) = 0;
};

/// "Chat": the messages of the world's channel and the guild's.
class ChatWindow : public ScreenCtr {
public:
    /// Called when the messages of the channel with this number have changed; 0: of any channel.
    virtual void Refresh(int channel_num) = 0;
    void Refresh() final { Refresh(0); }
};
