/*
 * Checks routines and tweens against a clock that the tests move by hand. The fixture puts two
 * Workers into the scene; a test starts their coroutines or some tweens, and Frames then plays the
 * main loop in steps of a sixtieth of a second. The counters steps and released show how far a
 * coroutine came and whether its frame was destroyed. No real time has to pass.
 */
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Tween.h"
#include "engine/World.h"

#include <gmock/gmock.h>

// A local of this type in a coroutine adds one when the coroutine's frame is destroyed, however
// that comes about. It writes into the Worker, which therefore must outlive the frame.
struct Guard {
    int& released;
    ~Guard() { ++released; }
};

struct Worker : Component {
    int steps = 0;
    int released = 0;
    std::optional<int> answer;

    Routine Tick() {
        Guard guard{released};
        for (;;) {
            ++steps;
            co_await RealSeconds(1);
        }
    }
    Routine HideItself() {
        ++steps;
        object().SetActive(false);
        ++steps;
        co_await NextFrame();
        ++steps;
    }
    enum Way { Answers, Fails, WaitsLong, ConditionFails };
    Task<int> Ask(Way way) {
        Guard guard{released};
        co_await NextFrame();
        if (way == Fails) throw std::runtime_error("as it should");
        if (way == WaitsLong) co_await Until([this] { return steps > 1000; });
        if (way == ConditionFails) co_await Until([]() -> bool { throw std::runtime_error("as it should"); });
        co_return 5;
    }
    Routine WaitFor(Worker* other, Way way) {
        answer = co_await other->Ask(way);
        ++steps;
    }
    Task<int> AskThrough(Worker* other) { co_return (co_await other->Ask(Answers)).value_or(0); }
    Routine WaitThrough(Worker* between, Worker* other) {
        answer = co_await between->AskThrough(other);
        ++steps;
    }
    Routine WaitForEnd(RoutineHandle handle) {
        co_await handle;
        ++steps;
    }
};

struct RoutineTest : testing::Test {
    Worker& worker = World::Scene().NewChild("worker")->Add<Worker>();
    Worker& other = World::Scene().NewChild("other")->Add<Worker>();
    void TearDown() override { World::Reset(); }
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) {
            Clock::Advance(1 / 60.0);
            Routines::Resume();
            Tweens::Advance();
            Routines::ResumeEndOfFrame();
            // Comes last, so that the coroutines and tweens of this frame are done with an object
            // before it is freed.
            World::FreeDestroyed();
        }
    }
};

TEST_F(RoutineTest, TheFirstStepRunsAtOnceAndSecondsDontDrift) {
    worker.Start(worker.Tick());
    EXPECT_EQ(worker.steps, 1);
    Frames(59);
    EXPECT_EQ(worker.steps, 1);
    // Together 36000 frames, or 600 seconds: one step at the start and 600 after it. Were each
    // wait counted from the frame that noticed the end of the last one, rounding to frames could
    // lose steps over so long a time.
    Frames(60 * 600 - 59);
    EXPECT_EQ(worker.steps, 601);
}

TEST_F(RoutineTest, HidingEndsForGoodAndReleasesWhatWasHeld) {
    const RoutineHandle handle = worker.Start(worker.Tick());
    worker.object().SetActive(false);
    EXPECT_EQ(worker.released, 1);
    EXPECT_TRUE(handle.Done());
    worker.Start(worker.Tick()); // quietly refused
    worker.object().SetActive(true);
    Frames(120);
    EXPECT_EQ(worker.steps, 1);

    // The count goes from 1 to 3: the line after SetActive still runs, the one after co_await does
    // not.
    worker.Start(worker.HideItself());
    Frames(2);
    EXPECT_EQ(worker.steps, 3) << "finishes its current step only";
}

TEST_F(RoutineTest, OneThatWaitsGoesOnHoweverTheOtherEnds) {
    worker.Start(worker.WaitFor(&other, Worker::Answers));
    Frames(2);
    EXPECT_EQ(worker.answer, 5);

    const int before = LoggedErrors();
    for (const auto way : {Worker::Fails, Worker::ConditionFails}) {
        worker.Start(worker.WaitFor(&other, way));
        Frames(3);
        EXPECT_EQ(worker.answer, std::nullopt);
    }
    // One step for each of the three ways. The two exceptions reach the log and not the waiter,
    // who sees an empty answer.
    EXPECT_EQ(worker.steps, 3);
    EXPECT_EQ(LoggedErrors(), before + 2);
}

