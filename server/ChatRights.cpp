#include "server/ChatRights.h"

#include "core/model/GuildRecords.h"
#include "engine/RandomText.h"
#include "server/Calls.h"
#include "server/ChatService.h"

#include <charconv>

namespace Server {

using Refusal = ChatService::Refusal;

/// The number with which the text begins; 0 without one.
static int LeadingNumber(std::string_view text) {
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

std::string ChatPass(Account& player) {
    Json& own = player.FindOrAddSingleRow("chat");
    if (!own.contains("pass")) own["pass"] = std::to_string(player.uid) + "." + RandomText(32);
    return own["pass"];
}

Account& HolderOf(Accounts& accounts, const std::string& pass) {
    Account& player = accounts.Get(LeadingNumber(pass));
    const Json& given = player["chat"];
    if (given.empty() || given[0].at("pass") != pass) throw Refusal{Refusal::unauthorized};
    return player;
}

/// The guild of a channel; 0 for a channel of the world.
static int GuildOfChannel(std::string_view channel) {
    constexpr std::string_view mark = "_G_";
    const size_t at = channel.find(mark);
    return at == channel.npos ? 0 : LeadingNumber(channel.substr(at + mark.size()));
}

static bool MayEnter(Account& player, const std::string& channel) {
    const int guild = GuildOfChannel(channel);
    return guild == 0 || FindRow(player["guild"], "guild_uid", guild);
}

/// Whether the player may send this. A message must bear the player's own name, and belong to the channel's
/// tab. It is read just as the games will read it.
static bool MaySay(Account& player, const std::string& channel, const std::string& content) {
    constexpr size_t longest = 4096; // everybody in the channel reads it
    if (content.size() > longest) return false;
    const auto message = Model::p_chat_data::FromMessage(content, "");
    const bool isToGuild = GuildOfChannel(channel) != 0;
    if (!isToGuild && Time(player.SingleRow("p_info"), "ban_end_time") > player.now) return false;
    return message && message->player_uid == player.uid &&
           message->player_name == Text(player.SingleRow("p_account"), "nickname") &&
           isToGuild == (message->channel_num == Model::p_chat_data::guildChannelNum);
}

static bool MayAsk(Account& player, const std::string& operation, const Json& form) {
    if (operation == "connect") return form.at("member") == player.SingleRow("p_account").at("player_id");
    if (form.contains("channel") && !MayEnter(player, form.at("channel"))) return false;
    return operation != "send" || MaySay(player, form.at("channel"), form.at("content"));
}

static Json OpenChannelsAmong(Account& player, const Json& polled) {
    Json open = Json::object();
    for (const auto& [channel, last] : polled.items())
        if (MayEnter(player, channel)) open[channel] = last;
    return open;
}

void CheckChatRequest(Account& player, const std::string& operation, Json& form) {
    try {
        if (!MayAsk(player, operation, form)) throw Refusal{Refusal::forbidden};
        if (operation == "poll") form["after"] = OpenChannelsAmong(player, form.at("after"));
    } catch (const std::exception&) { // a form or a message that can't be read
        throw Refusal{Refusal::badRequest};
    }
}

} // namespace Server
