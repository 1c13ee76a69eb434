#include "PlayerTest.h"
#include "engine/ui/Sprite.h"
#include "shell/widgets/TextureUVTween.h"

#include <regex>

/// These tests are linked with the whole game, so that scene files find their classes.
struct ScenesTest : PlayerTest {};

TEST_F(ScenesTest, EveryFileOpensWithoutAnError) {
    playsTheGame = false; // no code fills the labels
    const std::filesystem::path folder = SOURCE_DIR "/scenes";
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".xml" || file.path().filename() == "Styles.xml") continue;
        // The parts of the main scene look for the screens around them: MainScene opens them all.
        if (file.path().string().starts_with(SOURCE_DIR "/scenes/main/")) continue;
        const int before = LoggedErrors();
        Load(std::filesystem::relative(file, folder).replace_extension());
        EXPECT_EQ(LoggedErrors(), before) << file.path();
    }
}

TEST_F(ScenesTest, NoLabelOfTheMainSceneShowsAKeyOrAPlaceholderInAnyLanguage) {
    const std::regex untranslated("[A-Z]{3,}_[A-Z]|r_[a-z]+_|#value");
    for (const std::string& language : Message::Languages()) {
        Preferences::SetText("GameLang", language);
        Enter("MainScene");
        Frames(30);
        for (const char* tab : {"ButtonFriend", "ButtonContents", "ButtonQuest"})
            Tap(std::string("BottomUI/Button/") + tab);
        for (const Label* label : World::Scene().GetInChildren<Label>())
            EXPECT_FALSE(std::regex_search(label->Text(), untranslated))
                << language << " " << label->object().Path() << ": " << label->Text();
    }
}

TEST_F(ScenesTest, AGroundScrollsOnAndOnWhileItShows) {
    Object& ground = *Load("start/Travellers").Find("Ground"); // a pass takes 9 seconds
    const auto passed = [&] { return ground.Get<TiledSprite>()->Uv().x; };
    Frames(12 * 60);
    EXPECT_NEAR(passed(), 1 / 3.0, 0.01);
    ground.SetActive(false);
    Frames(60);
    EXPECT_NEAR(passed(), 1 / 3.0, 0.01);
    ground.SetActive(true);
    EXPECT_EQ(passed(), 0);

    Frames(3 * 60);
    ground.Get<TextureUVTween>()->ChangeTween({-0.2f, 0}, 2);
    Frames(60);
    EXPECT_NEAR(passed(), 1 / 3.0 - 0.1, 0.01);
}

/// Draws the scene file that tools/show asks for.
TEST_F(ScenesTest, DISABLED_Show) {
    const std::string scene = std::getenv("SCENE");
    if (const char* language = std::getenv("GAMELANG")) Preferences::SetText("GameLang", language);
    const int width = std::atoi(std::getenv("WIDTH"));
    Canvas wide(Canvas::Kind::Offscreen, width, width * 16 / 9);
    Load(scene).SetActive(true);
    Frames(90); // the main scene's curtain has faded by then
    std::istringstream taps(std::getenv("TAPS"));
    for (std::string path; taps >> path;) {
        Tap(path);
        Frames(30);
    }
    wide.Begin();
    Screen::Draw(wide);
    wide.Present();
    wide.SaveScreenshot("/tmp/" + std::filesystem::path(scene).filename().string() + ".png");
}
