#pragma once

#include "guild/chat/ChatPopupSimpleCtr.h"
#include "guild/chat/ChatTitle.h"

class Portrait;

/// Shows who has sent a message, with buttons for the sender's profile and for blocking the sender.
class ChattingUserInfoPopupCtr : public PopupCtr {
public:
    /// Does nothing for a message of the player's own.
    void OpenPopup(std::shared_ptr<Model::p_chat_data> data);
    /// Doesn't close while a request is pending, since its result is about the player shown here.
    void ClickClose(Object* button) override;

    void OnCreate() override;

private:
    void ClickBanBtn();
    void BanFunc();
    void OnBanned();
    void ClickProfileBtn();

    WeakRef<Portrait> charIcon;
    WeakRef<Label> nickName;
    WeakRef<Label> guildName;
    WeakRef<Sprite> introSpr;
    WeakRef<Label> introTxt;
    WeakRef<ChatPopupSimpleCtr> chattingUserBanPopup;
    std::shared_ptr<Model::p_chat_data> userData;
};
