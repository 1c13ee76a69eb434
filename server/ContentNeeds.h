#pragma once

#include "server/Content.h"

namespace Server {

/// Throws if a table lacks a row without which the game would fail later, has one twice, or holds what the
/// client can't read. The error names the place.
void CheckNeeds(const Content& content);

} // namespace Server
