#include "engine/Callback.h"

#include "engine/Log.h"

#include <string>

void LogFailure(const std::exception& failure) { LogError(failure.what()); }

void RunGuarded(const std::function<void()>& code) {
    try {
        code();
    } catch (const std::exception& failure) {
        LogFailure(failure);
    }
}
