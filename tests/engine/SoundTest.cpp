/*
 * Checks sounds both as samples straight from the synthesizer and as what OpenAL would play. For
 * the latter the fixture makes OpenAL write a wave file; Hear runs frames until that file has
 * grown and measures the newest part. Clips become ready some time after they are read, so a test
 * waits with Await before it listens. The last tests run the App with a minimized window and look
 * up the sounds named in the source code.
 */
#include "engine/App.h"
#include "engine/File.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Sounds.h"
#include "engine/sound/Speaker.h"

#include <SDL.h>
#include <TempFolder.h>
#include <al.h>
#include <gmock/gmock.h>
#include <regex>
#include <set>
#include <thread>

static float Loudest(const std::vector<int16_t>& samples, size_t from, size_t to) {
    int loudest = 0;
    // The sample is widened to int first, so even -32768 has an absolute value and gives 1. An
    // empty range gives 0.
    for (size_t i = from; i < to; ++i) loudest = std::max(loudest, std::abs(samples[i]));
    return float(loudest) / 32768;
}

TEST(SynthSoundTest, PlaysNotesInTheirTimeAndLoopsWithoutAGap) {
    const auto half = size_t(SynthSound::Rate); // samples of half a second, both sides
    const auto sound =
        SynthSound::Read("<sound beat='.5'><part notes='- C5+E5 -' volume='.3'/></sound>")->Synthesize();
    EXPECT_EQ(Loudest(sound, 0, half), 0);
    EXPECT_GT(Loudest(sound, half, 2 * half), 0.3);
    // The last beat is a rest from second 1 on; the check starts at 1.25 to let the notes fade.
    EXPECT_EQ(Loudest(sound, 2 * half + half / 2, sound.size()), 0);

    const auto loop =
        SynthSound::Read("<sound beat='.5' loop='1'><part notes='- - - C5' fade='1.2'/></sound>");
    // Four beats of 0.5 seconds. The last note fades for longer than its beat, but that adds no
    // length: its tail is laid over the start, where the first eighth of a second must be audible.
    EXPECT_FLOAT_EQ(loop->Length(), 2);
    EXPECT_GT(Loudest(loop->Synthesize(), 0, half / 4), 0.01); // what rings on past the end
}

/// Lets OpenAL write to a file what it would play.
struct SoundTest : testing::Test {
    static inline const TempFolder folder;

    static void SetUpTestSuite() {
        // The settings have to be in the environment before OpenAL opens its device, so they are
        // made once, ahead of the first test.
        const auto settings = folder.path / "alsoft.conf";
        WriteFile(settings, "sample-type = int16\nchannels = stereo\n[wave]\nfile = " +
                                (folder.path / "heard.wav").string() + "\n");
        setenv("ALSOFT_CONF", settings.c_str(), 1);
        setenv("ALSOFT_DRIVERS", "wave", 1);
    }
    ~SoundTest() override { World::Reset(); }

    SoundSource& source = World::Scene().NewChild("music")->Add<SoundSource>();

