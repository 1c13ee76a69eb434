#pragma once

#include "server/Content.h"

namespace Server {

/// Throws if a reference table lacks a row without which the game would fail later. The error names it.
void CheckNeededRows(const Content& content);

} // namespace Server
