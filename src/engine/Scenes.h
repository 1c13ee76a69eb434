#pragma once

#include <functional>
#include <memory>
#include <string>

class Object;

/// Loading of scenes by name. A change takes place at the end of the frame: the old scene is gone before
/// anything of the new one runs.
namespace Scenes {
/// Equal requests merge. The action runs once, after the load; the last one given holds.
void Load(std::string name, std::function<void()> then = {});
/// Builds a scene beforehand and holds it back until it's loaded; a repeated request uses the same one.
void Prepare(const std::string& name);
const std::string& Current();

/// Builds a tree from a scene file; set by the reader of scene files.
using Reader = std::function<std::unique_ptr<Object>(const std::string& name)>;
void SetReader(Reader reader);

void ChangeIfRequested(); // at the end of the frame
} // namespace Scenes
