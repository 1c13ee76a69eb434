#pragma once

#include <string>
#include <vector>

/// A line for each text on the uppermost screens that overlaps another text, leaves its button, its panel,
/// its list or the screen, or has shrunk until it can't be read.
std::vector<std::string> TextOverflows();
