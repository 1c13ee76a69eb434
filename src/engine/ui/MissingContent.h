#pragma once

#include <string>
#include <vector>

/// The texts and pictures that the screen lacks: a line for each label that shows a message key or an
/// unfilled "#value", and for each sprite that is only a tile with its name. Scripts and tests check it as
/// they play.
std::vector<std::string> MissingContent();
