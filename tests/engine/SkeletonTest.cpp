/*
 * Plays a small made-up skeleton and checks what its handlers hear, which animation runs and where
 * the bones are; a last test goes through the game's real figures. The fixture gives the Skeleton
 * its data, and Begin rebuilds it and then adds handlers that write to heard. After plays one
 * frame of the given length and hands over what was heard since the last call.
 */
#include "engine/motion/Skeleton.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/art/Figures.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

// Attack lasts half a second, with Ready at 0.1 and Attack_1 exactly at its end, where it meets
// the completion. Hand rests at x 10, and Reach moves it by 100.
static const char* const file = R"(<skeleton>
  <bone name="Body"><bone name="Hand" at="10 0"/></bone>
  <skin name="Char_2" hat="crown"/>
  <animation name="Idle" length="1"/>
  <animation name="Reach" length="1"><move bone="Hand" x="0 100, 1 100"/></animation>
  <animation name="Attack" length=".5"><event at=".1" name="Ready"/><event at=".5" name="Attack_1"/></animation>
</skeleton>)";

struct SkeletonTest : testing::Test {
    Skeleton& skeleton = World::Scene().NewChild("unit")->Add<Skeleton>();
    std::vector<std::string> heard;

    SkeletonTest() {
        skeleton.data = SkeletonData({"<figure hat='cap' scarf='red'/>"}, file);
        Begin();
    }
    ~SkeletonTest() override { World::Reset(); }

    void Begin() {
        // Rebuild drops the handlers, so they have to be added after it.
        skeleton.Rebuild();
        skeleton.OnEvent(
            Callback<const std::string&>(&skeleton, [&](const std::string& e) { heard.push_back(e); }));
        skeleton.OnComplete(Callback<const std::string&>(
            &skeleton, [&](const std::string& a) { heard.push_back(a + " done"); }));
    }
    std::vector<std::string> After(double seconds) {
        World::StartComponents();
        // The whole time passes in a single frame, so a frame that runs over several events has to
        // report them all, in order.
        Clock::Advance(seconds);
        World::CallEveryFrame();
        return std::exchange(heard, {});
    }
};

TEST_F(SkeletonTest, EventsAndCompletionsComeInOrderAndOnceALoop) {
    skeleton.Play("Attack", true);
    EXPECT_THAT(After(0.2), ElementsAre("Ready"));
    EXPECT_THAT(After(0.2), IsEmpty());
    // From 0.4 to 0.65: the end at 0.5 comes first, then Ready of the next loop at 0.6.
    EXPECT_THAT(After(0.25), ElementsAre("Attack_1", "Attack done", "Ready"));
    // At double speed half a second covers a whole second of the animation, which is two loops.
    skeleton.SetSpeed(2);
    EXPECT_THAT(After(0.5),
                ElementsAre("Attack_1", "Attack done", "Ready", "Attack_1", "Attack done", "Ready"));

    skeleton.SetSpeed(1);
    skeleton.Play("Attack", false).speed = 5;
    EXPECT_THAT(After(0.1), ElementsAre("Ready", "Attack_1", "Attack done"));
    EXPECT_THAT(After(1), IsEmpty());
}

TEST_F(SkeletonTest, AnInterruptedAnimationNeverCompletesAndAQueuedOneWaits) {
    skeleton.Play("Attack", false);
    skeleton.Queue("Idle", true);
    After(0.3);
    EXPECT_EQ(skeleton.Playing(), "Attack");
    EXPECT_THAT(After(0.3), ElementsAre("Attack_1", "Attack done"));
    EXPECT_EQ(skeleton.Playing(), "Idle");
    EXPECT_TRUE(skeleton.Looping());

    skeleton.Play("Attack", false);
    skeleton.Queue("Reach", true);
    After(0.3);
    skeleton.Play("Idle", true); // drops the queued one
    // The strike cut short at 0.3 gives neither Attack_1 nor a completion; what is heard is the
    // end of Idle's own loop of a second.
    EXPECT_THAT(After(1), ElementsAre("Idle done"));
    EXPECT_EQ(skeleton.Playing(), "Idle");

    // A hit that kills: the handler starts another animation, and nothing more is heard of the strike.
    skeleton.OnEvent(Callback<const std::string&>(&skeleton, [&](const std::string& event) {
        heard.push_back(event);
        skeleton.Play("Idle", false);
    }));
    skeleton.Play("Attack", false);
    // The frame runs past Attack_1 at 0.5, but the handler has left Attack at Ready, so the rest
    // of the strike must not be reported.
    EXPECT_THAT(After(0.6), ElementsAre("Ready"));
    EXPECT_THAT(After(1), ElementsAre("Idle done"));

    skeleton.Queue("Reach", false); // nothing to wait for
    EXPECT_EQ(skeleton.Playing(), "Reach");
}

