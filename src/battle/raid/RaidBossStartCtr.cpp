/*
 * Plays a raid boss's entrance as a chain of awaited routines: DungeonBossAppear resets the
 * widgets, shows the banner, and then hands over to the boss's own animation with its roar. Tweens
 * run beside the routines, so the waits between them set the rhythm. Since Init restores what an
 * entrance changes, the same widgets can serve again and again. The caller's await ends only after
 * the roar, with the camera reset.
 */
#include "battle/raid/RaidBossStartCtr.h"

#include "battle/BattleSceneManager.h"
#include "battle/raid/RaidShake.h"
#include "core/model/RaidBossIds.h"
#include "core/state/DataManager.h"
#include "engine/ui/Fades.h"
#include "shell/services/SoundManager.h"

COMPONENT(RaidBossStartCtr);

void RaidBossStartCtr::OnCreate() {
    Bind(panel, "DungeonBoss");
    Bind(dungeonBossImg, "DungeonBoss/BossImg");
    Bind(dungeonBossImg_wave, "DungeonBoss/BossImg/Wave");
    Bind(dungeonAimDeco, "DungeonBoss/AimDeco");
    Bind(dungeonWarningMark, "DungeonBoss/Danger");
    Bind(dungeonBossText, "DungeonBoss/Label");
    Bind(dungeonLineDeco, "DungeonBoss/Line");
    Bind(shoutEffect, "Shout");
}

void RaidBossStartCtr::Init() {
    panel->SetAlpha(0);
    panel->object().SetActive(false);
    shoutEffect->object().SetActive(false);
    dungeonLineDeco->SetPosition({-200, -525});
    dungeonBossText->SetScale({1, 0});
    // The blinking from ShowBanner lasts 5 seconds, longer than the rest of the banner, and could
    // otherwise overwrite the alpha set next.
    Tweens::KillAllOf(*dungeonWarningMark);
    dungeonWarningMark->SetAlpha(0);
    dungeonBossImg->SetAlpha(0);
    // The start of the swelling copy: ShowBanner enlarges it from 1 to 1.8 while it fades from
    // half to nothing.
    dungeonBossImg_wave->SetAlpha(0.5f);
    dungeonBossImg_wave->object().SetScale(1);
    dungeonAimDeco->SetAlpha(0);
}

Routine RaidBossStartCtr::DungeonBossAppear() {
    constexpr int warningSound = 922036;
    Init();
    const int boss_id = Data().p_guild_raid_boss->raid_boss_id;
    for (const auto& portrait : {dungeonBossImg, dungeonBossImg_wave})
        portrait->SetSprite(std::to_string(boss_id));
    SoundManager::Instance().PlaySFX(warningSound);
    co_await NextFrame();

    // Loops without end, so it has to be killed by hand once the boss has roared.
    Tween slide = MoveXTo(*dungeonLineDeco, 210, 2).Easing(Ease::Linear).Loops(-1);
    co_await ShowBanner();
    // Not awaited: the banner fades while the boss already begins to appear. BossShout switches
    // the panel off after the same 0.3 seconds.
    FadeTo(*panel, 0, 0.3f);
    co_await BossShout(boss_id);
    slide.Kill();
    SceneManager::Ins().CameraReset();
}

Routine RaidBossStartCtr::ShowBanner() {
    panel->object().SetActive(true);
    FadeTo(*panel, 1, 0.3f);
    co_await Seconds(0.2);

    ScaleTo(*dungeonBossText, {1, 1}, 0.3f);
    FadeTo(*dungeonWarningMark, 1, 0.3f);
    FadeTo(*dungeonAimDeco, 1, 0.8f);
    dungeonBossImg->SetAlpha(1);
    // Starts from nothing, so that the portrait springs up to full size with a slight overshoot.
    dungeonBossImg->object().SetScale(0);
    ScaleTo(dungeonBossImg->object(), {1, 1}, 0.3f).Easing(Ease::OutBack);
    co_await Seconds(0.15);

    ScaleTo(dungeonBossImg_wave->object(), {1.8f, 1.8f}, 0.8f);
    FadeTo(*dungeonBossImg_wave, 0, 0.6f);
    co_await Seconds(0.15);

    // Ten half-second runs between full and half strength. The routine does not wait for them; it
    // ends after two seconds.
    FadeTo(*dungeonWarningMark, 0.5f, 0.5f).Loops(10, Loop::PingPong);
    co_await Seconds(2);
}

Routine RaidBossStartCtr::BossShout(int boss_id) {
    const WeakRef<Skeleton> boss = BattleSceneManager::Ins().unitCtr_Monster->skelAni;
    Skeleton::Track& appear = boss->Play("Appear", false);
    // No blending from the pose before, so the entrance starts cleanly at its first frame.
    appear.mix = 0;
    const float appearLength = appear.end;
    // Queued only if this skeleton has such an animation.
    if (boss->data.Find("Idle")) boss->Queue("Idle", true).mix = 0.2f;
    // Made visible only now that Appear is playing, so that the boss is not seen standing in an
    // earlier pose.
    boss->SetAlpha(1);
    co_await Seconds(0.3);
    panel->object().SetActive(false);
    co_await FollowAppear(boss_id, appearLength);
}

/// Shakes the screen in time with the boss's animation: some land heavily before they roar.
Routine RaidBossStartCtr::FollowAppear(int boss_id, float appearLength) {
    // BossShout has already waited 0.3 seconds, which the lengths below take into account. For an
    // animation of 2 seconds, the Wyrm's and the Newt's entrances end after 1.9 seconds in all and
    // the Ogre's after 2.2; the Colossus takes 2 whatever the length. Any other id returns at
    // once, without a roar.
    switch (RaidBoss::Id(boss_id)) {
    case RaidBoss::Wyrm:
        co_await Seconds(0.1);
        Shout(1);
        co_await Seconds(appearLength - 0.5f);
        break;
    case RaidBoss::Newt:
        co_await Seconds(0.6);
        Shout(1);
        co_await Seconds(appearLength - 1);
        break;
    case RaidBoss::Colossus:
        co_await Seconds(0.3);
        // The landing, a short and separate shake before the roar.
        RaidShake(10, 0.1f, 0.9f);
        co_await Seconds(0.4);
        Shout(0.7f);
        co_await Seconds(1);
        break;
    case RaidBoss::Ogre:
        co_await Seconds(0.25);
        RaidShake(70, 0.4f, 0.8f);
        co_await Seconds(0.45);
        Shout(1.2f);
        co_await Seconds(appearLength - 0.8f);
        break;
    }
}

void RaidBossStartCtr::Shout(float seconds) {
    RaidShake(20, seconds, 0.98f);
    // Set before the effect is switched on, so that the particles last as long as the shaking.
    shoutEffect->SetDuration(seconds);
    shoutEffect->object().SetActive(true);
}