TEST_F(RoutineTest, OneThatWaitsGoesOnWhenTheOtherObjectIsDestroyed) {
    worker.Start(worker.WaitFor(&other, Worker::WaitsLong));
    Frames(3);
    other.object().Destroy(); // its guard and its condition still use it
    Frames(1);
    EXPECT_EQ(worker.answer, std::nullopt);
    EXPECT_EQ(worker.steps, 1);

    Worker& between = World::Scene().NewChild("between")->Add<Worker>();
    Worker& last = World::Scene().NewChild("last")->Add<Worker>();
    // Here Ask runs on last, which stays alive, while between, the middle of the chain, is
    // destroyed. Both its task and the Ask it awaits must end, and worker goes on.
    worker.Start(worker.WaitThrough(&between, &last));
    between.object().Destroy();
    Frames(1);
    EXPECT_EQ(worker.steps, 2);
    EXPECT_EQ(last.released, 1) << "what a destroyed one awaits ends with it";
}

TEST_F(RoutineTest, StoppingAnotherLetsItsWaiterGoOn) {
    RoutineHandle tick = other.Start(other.Tick());
    worker.Start(worker.WaitForEnd(tick));
    Frames(3);
    EXPECT_EQ(worker.steps, 0);
    tick.Stop();
    tick.Stop();
    Frames(1);
    EXPECT_EQ(worker.steps, 1);
    EXPECT_EQ(other.released, 1);
}

TEST_F(RoutineTest, TweensMoveAddUpAndEndOnTime) {
    Object& object = worker.object();
    MoveBy(object, {10, 0}, 1).Easing(Ease::Linear);
    // Both tweens move the same object, so each may add just its own share: after 30 frames x is
    // at 5 of 10 and y has its full 4.
    MoveBy(object, {0, 4}, 0.5f);
    int ended = 0;
    CallAfter(object, 1, Callback<>(&worker, [&] { ++ended; }));
    object.SetActive(false); // tweens of hidden objects go on
    Frames(30);
    EXPECT_NEAR(object.Position().x, 5, 1e-3);
    EXPECT_NEAR(object.Position().y, 4, 1e-3);
    EXPECT_EQ(ended, 0);
    Frames(30);
    EXPECT_NEAR(object.Position().x, 10, 1e-3);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(Tweens::Count(), 0);
}

TEST_F(RoutineTest, CompleteJumpsKillStaysAndLoopsCallBack) {
    Object& object = worker.object();
    int ended = 0, loops = 0;
    const Callback<> end(&worker, [&] { ++ended; });
    Tween complete = MoveTo(object, {8, 8}, 1).OnEnd(end);
    Frames(10);
    complete.Complete();
    EXPECT_EQ(object.Position(), Vec2(8, 8));
    EXPECT_EQ(ended, 1);

    Tween killed = MoveTo(object, {0, 0}, 1).OnEnd(end);
    Tween next = ScaleTo(object, {2, 2}, 1).StartAfter(killed);
    Frames(30);
    killed.Kill();
    const Vec2 left = object.Position();
    Frames(60);
    EXPECT_EQ(object.Position(), left);
    EXPECT_EQ(ended, 1);
    // Kill calls no OnEnd, and a tween that waits for the killed one never starts.
    EXPECT_FALSE(next.Running());

    const WeakRef<Object> other = World::Scene().NewChild("Other");
    next = ScaleTo(object, {2, 2}, 1).StartAfter(MoveTo(*other, {8, 8}, 1));
    other->Destroy();
    Frames(2);
    EXPECT_FALSE(next.Running());

    RotateTo(object, 90, 0.5f)
        .Loops(2, Loop::PingPong)
        .OnLoop(Callback<>(&worker, [&] { ++loops; }))
        .OnEnd(end);
    Frames(30);
    EXPECT_EQ(object.Rotation(), 90);
    Frames(30);
    EXPECT_EQ(object.Rotation(), 0);
    // The turn back counts as a loop too, so OnLoop is heard at 90 and again at 0. OnEnd comes
    // once, and ended was already 1 from Complete.
    EXPECT_EQ(loops, 2);
    EXPECT_EQ(ended, 2);
}

TEST_F(RoutineTest, TweensMayBeEndedFromTheirOwnHandlers) {
    int ended = 0;
    Tween tween;
    const Callback<> end(&worker, [&] {
        ++ended;
        // Complete inside OnLoop calls this handler, which ends the same tween again; that must
        // neither recurse nor count twice. In the second round Kill ends the tween silently, and
        // ended stays 1.
        tween.Kill();
        tween.Complete();
    });
    for (const bool complete : {true, false}) {
        tween = CallAfter(worker, 0.1f, end).OnLoop(Callback<>(&worker, [&] {
            if (complete)
                tween.Complete();
            else
                tween.Kill();
        }));
        Frames(10);
        EXPECT_EQ(ended, 1);
    }
}
