#pragma once

#include "server/Content.h"

namespace Server {

/// Fits the rows of a saved table to today's content, which may have changed since. Adds columns that are
/// newer than the rows, and updates those that repeat the content's. Takes out and returns the rows of what
/// was dropped. Levels above a lowered limit, and values that name a dropped row, are replaced; the saved
/// ones stay in the row under "saved" and are back as soon as the content allows.
Json FitToContent(const Content& content, std::string_view table, Json& rows);

} // namespace Server
