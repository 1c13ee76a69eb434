#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// The whole file, or none when it isn't there or can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

/// Gives a new file or folder to the owner of the folder that it is in, who couldn't use what root makes
/// there otherwise. For anybody but root, it does nothing.
void GiveToOwner(const std::filesystem::path& made);

/// Replaces the file in one step, so that a crash leaves the old or the new text and never half of one. Only
/// the owner may read it. False when it couldn't be written; the old file then stays. Waiting for the disk
/// takes a while, and keeps the text even if the power fails right after.
bool WriteFile(const std::filesystem::path& path, std::string_view text, bool waitsForDisk = false);
