#include "PlayerTest.h"

/// Linked with the whole game, so that scene files find their classes.
struct ScenesTest : PlayerTest {};

TEST_F(ScenesTest, EveryFileOpensWithoutAnError) {
    const std::filesystem::path folder = SOURCE_DIR "/scenes";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".xml" || file.path().filename() == "Styles.xml") continue;
        const std::string name = file.path().stem();
        if (name == "MainScene" || name == "Battle" || name == "BattleFighter")
            continue; // need a signed-in player
        const int before = LoggedErrors();
        Load(std::filesystem::relative(file, folder).replace_extension());
        EXPECT_EQ(LoggedErrors(), before) << file.path();
    }
}

/// For tools/show.
TEST_F(ScenesTest, DISABLED_Show) {
    const std::string scene = std::getenv("SCENE");
    if (const char* language = std::getenv("GAMELANG")) Preferences::SetText("GameLang", language);
    const int width = std::atoi(std::getenv("WIDTH"));
    Canvas wide(Canvas::Kind::Offscreen, width, width * 16 / 9);
    Load(scene).SetActive(true);
    Frames(90); // the main scene's curtain is up by then
    std::istringstream taps(std::getenv("TAPS"));
    for (std::string path; taps >> path;) {
        Tap(path);
        Frames(30);
    }
    wide.Begin();
    Screen::Draw(wide);
    wide.Present();
    wide.SaveShot("/tmp/" + std::filesystem::path(scene).filename().string() + ".png");
}
