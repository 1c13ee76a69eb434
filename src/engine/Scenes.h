#pragma once

#include "engine/Call.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

class Object;

/// Loading of scenes by name. A change takes place at the end of the frame: the old scene is gone before anything
/// of the new one runs.
namespace Scenes {
/// Equal requests merge. The action runs once, after the load.
void Load(std::string name, std::function<void()> then = {});
/// Builds a scene in the background and holds it back until Activate; a repeated request uses the same one.
void Prepare(std::string name);
bool Prepared(std::string_view name);
void Activate(std::string name);
const std::string& Current();

/// Builds a tree from a scene file; set by the reader of scene files.
using Reader = std::function<std::unique_ptr<Object>(const std::string& name)>;
void SetReader(Reader reader);

void ChangeIfRequested(); // at the end of the frame
} // namespace Scenes
