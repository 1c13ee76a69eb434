#pragma once

#include "core/model/Record.h"

namespace Model {

/// The web pages that the game opens.
struct bl_LinkUrlNew {
    COLUMNS(bl_LinkUrlNew,
        (std::string, community_url_jp, Key("cafe_url")) // for every language but zh-TW
        (std::string, community_url_tw, Key("onestore_url"))
        (std::string, playstore_url)
        (std::string, appstore_url))
};

/// One asset bundle to load.
struct bl_assetbundle {
    COLUMNS(bl_assetbundle,
        (int, assetbundle_no)
        (std::string, assetbundle_name)
        (int, version_no))
};

/// One maintenance notice, for one store kind.
struct bl_maintenance {
    COLUMNS(bl_maintenance,
        (int, maintenance_type)
        (DateTime, maintenance_start)
        (DateTime, maintenance_end)
        (int, is_finish)           // 1: the row no longer counts
        (int, is_AD)
        (std::string, store_type)) // name of a State::STORE_TYPE
};

/// The texts of the maintenance and update notices.
struct bl_maintenance_text {
    COLUMNS(bl_maintenance_text,
        (std::string, maintenance)
        (std::string, version_up)
        (std::string, maintenance_before))
};

/// Whether each game server is open.
struct bl_server_state {
    static constexpr std::string_view TableName = "bl_server_state";

    std::vector<int> server_active; // of server 1, 2, ...

    /// Reads the columns "server1_active", "server2_active" and so on, of which the row consists.
    void Complete(const Row& row);
};

/// The time between two uploads of the player's progress. The server sends it with each network check.
struct b_data_save_time {
    int delaytime_sec = 60;
};

/// The outcome of a server call; 1 is success.
struct Return_status {
    int rt_type = 0;
    std::string rt_desc;
};

} // namespace Model
