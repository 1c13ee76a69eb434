#pragma once

#include <filesystem>

/// Reads what comes with the program: the art list, figures, particles and sounds.
void LoadContent(const std::filesystem::path& folder);
