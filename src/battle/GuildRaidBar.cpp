// The stage bar in the guild raid: the boss's hit points, its skills and the time left.

#include "battle/BattleSceneManager.h"
#include "battle/ClockText.h"
#include "battle/StageInfoCtr.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "engine/ui/Fades.h"
#include "shell/MainSceneState.h"
#include "shell/SceneManager.h"

/// The seconds that options add to the raid.
static int MoreTime() {
    return Num::OptionValueConversionInt(Common::OptionValueSum(State::OPTION::GUILDRAID_TIME_UP));
}

void StageInfoCtr::GuildRaidJoin(std::shared_ptr<Model::r_guild_raid_boss> boss) {
    r_guild_raid_boss = boss;
    ShowStage(false);
    const int seconds = 50 + MoreTime();
    labelGuildRaidTime->SetText(std::to_string(seconds / 60) + ":" + std::to_string(seconds % 60));
    spriteGuildBossIcon->SetSprite(std::to_string(boss->raid_boss_id));
    // Two skills have a second icon, which fills up while they cool down.
    const int skills[] = {boss->skill_1, boss->skill_2, boss->skill_3,
                          boss->skill_2, boss->skill_4, boss->skill_4};
    for (int i = 0; i < 6; ++i) spriteGuildBossSkillIcon[i]->SetSprite(std::to_string(skills[i]));
    labelSkillStack->SetText("");
    const Model::p_guild_raid_boss& now = *DataManager::Ins().p_guild_raid_boss;
    GuildRaidBossHpInfoUpdate(now.hp, now.maxHp);
    const auto closed = [this] {
        goGuildRaid->SetActive(true);
        Post(GUILDRAID_BATTLE_MAP_CHANGE, {r_guild_raid_boss});
    };
    Curtain({this, closed}, {this, [this] { Post(GUILDRAID_BATTLE_MAP_CHANGE_COMPLETE); }});
}

void StageInfoCtr::GuildRaidEnd() {
    goGuildRaid->SetActive(false);
    const auto closed = [this] {
        ShowStage(true);
        SceneManager::Ins().SetClickPrevention(true); // until the raid's lobby stands again
        mainScene.isGuildRaid = false;
        Post(GUILDRAID_BATTLE_END_MAP_CHANGE, {DataManager::Ins().p_stage->continent_id});
    };
    Curtain({this, closed}, {this, [this] { Post(GUILDRAID_BATTLE_END_MAP_CHANGE_COMPLETE); }});
}

Routine StageInfoCtr::GuildRaidBossTime() {
    const auto raid = Only(DataManager::Ins().r_guild_raid_list, [this](const Model::r_guild_raid& each) {
        return each.raid_boss == r_guild_raid_boss->raid_boss_id;
    });
    for (int left = raid->battle_time + MoreTime(); left >= 0; --left) {
        labelGuildRaidTime->SetText(ClockText(left));
        co_await Seconds(1);
    }
    Post(GUILDRAID_BOSS_LASTATTACK);
}

void StageInfoCtr::GuildRaidBossHpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp) {
    const BigInteger parts = hp <= 0 ? 0 : std::min<BigInteger>(hp * 10000 / maxHp, 10000);
    const float share = float(int(parts)) * 0.0001f;
    const bool isWhole = parts == 0 || parts == 10000;
    labelGuildBossHp->SetText("[000000]" + Num::MarkNum(hp) + "/" + Num::MarkNum(maxHp) + "[ff2626](" +
                              Num::Fixed(share * 100, isWhole ? 0 : 2) + "%)");
    spriteGuildBossHp->SetFill(share);
}

/// Told once a second how much of the cool-down is left.
void StageInfoCtr::CoolDown(Sprite& icon, Tween& tween, float share) {
    tween.Kill();
    if (share > icon.Fill() || share >= 1) icon.SetFill(1);
    if (share < 1) tween = FillTo(icon, share, 1).InRealTime();
}