TEST_F(SkeletonTest, BonesBlendOverAndFollowScaleAndFlip) {
    skeleton.data.scale = 0.5f;
    skeleton.flip = true;
    Begin();
    skeleton.Play("Idle", true);
    // 10 from the body, halved by the scale and turned to the other side by flip.
    EXPECT_EQ(skeleton.BonePosition("Hand"), (Vec2{-5, 0}));
    skeleton.Play("Reach", true).mix = 0.4f;
    After(0.2);
    // Halfway through the mix of 0.4 seconds: the hand goes from -5 to -(10 + 100) / 2 = -55, and
    // the middle is -30.
    EXPECT_NEAR(skeleton.BonePosition("Hand")->x, -30, 0.1);
    After(0.2);
    EXPECT_NEAR(skeleton.BonePosition("Hand")->x, -55, 0.1);
    EXPECT_FALSE(skeleton.BonePosition("Tail"));
}

TEST_F(SkeletonTest, ANewStartDropsHandlersAndMissingDataIsHarmless) {
    skeleton.Play("Attack", true);
    skeleton.Rebuild();
    EXPECT_EQ(skeleton.Playing(), "");
    skeleton.Play("Attack", false);
    // Rebuild stopped the animation and dropped the handlers: Attack is started again, but
    // unheard.
    EXPECT_THAT(After(1), IsEmpty());

    const int errors = LoggedErrors();
    skeleton.data = SkeletonData({""}, "");
    EXPECT_FALSE(skeleton.data.HasSkeleton());
    Begin();
    skeleton.Play("Attack", false).mix = 0.2f;
    skeleton.Queue("Idle", true);
    EXPECT_THAT(After(1), IsEmpty());
    EXPECT_EQ(skeleton.Bounds(), Rect());
    EXPECT_EQ(LoggedErrors(), errors);

    // An empty text means no skeleton and is no error, as above; a text that can't be read as one
    // is logged.
    EXPECT_FALSE(SkeletonData({}, "no skeleton").HasSkeleton());
    EXPECT_EQ(LoggedErrors(), errors + 1);
}

TEST_F(SkeletonTest, SkinsRepaintWhatTheyName) {
    const SkeletonPicture hat{.name = "hat"}, scarf{.name = "scarf", .paint = "blue"},
        tail{.name = "tail", .paint = "scarf"}, shoe{.name = "shoe", .paint = "brown"};
    const SkeletonData& data = skeleton.data;
    EXPECT_EQ(data.ContentOf(hat, "default"), "cap");
    EXPECT_EQ(data.ContentOf(hat, "Char_2"), "crown");
    // The figure's own scarf='red' beats the picture's paint, blue. The paint of tail names the
    // scarf and so ends at red too, while shoe finds no entry and keeps its brown.
    EXPECT_EQ(data.ContentOf(scarf, "Char_2"), "red");
    EXPECT_EQ(data.ContentOf(tail, "Char_2"), "red"); // painted as the scarf
    EXPECT_EQ(data.ContentOf(shoe, "Char_9"), "brown");
}

/// The battle would stand still if one were missing.
TEST(FiguresTest, AllFiguresHaveTheAnimationsThatTheGamePlays) {
    Figures::Load(SOURCE_DIR "/content");
    int figures = 0;
    for (const BundleText& asset : Figures::Texts(SOURCE_DIR "/content")) {
        if (!asset.name.ends_with(".atlas.txt") || asset.bundle.empty()) continue;
        const std::string name = asset.name.substr(0, asset.name.find('.'));
        SCOPED_TRACE(asset.bundle + " " + name);
        const SkeletonData data = Figures::Get(name);
        const bool raidBoss = name.starts_with("1812");
        const auto expect = [&](std::initializer_list<const char*> animations) {
            for (const char* animation : animations) EXPECT_TRUE(data.Find(animation)) << animation;
        };
        expect({"Idle", "Die", "Appear"});
        if (raidBoss)
            expect({"Stagger"}); // and those of its own skills
        else
            expect({"Attack", "Idle_Basic", "Run", "Damage", "Level_Up", "2_Music"});
        if (asset.bundle == "Costume") expect({"Attack_Critical"});
        if (asset.bundle == "Unit_Full") { // linked partners differ by more than their colours
            EXPECT_EQ(data.Look("hue", "Char_2"), "");
        }
        for (const char* strike : {"Attack", "Attack_Critical"})
            if (const auto* animation = data.Find(strike)) {
                // Raid bosses strike by their skills: an event would hit twice.
                EXPECT_EQ(animation->events.size(), raidBoss ? 0 : 1);
            }
        ++figures;
    }
    // Keeps the test from passing on an empty or wrong folder, where the loop would check nothing.
    EXPECT_GT(figures, 100);
}
