/*
 * Asks the server for a guild's events and turns each into a line of text with its local time in
 * front. An event's type chooses both the message and the table in which its values are looked up;
 * the member's name is put in last.
 */
#include "guild/lobby/GuildHistoryFeed.h"

#include "core/Lookup.h"
#include "core/state/Message.h"
#include "guild/GuildRules.h"
#include "net/DataUpdateManager.h"

COMPONENT(GuildHistoryFeed);
COMPONENT(GuildHistoryItemCtr);

void GuildHistoryFeed::OnCreate() { Bind(rows, "Log/Scrollview"); }

void GuildHistoryFeed::HistoryUpdate(int guild_uid) {
    // The exchange stores the new guild and returns the old one, so a repeated call for the same
    // guild leaves the rows alone.
    if (std::exchange(shownGuild, guild_uid) != guild_uid) rows->Clear();
    DataUpdateManager::Ins().GuildHistory(guild_uid, {this, &GuildHistoryFeed::GuildHistoryUpdate});
}

void GuildHistoryFeed::GuildHistoryUpdate(std::optional<Model::List<Model::p_guild_history>> history) {
    // A lost request is passed over in silence, and the rows already there stay.
    if (!history) return;
    const auto shown = rows->Show<GuildHistoryItemCtr>(history->size());
    for (size_t i = 0; i < shown.size(); ++i) shown[i]->Init(*(*history)[i]);
}

/// The values for "#value1" and "#value2" in an event's text; "?" for what the tables don't have.
static std::vector<std::string> ValuesOfEvent(const Model::p_guild_history& event) {
    using enum Model::GUILD_HISTORY_EVENT;
    // What this id refers to depends on the type: a treasure, a mission or a product.
    const int id = event.event_value1;
    switch (event.event_type) {
    case TREASURE_LEVEL_UP: {
        const auto treasure =
            FindFirst(Data().p_guild_treasure_list, &Model::p_guild_treasure::treasure_uid, id);
        return {treasure ? Message::GetMessage(Guilds::TreasureRow(*treasure)->treasure_name_tk) : "?",
                std::to_string(event.event_value2)};
    }
    case GUILD_MISSION: {
        const auto mission = FindFirst(Data().r_guild_mission_list, &Model::r_guild_mission::mission_id, id);
        return {mission ? Message::GetMessage(mission->mission_name_tk) : "?"};
    }
    case EXPEDITION:
    case EXPEDITION_SUPPORT: {
        const auto job = FindFirst(Data().r_guild_product_list, &Model::r_guild_product::product_id, id);
        // The product's name comes second, so it fills "#value2".
        return {"", job ? Message::GetMessage(job->product_name_tk) : "?"};
    }
    default:
        return {};
    }
}

void GuildHistoryItemCtr::Init(const Model::p_guild_history& event) {
    constexpr std::string_view name = "#value"; // the member's name, once the numbered ones are filled in
    // The type's number is part of the key: type 3 reads "GUILD_HISTORY_TXT_3". The numbered
    // values must go in first, because "#value" is also the start of "#value1" and replacing it
    // early would leave a stray "1".
    std::string text = Message::GetMessage("GUILD_HISTORY_TXT_" + std::to_string(int(event.event_type)),
                                           ValuesOfEvent(event));
    // The search goes on behind the inserted name, so a nickname that itself contains "#value"
    // cannot keep the loop going for ever.
    for (size_t at = text.find(name); at != text.npos; at = text.find(name, at + event.nick_name.size()))
        text.replace(at, name.size(), event.nick_name);
    historyLabel->SetText(LocalTime(event.time).Text("[yyyy-M-d H:m:s]") + text);
}
