#include "engine/Log.h"

#include <atomic>
#include <cstdio>

static std::atomic<int> errors;

void Log(std::string_view line) { std::fprintf(stderr, "%.*s\n", int(line.size()), line.data()); }

void LogError(std::string_view line) {
    ++errors;
    std::fprintf(stderr, "error: %.*s\n", int(line.size()), line.data());
}

int LoggedErrors() { return errors; }
