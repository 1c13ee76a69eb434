#pragma once

#include "engine/Object.h"

#include <string>

/// A web page within the game. Here it is a sheet that shows its address and loads nothing.
class WebView : public Component {
public:
    /// In the units of the margins.
    static Vec2 ScreenSize();

    void LoadURL(const std::string& url);
    /// How far the page stays from the edges of the screen.
    void SetMargins(int leftAndRight, int topAndBottom);
};
