#include "ShellTest.h"
#include "core/state/ClickBlock.h"

#include "engine/motion/Particles.h"
#include "engine/ui/Panel.h"
#include "shell/MainSceneState.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

using testing::ElementsAre;

/// A screen that is on the back key's list from its opening until it is closed.
struct OpenScreen : Component {
    std::vector<std::string>* closed;
    void Open() { SceneManager::Ins().BackButtonList.Add({this, &OpenScreen::Close}); }
    void Close() {
        closed->push_back(object().name);
        SceneManager::Ins().BackButtonList.Remove({this, &OpenScreen::Close});
    }
};

struct SceneManagerTest : ShellTest {
    std::vector<std::string> closed;
    OpenScreen& Make(const char* name) {
        auto& screen = World::Scene().NewChild(name)->Add<OpenScreen>();
        screen.closed = &closed;
        return screen;
    }
    bool AsksToQuit() { return bool(World::Find("PF_CommonMsg_GameQuit")); }
};

TEST_F(SceneManagerTest, TheBackKeyClosesTheNewestScreenAndThenAsksToQuit) {
    OpenScreen &first = Make("first"), &second = Make("second");
    first.Open();
    second.Open();
    first.Open(); // again: now it is the newest
    Make("gone").Open();
    World::Find("gone")->Destroy();
    for (int i = 0; i < 2; ++i) PressBack();
    EXPECT_THAT(closed, ElementsAre("first", "second"));
    EXPECT_FALSE(AsksToQuit());
    PressBack();
    EXPECT_TRUE(AsksToQuit());
    PressBack();
    EXPECT_FALSE(AsksToQuit());
}

TEST_F(SceneManagerTest, TheBackKeyClosesWhatLiesInFrontBeforeWhatHasOpenedBehindIt) {
    PopupManager::Ins().PopupCommonMsg("in front", {});
    Make("behind").Open();
    PressBack();
    EXPECT_FALSE(World::Find("PF_CommonMsg"));
    EXPECT_THAT(closed, ElementsAre());
}

TEST_F(SceneManagerTest, TheBackKeyDoesNothingWhileItIsSwitchedOffOrClicksAreBlocked) {
    SceneManager& scene = SceneManager::Ins();
    std::optional<ClickBlock> clicks;
    const std::pair<std::function<void(bool)>, const char*> blocks[] = {
        {[&](bool on) { scene.BackKeyStateChange(!on); }, "switched off"},
        {[&](bool on) { on ? void(clicks.emplace()) : clicks.reset(); }, "clicks blocked"},
        {[&](bool on) { mainScene.isSavingOn = on; }, "power-saving screen"},
    };
    for (const auto& [block, name] : blocks) {
        block(true);
        PressBack();
        EXPECT_FALSE(AsksToQuit()) << name;
        block(false);
    }
    PressBack();
    EXPECT_TRUE(AsksToQuit());
}

TEST_F(SceneManagerTest, AnIdlePartnerIsAskedToSpeakOnceUntilItsVoiceHasEnded) {
    int asked = 0;
    bool answers = false;
    auto& listener = World::Scene().NewChild("listener")->Add<CallRecorder>();
    for (const EVENT_TYPE type : {PLAY_FRIEND_SOUND_1, PLAY_FRIEND_SOUND_2})
        EventManager::Ins().AddListener(type, {&listener, [&](EVENT_TYPE, Component*, const Parameters&) {
                                                   ++asked;
                                                   mainScene.isSpeaking = answers;
                                               }});
    OpenScreen& screen = Make("screen");
    Frames(20 * 60);
    EXPECT_GE(asked, 2) << "nobody was there to speak";
    answers = true;
    Frames(10 * 60);
    const int before = asked;
    Frames(20 * 60);
    EXPECT_EQ(asked, before);

    mainScene.isSpeaking = false;
    SceneManager::Ins().voiceCorutineStop();
    Frames(4 * 60);
    screen.Open(); // no voices behind a screen
    Frames(10 * 60);
    EXPECT_EQ(asked, before);
    screen.Close();
    Frames(4 * 60);
    mainScene.isSavingOn = true; // nor behind the power-saving screen
    Frames(10 * 60);
    EXPECT_EQ(asked, before);
    mainScene.isSavingOn = false;
    Frames(10 * 60);
    EXPECT_EQ(asked, before + 1);
}

TEST_F(SceneManagerTest, AShakeThrowsTheCameraToAndFroAndLeavesItWhereItWas) {
    SceneManager& scene = SceneManager::Ins();
    Object& camera = scene.camera->object();
    scene.Camera_Shake(20, 0.7f, SceneManager::Horizontal, 0.9f);
    float least = 0, most = 0;
    for (int i = 0; i < 60; ++i) {
        Frames(1);
        least = std::min(least, camera.Position().x);
        most = std::max(most, camera.Position().x);
        EXPECT_EQ(camera.Position().y, 0);
    }
    EXPECT_GT(most, 10);
    EXPECT_LT(least, -10);
    EXPECT_NEAR(camera.Position().x, 0, 0.01f);

    scene.Camera_Shake(20, 0.7f, SceneManager::Both, 0.98f);
    Frames(3);
    scene.CameraReset();
    EXPECT_EQ(camera.Position(), Vec2());
}

