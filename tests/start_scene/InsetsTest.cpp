#include "boot/iOSResolutionManager.h"
#include "engine/World.h"

#include <gtest/gtest.h>

namespace Insets = iOSResolutionManager;

TEST(Insets, MoveTheEdgesOfWidgetsInwards) {
    struct Case {
        std::function<void(Panel&)> move;
        float bottom, top; // before: -100 and 100
    };
    const Case cases[] = {
        {[](Panel& panel) { Insets::SetNotchUITop(static_cast<Widget&>(panel), 0.255f); }, -125, 75},
        {[](Panel& panel) { Insets::SetNotchUITop(panel, 0.5f); }, -150, 100},
        {[](Panel& panel) { Insets::SetNotchUITop(panel.object(), 0.5f); }, -150, 50},
        {[](Panel& panel) { Insets::SetNotchUIBottom(static_cast<Widget&>(panel), 1); }, -37, 163},
        {[](Panel& panel) { Insets::SetNotchUIBottom(panel, 1); }, -37, 100},
        {[](Panel& panel) { Insets::SetNotchUICenter(panel); }, -37, 0},
    };
    for (const auto& [move, bottom, top] : cases) {
        Panel& panel = World::Scene().NewChild("panel")->Add<Panel>();
        panel.SetSize({200, 200});
        panel.SetPivot({0.5f, 0.25f});
        panel.object().SetPosition({0, -50});
        move(panel);
        const Rect area = panel.object().WorldTransform() * panel.Area();
        EXPECT_FLOAT_EQ(area.bottom, bottom);
        EXPECT_FLOAT_EQ(area.top, top);
    }
    World::Reset();
}
