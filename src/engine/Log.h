#pragma once

#include <string_view>

/// One line on standard error. Secrets (account id, device id, pass texts, opened replies) never go here.
void Log(std::string_view line);

/// A line that says what went wrong. Tests can ask for the count, so a screen that logs one fails its test.
void LogError(std::string_view line);
int LoggedErrors();
