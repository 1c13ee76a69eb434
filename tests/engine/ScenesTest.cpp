/*
 * Records in one list what the scenes' probes and the load callback report, to pin down when
 * scenes change.
 */
#include "engine/Scenes.h"
#include "engine/World.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

static std::vector<std::string> seen;

struct SceneProbe : Component {
    void OnCreate() override { Say("begins"); }
    void OnDestroy() override { Say("ends"); }
    void Say(const char* what) { seen.push_back(object().name + " " + what + " in " + Scenes::Current()); }
};

TEST(ScenesTest, TheOldSceneIsGoneBeforeTheNewOneBegins) {
    Scenes::SetReader([](const std::string& name) {
        auto scene = Object::NewDetached(name);
        scene->Add<SceneProbe>();
        return scene;
    });
    const auto note = [] { seen.push_back("loaded"); };
    Scenes::Load("Start", note);
    // Load only asks for a change. The second request replaces the first, so "loaded" is heard
    // once.
    Scenes::Load("Start", note);
    EXPECT_THAT(seen, ElementsAre());
    Scenes::ChangeIfRequested();
    Scenes::Prepare("Main");
    Scenes::ChangeIfRequested();
    EXPECT_THAT(seen, ElementsAre("Start begins in Start", "loaded"));
    seen.clear();

    Scenes::Load("Main");
    Scenes::ChangeIfRequested();
    // Nothing is asked for any more, so Main must not begin twice.
    Scenes::ChangeIfRequested();
    EXPECT_THAT(seen, ElementsAre("Start ends in Start", "Main begins in Main"));
    World::Reset();
}
