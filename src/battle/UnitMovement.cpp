// Where fighters stand and how they get there. All ways take real time, so that no pause of the game leaves
// one between two places.

#include "battle/UnitCtr.h"
#include "shell/MainSceneState.h"

static constexpr float heroX = -100;
static constexpr float partnerX[] = {-280, -460};
static constexpr float monsterX = 180;
static constexpr float behindScreenX = 1204;

void UnitCtr::Stand(Skeleton& who, Vec2 place) {
    who.object().SetPosition(place);
    who.SetSpeed(1);
    who.Play("Idle", true);
}

void UnitCtr::Run(Skeleton& who) {
    who.SetSpeed(moveSpeed2);
    who.Play("Run", true).mix = 0.2f;
}

void UnitCtr::KillMoves() {
    for (Tween* each : {&tweenerMove, &tweenerMove1, &tweenerMove2}) each->Kill();
}

static Tween Walk(Skeleton& who, float x, float seconds) {
    return MoveXTo(who.object(), x, seconds).Easing(Ease::Linear).InRealTime();
}

void UnitCtr::MonsterMove(float _moveSpeed) {
    if (mainScene.mode == Mode::GuildRaid) return;
    tweenerMove.Kill();
    Stand(*skelAni, {behindScreenX, 0});
    skelAni->SetAlpha(1);
    tweenerMove = Walk(*skelAni, monsterX, _moveSpeed).OnEnd({this, [this] { Post(BATTLE_ATTACK); }});
}

void UnitCtr::PlayerMove(float _moveSpeed, float _moveSpeed2) {
    if (mainScene.mode == Mode::GuildRaid) return;
    moveSpeed = _moveSpeed;
    moveSpeed2 = _moveSpeed2;
    Run(*skelAni);
    for (Skeleton* partner : Partners()) Run(*partner);
}

/// The way out of a cleared stage.
void UnitCtr::NextStageEffect() {
    if (mainScene.IsBattleMode()) return;
    KillMoves();
    object().SetPosition({heroX, 0});
    Run(*skelAni);
    for (Skeleton* partner : Partners()) Run(*partner);
    tweenerMove = Walk(*skelAni, 960, moveSpeed).OnEnd({this, [this] { Post(BOSS_KILL_CHANGE); }});
    tweenerMove1 = Walk(*friendAnimation1, 830, moveSpeed);
    tweenerMove2 = Walk(*friendAnimation2, 700, moveSpeed);
}

void UnitCtr::VectorInit() {
    if (!battle_unit || mainScene.mode == Mode::GuildRaid) return;
    KillMoves();
    skelAni->SetAlpha(1);
    if (!IsHero()) return object().SetPosition({behindScreenX, 0});
    Stand(*skelAni, {heroX, 0});
    friendAnimation2->object().SetPosition({partnerX[1], 0});
    for (size_t i = 0; Skeleton * partner : Partners()) Stand(*partner, {partnerX[i++], 0});
}

Routine UnitCtr::VectorInit(float waitTime) {
    co_await Seconds(waitTime);
    VectorInit();
}

void UnitCtr::DungeonEnd() {
    if (IsHero())
        VectorInit();
    else
        KillMoves(); // the last golem stays where it is
}
