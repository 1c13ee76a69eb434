// Where fighters stand and how they get there. All walks below run in real time, so that no pause of the
// game leaves a fighter between two positions.

#include "battle/HeroCtr.h"
#include "shell/MainSceneState.h"

static constexpr float heroX = -100;
static constexpr float partnerX[] = {-280, -460};
static constexpr float monsterX = 180;
static constexpr float behindScreenX = 1204;

void UnitCtr::ShowIdleAt(Skeleton& who, Vec2 position) {
    who.object().SetPosition(position);
    who.SetSpeed(1);
    who.Play("Idle", true);
}

static Tween Walk(Skeleton& who, float x, float seconds) {
    return MoveXTo(who.object(), x, seconds).Easing(Ease::Linear).InRealTime();
}

void UnitCtr::KillMoves() {
    for (Tween* each : {&tweenerMove, &tweenerMove1, &tweenerMove2}) each->Kill();
}

void UnitCtr::VectorInit() {
    if (mainScene.mode == Mode::GuildRaid) return;
    KillMoves();
    skelAni->SetAlpha(1);
    ResetPositions();
}

Routine UnitCtr::VectorInit(float waitTime) {
    co_await Seconds(waitTime);
    VectorInit();
}

void UnitCtr::EndVectorInit() {
    if (cVectorInit.Done()) return;
    cVectorInit.Stop();
    VectorInit();
}

// ---- the opponent

void UnitCtr::ResetPositions() { object().SetPosition({behindScreenX, 0}); }

void UnitCtr::MonsterMove(float _moveSpeed) {
    if (mainScene.mode == Mode::GuildRaid) return;
    EndVectorInit();
    tweenerMove.Kill();
    ShowIdleAt(*skelAni, {behindScreenX, 0});
    skelAni->SetAlpha(1);
    tweenerMove = Walk(*skelAni, monsterX, _moveSpeed).OnEnd({this, [this] { Post(BATTLE_ATTACK, this); }});
}

/// Called at the end of a dungeon run: the last golem stays where it is.
void UnitCtr::DungeonEnd() { KillMoves(); }

// ---- the hero and its partners

void HeroCtr::ResetPositions() {
    ShowIdleAt(*skelAni, {heroX, 0});
    friendAnimation2->object().SetPosition({partnerX[1], 0});
    for (size_t i = 0; Skeleton * partner : Partners()) ShowIdleAt(*partner, {partnerX[i++], 0});
}

void HeroCtr::Run() {
    for (Skeleton* each : Side()) {
        each->SetSpeed(moveSpeed2);
        each->Play("Run", true).mix = 0.2f;
    }
}

void HeroCtr::PlayerMove(float _moveSpeed, float _moveSpeed2) {
    if (mainScene.mode == Mode::GuildRaid) return;
    EndVectorInit();
    moveSpeed = _moveSpeed;
    moveSpeed2 = _moveSpeed2;
    Run();
}

/// Lets the hero and its partners run out of a cleared stage.
void HeroCtr::NextStageEffect() {
    if (mainScene.mode != Mode::Stage) return;
    KillMoves();
    object().SetPosition({heroX, 0});
    Run();
    tweenerMove = Walk(*skelAni, 960, moveSpeed).OnEnd({this, [this] { Post(BOSS_KILL_CHANGE, this); }});
    tweenerMove1 = Walk(*friendAnimation1, 830, moveSpeed);
    tweenerMove2 = Walk(*friendAnimation2, 700, moveSpeed);
}
