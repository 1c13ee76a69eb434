#pragma once

#include "guild/GuildPopup.h"
#include "guild/GuildRows.h"
#include "guild/treasure/TreasureItemCtr.h"

/// The guild's treasures, which count for every member. Only those who lead the guild can raise them.
class GuildTreasurePopupCtr : public GuildPopup {
public:
    void OnCreate() override;
    void Open() override;
    /// Raises a treasure by a level, once the player has confirmed it.
    void LevelUp(const Model::p_guild_treasure& treasure, WeakRef<TreasureItemCtr> row);

private:
    void UpdateGuildTreasurePopup();
    void Send(const Model::p_guild_treasure& treasure, WeakRef<TreasureItemCtr> row);
    void OnAnswered(WeakRef<TreasureItemCtr> row, int code);

    WeakRef<Label> flagCountLabel;
    WeakRef<GuildRows> rows;
    std::vector<WeakRef<TreasureItemCtr>> itemList;
};
