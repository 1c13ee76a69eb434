#include "GameTest.h"
#include "ReadPng.h"

#include "engine/ui/Camera.h"
#include "shell/SceneManager.h"

struct DrawingTest : GameTest {
    static constexpr int window = 540 * 960;

    /// Draws the screen, and returns the number of pixels painted.
    int Draw() {
        canvas.Begin();
        Screen::Draw(canvas);
        return canvas.Present();
    }
    Surface Picture() {
        const std::string file = device.path / "shot.png";
        canvas.SaveScreenshot(file);
        return ReadPng(file);
    }
    /// The number of bytes that differ visibly.
    static int Differences(const Surface& a, const Surface& b) {
        const auto *first = static_cast<const Uint8*>(a->pixels),
                   *second = static_cast<const Uint8*>(b->pixels);
        int count = 0;
        for (int i = 0; i < a->pitch * a->h; ++i) count += std::abs(first[i] - second[i]) > 8;
        return count;
    }
};

TEST_F(DrawingTest, PaintingOnlyWhatHasChangedGivesThePictureThatPaintingAllOfItGives) {
    for (const std::string tab : {"ButtonQuest", "ButtonFriend", "ButtonOrvan"}) {
        Tap("BottomUI/Button/" + tab);
        Draw();
        int painted = 0;
        constexpr int frames = 40;
        for (int frame = 0; frame < frames; ++frame) {
            Play(0.1);
            painted += Draw();
        }
        EXPECT_LT(painted / frames, window * 0.7) << tab;

        const Surface pieced = Picture();
        canvas.RequestFullRepaint();
        EXPECT_EQ(Draw(), window);
        // A stretched picture may be off by a texel where the edge of a repainted part cuts it.
        EXPECT_LT(Differences(pieced, Picture()), 200) << tab;
    }
}

TEST_F(DrawingTest, WhatNoCameraShowsIsNotPainted) {
    const SceneManager& scene = SceneManager::Ins();
    for (const WeakRef<Camera>& camera : {scene.camera, scene.effectCamera}) camera->SetOn(false);
    Draw();
    Play(3);
    EXPECT_EQ(Draw(), 0);
    scene.camera->SetOn(true);
    EXPECT_GT(Draw(), window / 2);
}
