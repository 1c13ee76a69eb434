/*
 * Shows the guild's current boss, as p_guild_raid_boss has it: SetBossInfo fills the box, and two
 * free functions put the boss or its background on a sprite of the caller's.
 */
#include "guild/raid/RaidBossBox.h"

#include "core/Lookup.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "guild/raid/RaidRules.h"
#include "shell/services/LoadAssetBundle.h"

COMPONENT(RaidBossBox);

void RaidBossBox::OnCreate() {
    Bind(bossIcon, "Icon");
    Bind(bossNameTxt, "Name");
    Bind(bossHpTxt, "Hp");
    Bind(bossHpBar, "HpBar/Bar");
}

void RaidBossBox::SetBossInfo() {
    const Model::p_guild_raid_boss& boss = *Data().p_guild_raid_boss;
    bossIcon->SetSprite(std::to_string(boss.raid_boss_id) + "_boss");
    // Without a table row the label keeps the text it had.
    if (const auto row = Raid::BossRow()) bossNameTxt->SetText(Message::GetMessage(row->raid_boss_name_tk));

    // The fill is a fraction, so the text multiplies it by 100: 0.5 reads as 50.00%.
    const float fill = Num::FillOf(boss.hp, boss.maxHp, 10'000);
    bossHpTxt->SetText("[000000]" + Num::MarkNum(boss.hp) + "/" + Num::MarkNum(boss.maxHp) + "[FF2626](" +
                       Num::Fixed(fill * 100, 2) + "%)");
    bossHpBar->SetFill(fill);
}

// One id names both the atlas and the sprite: 7 takes sprite 7 from 7Atlas.
static void ShowBundled(Sprite& sprite, const std::string& bundle, int id) {
    sprite.SetAtlas(LoadAssetBundle::Ins().GetAtlas(bundle, std::to_string(id) + "Atlas"));
    sprite.SetSprite(std::to_string(id));
}

void ShowRaidBoss(Sprite& sprite) {
    ShowBundled(sprite, "GuildRaidBoss", Data().p_guild_raid_boss->raid_boss_id);
}

void ShowRaidBackground(Sprite& sprite) {
    // The background has an id of its own, found through the boss's row.
    const auto raid_data = FindOne(Data().r_guild_raid_list, &Model::r_guild_raid::raid_boss,
                                   Data().p_guild_raid_boss->raid_boss_id);
    ShowBundled(sprite, "GuildRaidLobby", raid_data->lobby_background);
}
