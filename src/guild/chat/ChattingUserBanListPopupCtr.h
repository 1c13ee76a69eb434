#pragma once

#include "core/model/GuildRecords.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "guild/chat/ChatPopupSimpleCtr.h"

/// One blocked player, with the button that lifts the block.
class PF_BanListCtr : public Component {
public:
    using Entry = std::shared_ptr<Model::p_chat_blacklist>;

    void SetData(Entry entry, bool lined);

    Callback<Entry> endAction;

    void OnCreate() override;

private:
    void ClickBtn();

    WeakRef<Label> nickNameTxt;
    WeakRef<Object> goLine;
    Entry data;
};

/// The players whose messages are hidden.
class ChattingUserBanListPopupCtr : public PopupCtr {
public:
    void Refresh() override;

    void OnCreate() override;

private:
    void OnOpened() override { Refresh(); }
    void OpenChatCancelPopup(PF_BanListCtr::Entry entry);
    void BanCancelFunc();

    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
    WeakRef<Object> goEmpty;
    WeakRef<ChatPopupSimpleCtr> chattingUserBanCancelPopup;
    PF_BanListCtr::Entry ret_blackList_data; // the player whom the question is about
};
