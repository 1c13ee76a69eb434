/*
 * Shows the state of a guild raid from events alone, once SetBoss has filled in the boss's icons
 * and hit points. The end of the entrance starts a countdown routine, which posts
 * GUILDRAID_BOSS_LASTATTACK when it runs out; that event, or the end of the battle, stops the
 * routine. Cool-down events carry the share still left, and CoolDown turns them into a smooth
 * motion of the dark icons. SetBoss has to come before the countdown, which reads the stored boss.
 */
#include "battle/raid/GuildRaidBar.h"

#include "battle/OptionRules.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/ui/Fades.h"
#include "shell/widgets/Countdown.h"

COMPONENT(GuildRaidBar);

void GuildRaidBar::OnCreate() {
    Bind(labelTime, "Time/Label");
    Bind(spriteBossIcon, "Hp/Sprite");
    Bind(labelHp, "Hp/Label");
    Bind(spriteHp, "Hp/ProgressBar/ForeSprite");
    const WeakRef<Object> skills = Find("Hp/Skill");
    for (int i = 0; i < 6; ++i) spriteGuildBossSkillIcon[i] = skills->Child(i)->Get<Sprite>();
    // The stack number sits on the fifth icon, which SetBoss gives to skill_4, the skill whose
    // dark cover is the sixth.
    labelSkillStack = skills->Child(4)->Find("Label")->Get<Label>();
    EventManager::Ins().AddListener({GUILDRAIDBOSS_HP_UPDATE, GUILDRAID_APPEAR_EFFECT_END,
                                     GUILDRAID_BOSS_LASTATTACK, GUILDRAID_BATTLE_END,
                                     GUILDRAIDBOSS_SKILL_COOL, GUILDRAIDBOSS_BERSERKER_SKILL_COOL},
                                    {this, &GuildRaidBar::OnEvent});
}

void GuildRaidBar::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case GUILDRAIDBOSS_HP_UPDATE:
        GuildRaidBossHpInfoUpdate(parameters[0].Big(), parameters[1].Big());
        break;
    case GUILDRAID_APPEAR_EFFECT_END:
        // Without this, a countdown still under way would go on writing to the same label beside
        // the new one.
        cGuildRaidBossTime.Stop();
        cGuildRaidBossTime = Start(GuildRaidBossTime());
        break;
    case GUILDRAID_BOSS_LASTATTACK:
    case GUILDRAID_BATTLE_END:
        // Keeps the time shown as it is, and keeps a battle that ended early from still announcing
        // a last attack.
        cGuildRaidBossTime.Stop();
        break;
    case GUILDRAIDBOSS_SKILL_COOL:
        // Icon 3 is the dark cover of skill_2, as laid out in SetBoss.
        CoolDown(*spriteGuildBossSkillIcon[3], tweener3, parameters[0].Float());
        break;
    case GUILDRAIDBOSS_BERSERKER_SKILL_COOL:
        CoolDown(*spriteGuildBossSkillIcon[5], tweener4, parameters[0].Float());
        // Without a stack the label keeps the empty text from SetBoss rather than showing 0.
        if (const int stack = parameters[1].Int(); stack >= 1)
            labelSkillStack->SetText(std::to_string(stack));
        break;
    default:
        break;
    }
}

/// The seconds that options add to the raid.
static int MoreTime() { return PointsOf(State::OPTION::GUILDRAID_TIME_UP); }

void GuildRaidBar::SetBoss(std::shared_ptr<Model::r_guild_raid_boss> boss) {
    r_guild_raid_boss = boss;
    const int seconds = 50 + MoreTime();
    labelTime->SetText(std::to_string(seconds / 60) + ":" + std::to_string(seconds % 60));
    spriteBossIcon->SetSprite(std::to_string(boss->raid_boss_id));
    // Two skills have a second, dark icon over the first, which shrinks while they cool down.
    const int skills[] = {boss->skill_1, boss->skill_2, boss->skill_3,
                          boss->skill_2, boss->skill_4, boss->skill_4};
    for (int i = 0; i < 6; ++i)
        spriteGuildBossSkillIcon[i]->SetSprite(skills[i] ? std::to_string(skills[i]) : "");
    labelSkillStack->SetText("");
    const Model::p_guild_raid_boss& now = *Data().p_guild_raid_boss;
    // Fills the bar from the stored boss at once, so that it need not wait for the first
    // GUILDRAIDBOSS_HP_UPDATE.
    GuildRaidBossHpInfoUpdate(now.hp, now.maxHp);
}

Routine GuildRaidBar::GuildRaidBossTime() {
    const auto raid =
        FindOne(Data().r_guild_raid_list, &Model::r_guild_raid::raid_boss, r_guild_raid_boss->raid_boss_id);
    // Zero is shown for a full second too: a total of 60 seconds counts from 60 to 0, and the last
    // attack is announced after 61 waits.
    for (int left = raid->battle_time + MoreTime(); left >= 0; --left) {
        labelTime->SetText(ClockText(left));
        co_await Seconds(1);
    }
    Post(GUILDRAID_BOSS_LASTATTACK, this);
}

void GuildRaidBar::GuildRaidBossHpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp) {
    const float fill = Num::FillOf(hp, maxHp, 10'000);
    // Decimals are dropped only at the two ends: half the hit points read "50.00%", all of them
    // "100%", and a fallen boss "0%".
    const bool isWhole = hp <= 0 || fill == 1; // a boss that still stands has "0.00%", not "0%"
    labelHp->SetText("[000000]" + Num::MarkNum(hp) + "/" + Num::MarkNum(maxHp) + "[ff2626](" +
                     Num::Fixed(fill * 100, isWhole ? 0 : 2) + "%)");
    spriteHp->SetFill(fill);
}

/// Lets an icon run down within a second to the share of the cool-down that is left; the next call comes by
/// then.
void GuildRaidBar::CoolDown(Sprite& icon, Tween& tween, float share) {
    // The previous run would otherwise go on changing the same fill.
    tween.Kill();
    // A share above the present fill means that the cool-down has started over. With the icon at
    // 0.4 and a share of 0.9, it jumps to full and then runs down to 0.9; with a share of 1, it
    // stays full.
    if (share > icon.Fill() || share >= 1) icon.SetFill(1);
    if (share < 1) tween = FillTo(icon, share, 1).InRealTime();
}