    /// Waits until a clip is made: a source that plays it is silent until then.
    static void Await(const SoundClip& clip) {
        while (!clip.Ready()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    /// Lets a tenth of a second pass and returns how loud the second half of it was.
    static float Hear() {
        const size_t before = Heard().size();
        for (int wait = 0; wait < 500 && Heard().size() < before + 10000; ++wait) {
            World::StartComponents();
            World::CallEveryFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        const std::vector<int16_t> heard = Heard();
        return Loudest(heard, std::min(before + 5000, heard.size()), heard.size());
    }

    /// The samples that OpenAL has written, left and right alternately.
    static std::vector<int16_t> Heard() {
        const std::string file = ReadFile(folder.path / "heard.wav").value_or("");
        // The header of the wave file is counted as samples too. That does no harm, as callers
        // look just at what came after an earlier size.
        std::vector<int16_t> samples(file.size() / 2);
        if (!samples.empty()) std::memcpy(samples.data(), file.data(), samples.size() * 2);
        return samples;
    }
};

TEST_F(SoundTest, SoundsAreHeardOverEachOtherUntilTheirObjectIsDestroyed) {
    source.Play(); // there is no clip
    source.clip = SoundClip::Read("<sound><part notes='A4:4' beat='.05' volume='.3'/></sound>");
    source.loop = true;
    source.Play();
    Await(*source.clip);
    // This Hear gives the new sound time to reach the file; the next one measures it.
    Hear();
    const float alone = Hear();
    EXPECT_NEAR(alone, 0.3, 0.05);
    const auto higher = SoundClip::Read("<sound><part notes='A5:8' beat='.1' volume='.3'/></sound>");
    source.PlayOnce(higher);
    Await(*higher);
    Hear();
    EXPECT_GT(Hear(), alone + 0.1);
    source.SetVolume(0.1f);
    Hear();
    // At volume 0.1 even both notes together, 0.3 + 0.3, come to 0.06.
    EXPECT_LT(Hear(), 0.1);
    source.object().Destroy();
    Hear();
    EXPECT_LT(Hear(), 0.001); // OpenAL dithers
}

TEST_F(SoundTest, AnEndInMidSwingDoesNotClick) {
    // Right follows a quarter of a swing after left: one of them is always far from the middle.
    source.clip = SoundClip::Read("<sound><part notes='A2' beat='9' pan='-1'/>"
                                  "<part notes='- A2:4000' beat='.00227' pan='1'/></sound>");
    source.Play();
    Await(*source.clip);
    Hear();
    EXPECT_GT(Hear(), 0.4);
    const size_t before = Heard().size();
    source.object().Destroy();
    Hear();
    EXPECT_LT(Hear(), 0.001);
    const std::vector<int16_t> heard = Heard();
    int jump = 0;
    // Two back is the previous sample of the same side. A sound cut off in mid-swing would fall by
    // many thousands in one step; 1500 of 32768 leaves room for a quick fade.
    for (size_t i = before; i < heard.size(); ++i) jump = std::max(jump, std::abs(heard[i] - heard[i - 2]));
    EXPECT_LT(jump, 1500);
}

/// Minimizes the window, brings it back and ends the program.
struct Minimizer : Component {
    // Must be set before OnStart runs, and the vector must outlive the run of the App.
    std::vector<float>* volumes;

    void OnStart() override {
        App::OnPause({this, &Minimizer::OnPause});
        Report(SDL_WINDOWEVENT_MINIMIZED);
    }
    void OnPause(bool paused) {
        // Read inside the handler, so the volume has to change before handlers are called. Pausing
        // leads to restoring and that to quitting, which drives the test on without a user.
        alGetListenerf(AL_GAIN, &volumes->emplace_back());
        if (paused)
            Report(SDL_WINDOWEVENT_RESTORED);
        else
            App::Quit();
    }
    static void Report(SDL_WindowEventID what) {
        SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = Uint8(what)}};
        SDL_PushEvent(&event);
    }
};

TEST_F(SoundTest, NothingIsHeardOfAMinimizedWindow) {
    ASSERT_TRUE(Speaker::Works());
    std::vector<float> volumes;
    World::Persistent().NewChild("minimizer")->Add<Minimizer>().volumes = &volumes;
    std::filesystem::current_path(SOURCE_DIR);
    App::Run({.offscreen = true, .data = folder.path}, "../tests/scenes/First", "");
    EXPECT_THAT(volumes, testing::ElementsAre(0, 1, 1)); // the last one at the end
}

/// The numbers of music and effects, wherever the code has one.
static std::set<std::string> SoundsInCode() {
    // Six digits on their own, such as 921001 or 922001; a longer number doesn't match.
    const std::regex number(R"(\b92[12]\d{3}\b)");
    std::set<std::string> sounds;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_DIR "/src")) {
        if (!file.is_regular_file()) continue;
        const std::string code = ReadFile(file.path()).value();
        sounds.insert(std::sregex_token_iterator(code.begin(), code.end(), number), {});
    }
    return sounds;
}

TEST_F(SoundTest, AllSoundsThatTheGameAsksForAreThere) {
    Sounds::Load(SOURCE_DIR "/content");
    const int errors = LoggedErrors();
    const std::set<std::string> sounds = SoundsInCode();
    EXPECT_TRUE(sounds.contains("921001") && sounds.contains("922001")) << "the pattern finds none any more";
    for (const std::string& name : sounds) {
        const auto clip = Sounds::Get(name);
        ASSERT_TRUE(clip) << name;
        EXPECT_GT(clip->Length(), 0.1) << name;
    }
    EXPECT_EQ(LoggedErrors(), errors);
    EXPECT_FALSE(Sounds::Get("1"));
    EXPECT_FALSE(SoundClip::Read("no sound"));
}
