#pragma once

#include <string_view>

/// Writes a line to standard error. Never log secrets: account id, device id, passwords, decrypted replies.
void Log(std::string_view line);

/// Logs what went wrong. Tests look at LoggedErrors, so a screen that logs an error fails its test.
void LogError(std::string_view line);
int LoggedErrors();
