#include "guild/chat/ChattingUserInfoPopupCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Portrait.h"

COMPONENT(ChattingUserInfoPopupCtr);

void ChattingUserInfoPopupCtr::OnCreate() {
    Bind(charIcon, "UserChar");
    Bind(nickName, "Name");
    Bind(guildName, "Guild");
    Bind(introSpr, "Intro");
    Bind(introTxt, "Intro/Text");
    Bind(chattingUserBanPopup, "Confirm");
    BindClickWithSound(this, "BtnBan", &ChattingUserInfoPopupCtr::ClickBanBtn);
    BindClickWithSound(this, "BtnUserInfo", &ChattingUserInfoPopupCtr::ClickProfileBtn);
    BindClick(this, "BtnClose", &PopupCtr::ClickClose);
}

void ChattingUserInfoPopupCtr::OpenPopup(std::shared_ptr<Model::p_chat_data> data) {
    if (data->player_uid == Data().p_account->player_uid) return;
    userData = std::move(data);
    nickName->SetText(userData->player_name);
    guildName->SetText(GuildTag(*userData));
    charIcon->ShowCostume(userData->char_icon);
    introTxt->SetText(userData->intro_txt.empty() ? Message::GetMessage("PROFILE_NO_INTRO")
                                                  : userData->intro_txt);
    introSpr->SetWidth(introTxt->Width() + 42);
    Open();
    SoundManager::Click();
}

void ChattingUserInfoPopupCtr::ClickClose(Object* button) {
    if (button) SoundManager::Click();
    if (!DataUpdateManager::Ins().is_commu) Close();
}

void ChattingUserInfoPopupCtr::ClickBanBtn() {
    chattingUserBanPopup->OpenPopup(Message::GetMessage("COMMON_USERBAN_NICKNAME", {userData->player_name}),
                                    {this, &ChattingUserInfoPopupCtr::BanFunc});
}

void ChattingUserInfoPopupCtr::BanFunc() {
    DataUpdateManager::Ins().ChatUserBan(userData->player_uid, {this, &ChattingUserInfoPopupCtr::OnBanned});
}

void ChattingUserInfoPopupCtr::OnBanned() {
    chattingUserBanPopup->ClickClose(nullptr);
    Close();
    Ui().chatCtr->Refresh();
    Ui().RefreshLastChatState();
}

void ChattingUserInfoPopupCtr::ClickProfileBtn() {
    const auto answered = [this](int result, auto account, auto info, auto options) {
        if (result == 1) Ui().OtherUserPopupOpen(account, info, options);
        Close();
    };
    DataUpdateManager::Ins().GetTestInfo(userData->player_uid, {this, answered});
}
