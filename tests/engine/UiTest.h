#pragma once

#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/MissingContent.h"
#include "engine/ui/SceneFile.h"
#include "engine/ui/Screen.h"

#include <gtest/gtest.h>
#include <set>

/// A screen in memory: load a scene file, let frames pass, tap, look.
struct UiTest : testing::Test {
    Canvas canvas{Canvas::Kind::Offscreen, 540, 960};
    int errors = LoggedErrors();
    bool playsTheGame = false; // then no message key and no tile with a name may show
    std::set<std::string> reportedProblems;

    UiTest() {
        SceneFile::SetFolder(SOURCE_DIR "/scenes");
        LoadContent(SOURCE_DIR "/content");
        Clock::Advance(1); // no tap here makes a double click with the last one of the test before
    }
    ~UiTest() override {
        if (playsTheGame) CheckForMissingContent();
        World::Reset();
    }

    Object& Load(const std::string& scene) {
        World::ClearScene();
        World::Scene().AddChild(SceneFile::Read(scene));
        Frames(1);
        return *World::Scene().Child(0);
    }

    void Frames(int count) {
        for (int i = 0; i < count; ++i) Frame(1 / 60.0);
    }
    void Frame(double seconds) {
        App::Frame(seconds);
        if (playsTheGame && Clock::FrameNumber() % 10 == 0) CheckForMissingContent();
    }
    void CheckForMissingContent() {
        for (const std::string& missing : MissingContent())
            if (reportedProblems.insert(missing).second) ADD_FAILURE() << missing;
    }

    /// Taps a point. Waits first while the tap would only count as a double click, which does nothing.
    void TapAt(Vec2 point) {
        for (int i = 0; i < 32 && !Input::TapTargetAt(point); ++i) Frames(1);
        Input::Press(point);
        Frames(1);
        Input::Release(point);
    }
    void Tap(std::string_view path) {
        const WeakRef<Object> object = World::Find(path);
        ASSERT_TRUE(object) << path;
        const WeakRef<Widget> widget = object->Get<Widget>();
        TapAt(object->WorldTransform() * (widget ? widget->Area().Centre() : Vec2()));
    }

    void Paint() {
        canvas.Begin();
        Screen::Draw(canvas);
        canvas.Present();
    }
    /// Saves a picture to look at; tests run without it.
    void Screenshot(const std::string& file) {
        Paint();
        canvas.SaveScreenshot(file);
    }
};
