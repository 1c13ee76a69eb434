#pragma once

#include "engine/Object.h"
#include "modes/hideout/HideOutRules.h"

/// Lights a button and its caption when the player can pay; else it is grey, and its caption red.
void ShowAffordable(const Object& button, bool canPay);
/// The same for a <CostedButton>, with its price. Without `text` that reads "x" and the count.
void ShowPayment(const Object& button, Payment price, const std::string& text = {});
