#pragma once

#include <string>
#include <vector>

/// A line for each label on the screen that holds a bare message key or a "#value" that nobody filled, and
/// for each sprite that is only the tile with its name. Scripts and tests look as they play.
std::vector<std::string> Blemishes();
