#pragma once

#include "engine/Object.h"

#include <filesystem>
#include <memory>
#include <string>

/// Scene files: one screen each, under scenes/. scenes/README.md tells how they are written.
namespace SceneFile {
/// Reads scene files from another folder than scenes/ from now on, and the styles anew.
void SetFolder(std::filesystem::path folder);

/// Builds what a file describes; "Prefab/PF_Quest" is scenes/Prefab/PF_Quest.xml. Mistakes in it are logged
/// with file and line, and the rest is built.
std::unique_ptr<Object> Read(const std::string& name);

/// What a file describes, as a template to copy. The file is read only once; none when there is no such file.
const Object* Template(const std::string& name);
/// A copy of the template under a parent; none when there is no such file.
WeakRef<Object> Copy(const std::string& name, Object& parent);
} // namespace SceneFile
