#pragma once

#include "server/Content.h"

namespace Server {

/// Throws an error that names a row of a reference table without which the game would fail later.
void CheckNeededRows(const Content& content);

} // namespace Server
