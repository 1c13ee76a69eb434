#pragma once

#include "guild/chat/ChatPopupSimpleCtr.h"
#include "guild/chat/ChatTitle.h"

class Portrait;

/// Who has sent a message, with the ways to the sender's profile and to blocking.
class ChattingUserInfoPopupCtr : public PopupCtr {
public:
    /// Not for a message of the player's own.
    void OpenPopup(std::shared_ptr<Model::p_chat_data> data);
    /// It stays while a request is under way, whose result is about its player.
    void ClickClose(Object* button) override;

    void OnCreate() override;

private:
    void ClickBanBtn();
    void BanFunc();
    void Banned();
    void ClickProfileBtn();

    Ref<Portrait> charIcon;
    Ref<Label> nickName;
    Ref<Label> guildName;
    Ref<Sprite> introSpr;
    Ref<Label> introTxt;
    Ref<ChatPopupSimpleCtr> chattingUserBanPopup;
    std::shared_ptr<Model::p_chat_data> userData;
};