TEST_F(SceneManagerTest, ATouchOnACommonPopupShows) {
    ShowMessage("GAME_QUIT_TITLE");
    Input::Press({0, 0});
    Frames(1);
    EXPECT_GT(World::Find("PF_TouchEffect")->Get<Particles>()->SortingOrder(),
              World::Find("PF_CommonMsg")->Get<Panel>()->SortingOrder());
    Input::Release({0, 0});
}

TEST_F(SceneManagerTest, ATouchLeavesAnEffectForASecond) {
    const auto effects = [] {
        int shown = 0;
        for (int i = 0; i < SceneManager::Ins().object().ChildCount(); ++i) {
            const auto child = SceneManager::Ins().object().Child(i);
            shown += child->name == "PF_TouchEffect" && child->Active();
        }
        return shown;
    };
    for (const Vec2 point : {Vec2{100, 200}, Vec2{-300, -400}}) {
        Input::Press(point);
        Frames(1);
        Input::Release(point);
        EXPECT_EQ(World::Find("PF_TouchEffect")->Active(), true);
        Frames(1);
    }
    EXPECT_EQ(effects(), 2);
    Frames(70);
    EXPECT_EQ(effects(), 0);
}

TEST_F(SceneManagerTest, TimesHaveTwoDigitsOrMore) {
    EXPECT_EQ(SceneManager::GetTimeString(1.9, 5, 9), "01:05:09");
    EXPECT_EQ(SceneManager::GetTimeString(100, 5, 9), "100:05:09");
}

// ---- voices

struct VoiceTest : SceneManagerTest {
    SoundManager& sounds = SoundManager::Instance();
    static constexpr int line = 111001111;

    WeakRef<Object> Speaker(int unit) { return World::Find("Voice_" + std::to_string(unit)); }
};

TEST_F(VoiceTest, OnePartnerSpeaksAtATime) {
    sounds.LoadAndVoiceSFX_OnlyOne(line, 1, SoundManager::FRIEND);
    EXPECT_TRUE(mainScene.isSpeaking);
    sounds.LoadAndVoiceSFX_OnlyOne(line, 2, SoundManager::FRIEND);
    EXPECT_EQ(mainScene.speaker, 1);
    sounds.LoadAndVoiceSFX_Forced(line, 3, SoundManager::FRIEND);
    EXPECT_EQ(mainScene.speaker, 3);
    EXPECT_FALSE(Speaker(1));
    Frames(10 * 60);
    EXPECT_FALSE(mainScene.isSpeaking);
    EXPECT_FALSE(Speaker(3));
}

TEST_F(VoiceTest, AnOpenedScreenSilencesThePartnerButNotItsOwnVoice) {
    sounds.LoadAndVoiceSFX_OnlyOne(line, 1, SoundManager::FRIEND);
    sounds.LoadAndVoiceSFX_OnlyOne_Detail(line, 2, SoundManager::DETAIL);
    Make("screen").Open();
    Frames(2);
    EXPECT_FALSE(mainScene.isSpeaking);
    EXPECT_FALSE(Speaker(1));
    EXPECT_TRUE(Speaker(2));
}

TEST_F(VoiceTest, TheBattleIsSilentBehindAScreen) {
    const WeakRef<SoundSource> source = World::Find("SFX")->Get<SoundSource>();
    const auto isPlayed = [&](int id) { // an effect that is played sets its pitch
        source->SetPitch(1);
        sounds.PlaySFX(id, 2);
        return source->Pitch() == 2;
    };
    EXPECT_TRUE(isPlayed(SoundManager::SFX_SWORD_EFFECT));
    Make("screen").Open();
    EXPECT_FALSE(isPlayed(SoundManager::SFX_SWORD_EFFECT));
    EXPECT_TRUE(isPlayed(SoundManager::SFX_CLICK_BTN));
    mainScene.SetMode(Mode::Arena); // the arena's battle is a screen itself
    EXPECT_TRUE(isPlayed(SoundManager::SFX_SWORD_EFFECT));
}

TEST_F(VoiceTest, MusicGoesOnUntilAnotherOneIsAskedFor) {
    sounds.PlayBGM(921001);
    const WeakRef<Object> first = World::Find("PLAY_BGM");
    sounds.PlayBGM(921001);
    EXPECT_TRUE(first);
    sounds.PlayBGM(921002);
    EXPECT_FALSE(first);
    sounds.StopBGM();
    EXPECT_FALSE(World::Find("PLAY_BGM"));
    sounds.PlayBGM(921002);
    EXPECT_TRUE(World::Find("PLAY_BGM"));
}
