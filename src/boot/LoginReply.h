#pragma once

#include "core/Json.h"

#include <string>

/// The preference with the request key of a login whose offline time isn't saved yet. The server reports an
/// offline time only once, in the answer to that login.
inline constexpr auto unsavedLoginKey = "unheard_login";

/// Fills the player's whole state from the login's reply. Throws, and changes nothing, when one of its tables
/// is missing or faulty.
void ApplyLoginReply(const Document& document, const std::string& account_id);
