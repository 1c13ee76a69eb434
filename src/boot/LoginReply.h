#pragma once

#include "core/Json.h"

#include <string>

/// Fills the player's whole state from the login's reply. Throws, and changes nothing, when one of its tables
/// is missing or faulty.
void ReadLoginReply(const Document& document, const std::string& account_id);
