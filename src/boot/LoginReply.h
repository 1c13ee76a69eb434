#pragma once

#include "core/Json.h"

#include <string>

/// The preference with the number of a login whose absence isn't saved yet. The server reports an absence
/// only once, in the answer to that login.
inline constexpr auto unsavedLoginKey = "unheard_login";

/// Fills the player's whole state from the login's reply. Throws, and changes nothing, when one of its tables
/// is missing or faulty.
void ReadLoginReply(const Document& document, const std::string& account_id);
