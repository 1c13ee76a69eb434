#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "engine/ui/TextInput.h"
#include "shell/services/ChatManager.h"
#include "shell/widgets/TabRow.h"

class ChannelMovePopup;
class ChattingUserInfoPopupCtr;
class Countdown;
class EmoticonPopup;

/// The chat window, shown in place of the tabs and their bar. Its own two tabs, for the world's channel and
/// the guild's, share one list. The messages themselves are in the ChatManager.
class ChattingCtr : public ChatWindow {
public:
    void Open() override;
    /// Returns to the tab that was open before.
    void Close() override;
    void Refresh(int channel_num) override;

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

private:
    enum BTNSTATE { WORLD, GUILD };

    Routine StayJoined();
    void BindPopups();
    void BindButtons();
    void CloseChat();
    void TabClick(int tab);
    void OnChatOptions();

    void ShowList();
    void SetListData(Model::List<Model::p_chat_data> messages);
    void ShowListOrNote();
    void SetChannelBtnTxt();
    void ScrollToNewest();
    void SetBanObj();

    int ChannelType() const {
        return btn_state == GUILD ? ChatManager::guildChannel : ChatManager::worldChannel;
    }
    const ChatManager::Messages& ShownMessages() const {
        return ChatManager::Ins().MessagesOf(ChannelType());
    }
    std::string ChannelId() const;
    void ClickSendChatBtn();
    void SendChat(int kind, const std::string& text);
    void ClickEmoticonPopup();
    void ClickChannelMove();
    void ClickChatInfoBtn();
    void ClickBanBtn();

    /// Whether the settings let the player see and use the chat tab that is open.
    bool IsOptionOn() const;
    /// Whether the guild's tab is open but the player has no guild.
    bool LacksGuild() const;
    TextInput& ShownInput() const { return *(btn_state == GUILD ? inputTxt_G : inputTxt_W); }

    BTNSTATE btn_state = WORLD;
    bool isBan = false;      // the world's tab shows, and the player may not use it
    bool isSendChat = false; // the player's message is on its way: the list will scroll to it
    int tmp_list_num = 0;    // how many messages the open tab has to show

    TabRow tabs;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> table;
    WeakRef<TextInput> inputTxt_W;
    WeakRef<TextInput> inputTxt_G;
    WeakRef<Object> channelBtnObj;
    WeakRef<Label> channelBtnTxt;
    WeakRef<Object> no_guild_Icon;
    WeakRef<Object> goEmpty;
    WeakRef<Object> goConnecting;
    WeakRef<Object> goSwitchedOff;
    WeakRef<Object> goBanobj;
    WeakRef<Countdown> banTime;

    WeakRef<ChannelMovePopup> channelMovePopup;
    WeakRef<EmoticonPopup> emoticonPopup;
    WeakRef<ScreenCtr> reportsPopup;
    WeakRef<Label> chatUserBanInfoPopupTxt;
    WeakRef<ChattingUserInfoPopupCtr> userInfoPopupCtr;
    WeakRef<ScreenCtr> banUserListPopupCtr;
    WeakRef<ChatClient> client; // may be gone before this window when the scene ends
};
