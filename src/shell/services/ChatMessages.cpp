#include "core/state/DataManager.h"
#include "core/state/ServerWait.h"
#include "engine/Preferences.h"
#include "engine/Utf8.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/ChatManager.h"

#include <algorithm>

using Model::p_chat_data;

/// The languages in which each message is sent, as a copy each.
static constexpr std::string_view game_country[] = {"ja", "zh-CN", "zh-TW"};

bool IsChatBlocked(int player_uid) {
    return std::ranges::any_of(Data().p_chat_blacklist_list,
                               [=](const auto& entry) { return entry->ban_user_uid == player_uid; });
}

// ---- sending

static void SendCopy(const std::string& channelId, p_chat_data message, const std::string& text,
                     Callback<bool> end) {
    message.chat_text = text;
    ChatClient::Ins().Send(channelId, message.Message(), std::move(end));
}

void ChatManager::SendTranlateChat(const std::string& channelId, int char_icon, int kind, int channel_num,
                                   const std::string& text, Callback<> failed) {
    const DataManager& data = Data();
    p_chat_data message;
    message.player_uid = data.p_account->player_uid;
    message.player_name = data.p_account->nickname;
    message.guild_name = data.Guild ? data.Guild->guild_name : "";
    message.intro_txt = data.p_account->intro;
    message.char_icon = char_icon;
    message.chat_time = ServerNow();
    message.ranking = data.rank;
    message.channel_num = channelId == channelList[guildChannel] ? channel_num : ChosenChannel();
    message.isSystemMessage = kind;

    const auto sent = [failed, wait = std::make_shared<ServerWait>()](bool isTaken) {
        if (isTaken) return;
        ShowMessage("COMMON_REQUEST_FAILED");
        failed();
    };
    const std::string own = Preferences::GetText("GameLang", "ja");
    for (const std::string_view country : game_country) {
        message.country = country;
        Callback<bool> end;
        // A failure is reported only once: for the copy that the player would see.
        if (IsReadable(message)) end = {this, sent};
        const auto translated = [=](ChatClient::Texts texts) {
            if (!texts || texts->empty()) return end(false);
            SendCopy(channelId, message, texts->back(), end);
        };
        if (country == own)
            SendCopy(channelId, message, text, end);
        else
            ChatClient::Ins().Translate(text, own, std::string(country), {this, translated});
    }
}

// ---- receiving

static bool IsEmoticon(const std::string& name) {
    for (int i = 0; i < p_chat_data::emoticonCount; ++i)
        if (name == p_chat_data::Emoticon(i)) return true;
    return false;
}

/// Reads a received text and cuts it down to what may be shown, since anybody can send anything. None if it
/// isn't a message.
static std::shared_ptr<p_chat_data> ReadChatMessage(const std::string& content,
                                                    const std::string& ownCountry) {
    std::shared_ptr<p_chat_data> message;
    try {
        message = p_chat_data::FromMessage(content, ownCountry);
    } catch (const std::exception&) { // the sender's fault, not this program's
    }
    if (!message) return nullptr;
    if (message->isSystemMessage != p_chat_data::emoticon)
        message->isSystemMessage = p_chat_data::text;
    else if (!IsEmoticon(message->chat_text))
        return nullptr;
    for (std::string* text :
         {&message->player_name, &message->guild_name, &message->intro_txt, &message->chat_text})
        text->resize(CutToUtf16(*text, p_chat_data::longestText).size());
    // A time in the future would keep newer messages out of the chat line.
    message->chat_time = std::clamp(message->chat_time, DateTime::Since1970(0), ServerNow());
    return message;
}

void ChatManager::ChooseLanguage() { game_lang = Preferences::GetText("GameLang", "ko"); }

/// Whether a message is the copy that this player should see. This client sends none in Korean or English:
/// players of these languages read the Japanese copy.
bool ChatManager::IsReadable(const p_chat_data& message) const {
    const bool isOwn = message.player_uid == Data().p_account->player_uid;
    const std::string country = message.country == "KR" && !isOwn ? "ko" : message.country;
    const bool hasOwnCopies = std::ranges::count(game_country, game_lang) > 0;
    return country == game_lang || (country == "ja" && !hasOwnCopies);
}

ChatManager::Messages* ChatManager::ListFor(const p_chat_data& message) {
    if (message.channel_num == chatChannelNum) return &chat_data_list_w;
    return message.channel_num == p_chat_data::guildChannelNum && Data().Guild ? &chat_data_list_g : nullptr;
}

void ChatManager::ShowChannel(const ChatClient::Message& received, bool isLive) {
    if (!Data().p_account) return; // a message may come between two logins
    const auto message = ReadChatMessage(received.content, user ? user->country : "");
    if (!message || !IsReadable(*message)) return;
    if (Messages* messages = ListFor(*message)) {
        if (!messages->numbers.insert(received.number).second) return;
        messages->list.insert(isLive ? messages->list.end() : messages->list.begin(), message);
    }
    if (IsChatBlocked(message->player_uid)) return;
    if (isLive) RefreshWindow(message->channel_num);
    if (const WeakRef<UIManager> ui = SceneManager::Ins().uiManager) ui->SetChatBtnTxt(message);
}
