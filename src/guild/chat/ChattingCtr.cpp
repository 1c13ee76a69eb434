#include "guild/chat/ChattingCtr.h"

#include "core/state/DataManager.h"
#include "core/state/EventManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/TextRules.h"
#include "guild/chat/ChatPopups.h"
#include "guild/chat/ChattingUserInfoPopupCtr.h"
#include "guild/chat/PF_ChatCtr.h"
#include "shell/UIManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/Portrait.h"
#include "shell/widgets/TableRows.h"

#include <algorithm>

using Model::p_chat_data;

COMPONENT(ChattingCtr);

// ---- set-up

void ChattingCtr::OnCreate() {
    Bind(scrollView, "Chatting/ScrollView");
    Bind(table, "Chatting/ScrollView/Table");
    Bind(inputTxt_W, "Chatting/ChattingBtn/InputWorld");
    Bind(inputTxt_G, "Chatting/ChattingBtn/InputGuild");
    Bind(channelBtnObj, "Chatting/ChattingBtn/BtnChannel");
    Bind(channelBtnTxt, "Chatting/ChattingBtn/BtnChannel/Label");
    Bind(no_guild_Icon, "Chatting/NoGuild");
    Bind(goEmpty, "Chatting/Empty");
    Bind(goConnecting, "Chatting/Connecting");
    Bind(goSwitchedOff, "Chatting/SwitchedOff");
    Bind(goBanobj, "Chatting/Ban");
    Bind(banTime, "Chatting/Ban/Label");
    inputTxt_W->SetLimit(p_chat_data::longestText);
    inputTxt_G->SetLimit(p_chat_data::longestText);
    BindPopups();
    BindButtons();
    EventManager::Ins().AddListener(CHAT_REFRESH, {this, &ChattingCtr::OnChatOptions});
}

void ChattingCtr::BindPopups() {
    Bind(channelMovePopup, "ChannelMove");
    Bind(emoticonPopup, "Emoticons");
    Bind(reportsPopup, "Reports");
    Bind(chatUserBanInfoPopupTxt, "Reports/Count");
    Bind(userInfoPopupCtr, "UserInfo");
    Bind(banUserListPopupCtr, "BanList");
    BindClick(Find<PopupCtr>("Reports").Get(), "BtnClose", &PopupCtr::ClickClose);
    channelMovePopup->onMoved = {this, &ChattingCtr::SetChannelBtnTxt};
    emoticonPopup->onChosen = {this, [this](std::string name) { SendChat(p_chat_data::emoticon, name); }};
}

void ChattingCtr::BindButtons() {
    tabs.Bind(*this, {"Chatting/ChannelWorld", "Chatting/ChannelGuild"}, TabRow::shopLook,
              {this, &ChattingCtr::TabClick});
    BindClickWithSound(this, "Chatting/ChattingOnOff", &ChattingCtr::CloseChat);
    BindClickWithSound(this, "Chatting/BtnInfo", &ChattingCtr::ClickChatInfoBtn);
    BindClick(this, "Chatting/BtnBan", &ChattingCtr::ClickBanBtn);
    BindClick(this, "Chatting/ChattingBtn/BtnSend", &ChattingCtr::ClickSendChatBtn);
    BindClick(this, "Chatting/ChattingBtn/BtnChannel", &ChattingCtr::ClickChannelMove);
    BindClick(this, "Chatting/ChattingBtn/BtnEmoticon", &ChattingCtr::ClickEmoticonPopup);
}

// ---- opening and closing

void ChattingCtr::Open() {
    ChatManager::Ins().chatCtr = this;
    Ui().OnOffChatBtn(false);
    Ui().bottomUI->SetActive(false);
    object().SetActive(true);
    ShowList();
    SetChannelBtnTxt();
}

void ChattingCtr::Close() {
    if (!Showing()) return;
    object().SetActive(false);
    Ui().bottomUI->SetActive(true);
    Ui().ChatBottomObjON();
}

void ChattingCtr::CloseChat() { Close(); }

void ChattingCtr::OnShow() {
    client = &ChatClient::Ins();
    client->isWatched = true;
    Start(StayJoined());
}

/// Tries again and again while the window shows: the network may be away.
Routine ChattingCtr::StayJoined() {
    for (;;) {
        ChatManager::Ins().JoinMissingChannels();
        co_await RealSeconds(5);
    }
}

void ChattingCtr::OnHide() {
    if (client) client->isWatched = false;
}

void ChattingCtr::TabClick(int tab) {
    btn_state = BTNSTATE(tab);
    ShownInput().SetValue("");
    ShowList();
    SetChannelBtnTxt();
}

void ChattingCtr::OnChatOptions() {
    if (Showing()) ShowListOrNote();
    Ui().RefreshLastChatState();
}

// ---- what it shows

bool ChattingCtr::IsOptionOn() const {
    return btn_state == GUILD ? Data().optionGuildChat : Data().optionChat;
}

bool ChattingCtr::LacksGuild() const { return btn_state == GUILD && !Data().Guild; }

void ChattingCtr::Refresh(int channel_num) {
    const BTNSTATE changed = channel_num >= p_chat_data::guildChannelNum ? GUILD : WORLD;
    if (channel_num <= 0 || changed == btn_state) ShowList();
    if (std::exchange(isSendChat, false)) ScrollToNewest();
}

