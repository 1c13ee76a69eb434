#pragma once

#include <functional>
#include <memory>
#include <string>

class Object;

/// Loading of scenes by name. A change takes place at the end of the frame: the old scene is gone before
/// anything of the new one runs.
namespace Scenes {
/// Loads a scene at the end of the frame. Of several requests the last one counts, and of their actions the
/// last one given: it runs once, after the load.
void Load(std::string name, std::function<void()> then = {});
/// Builds a scene in advance, for Load to show. Does nothing if that was already done.
void Prepare(const std::string& name);
const std::string& Current();

/// Builds a tree from a scene file; normally SceneFile::Read.
using Reader = std::function<std::unique_ptr<Object>(const std::string& name)>;
void SetReader(Reader reader);

void ChangeIfRequested(); // at the end of the frame
} // namespace Scenes
