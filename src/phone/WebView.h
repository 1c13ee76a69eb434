#pragma once

#include "engine/Object.h"

#include <string>

/// A web page within the game. Here it loads nothing, and only shows its address.
class WebView : public Component {
public:
    /// The size of the screen, in the units of SetMargins.
    static Vec2 ScreenSize();

    void LoadURL(const std::string& url);
    /// Sets the distance of the page from the edges of the screen.
    void SetMargins(int leftAndRight, int topAndBottom);
};