void ChattingCtr::ShowList() {
    const bool isGuild = btn_state == GUILD;
    tabs.Select(btn_state);
    channelBtnObj->SetActive(!isGuild);
    inputTxt_W->object().SetActive(!isGuild);
    inputTxt_G->object().SetActive(isGuild);
    SetBanObj();

    SetListData(isBan || LacksGuild() ? Model::List<p_chat_data>() : ShownMessages().list);
    ShowListOrNote();
}

/// Fills the list. The first row has the newest message, and stands at the foot.
void ChattingCtr::SetListData(Model::List<p_chat_data> messages) {
    constexpr int mostRows = 50; // `historyLength` in ChatManager.cpp fills 30 of them at first
    std::erase_if(messages, [](const auto& message) { return IsChatBlocked(message->player_uid); });
    std::ranges::stable_sort(messages, {}, &p_chat_data::chat_time);
    tmp_list_num = int(messages.size());

    const bool isFollowing =
        scrollView->Offset() >= scrollView->Range() - 1; // otherwise the player is reading older ones
    const int rowCount = std::clamp(tmp_list_num, table->object().ChildCount(), mostRows);
    for (const WeakRef<PF_ChatCtr>& row : MakeRows<PF_ChatCtr>(table->object(), rowCount)) {
        row->object().SetActive(!messages.empty());
        if (messages.empty()) continue;
        row->onPortraitClick = {userInfoPopupCtr.Get(), &ChattingUserInfoPopupCtr::OpenPopup};
        row->SetData(messages.back());
        messages.pop_back();
    }
    table->Reposition();
    if (isFollowing) ScrollToNewest();
}

/// Shows the list, or why there is none.
void ChattingCtr::ShowListOrNote() {
    const bool isOpen = !isBan && !LacksGuild();
    scrollView->object().SetActive(IsOptionOn());
    no_guild_Icon->SetActive(LacksGuild());
    goSwitchedOff->SetActive(isOpen && !IsOptionOn());
    const bool isEmpty = isOpen && IsOptionOn() && tmp_list_num == 0;
    const bool isComplete = ShownMessages().hasHistory || !ChatManager::IsChatOn();
    goEmpty->SetActive(isEmpty && isComplete);
    goConnecting->SetActive(isEmpty && !isComplete);
}

void ChattingCtr::SetChannelBtnTxt() {
    channelBtnTxt->SetText("Ch." + Num::TwoDigits(ChatManager::ChosenChannel()));
    ScrollToNewest();
}

void ChattingCtr::ScrollToNewest() {
    scrollView->Reset();
    scrollView->SetOffset(scrollView->Range());
}

/// Shows or hides the player's ban, which holds in the world's channels only.
void ChattingCtr::SetBanObj() {
    const DateTime end = Data().p_info->ban_end_time;
    isBan = btn_state == WORLD && end > ServerNow();
    goBanobj->SetActive(isBan);
    inputTxt_W->SetTouchable(!isBan);
    if (!isBan) return;
    banTime->Run(end, {this, &ChattingCtr::ShowList}, [](TimeSpan left) {
        return Message::GetMessage("CHATTING_BAN_LIMITTIME", {HoursText(left)});
    });
}

// ---- sending

/// The id of the open tab's channel; empty without one.
std::string ChattingCtr::ChannelId() const {
    return ChatManager::Ins().channelList[ChannelType()].value_or("");
}

void ChattingCtr::ClickSendChatBtn() {
    if (!IsOptionOn() || !ChatManager::IsChatOn()) return;
    SoundManager::Click();
    if (ChannelId().empty() && !LacksGuild())
        return ChatManager::Ins().JoinMissingChannels(); // the text stays for another try
    std::string text = ShownInput().Value();
    std::erase_if(text, [](char letter) { return letter == '\n' || letter == '\r'; });
    if (CheckNGWord(text)) SendChat(p_chat_data::text, text);
    ShownInput().SetValue("");
}

void ChattingCtr::SendChat(int kind, const std::string& text) {
    ShowList(); // a ban may have come since the list was filled
    const std::string channel = ChannelId();
    if (isBan || channel.empty() || LacksGuild()) return;
    const int channel_num = btn_state == GUILD ? p_chat_data::guildChannelNum : ChatManager::ChosenChannel();
    const auto failed = [&input = ShownInput(), kind, text] {
        if (kind == p_chat_data::text && input.IsEmpty()) input.SetValue(text);
    };
    ChatManager::Ins().SendTranlateChat(channel, OwnPortraitCostume(), kind, channel_num, text,
                                        {this, failed});
    isSendChat = true;
}

// ---- popups

void ChattingCtr::ClickEmoticonPopup() {
    if (!IsOptionOn() || !ChatManager::IsChatOn()) return;
    SoundManager::Click();
    emoticonPopup->Open();
}

void ChattingCtr::ClickChannelMove() {
    if (!ChatManager::IsChatOn()) return;
    SoundManager::Click();
    channelMovePopup->Open();
}

void ChattingCtr::ClickChatInfoBtn() {
    chatUserBanInfoPopupTxt->SetText(std::to_string(Data().p_info->report_chat_count) +
                                     Message::GetMessage("COMMON_TIMES"));
    reportsPopup->Open();
}

void ChattingCtr::ClickBanBtn() {
    if (!ChatManager::IsChatOn()) return;
    SoundManager::Click();
    banUserListPopupCtr->Open();
}
