#pragma once

#include <filesystem>

/// The file from which the local server takes its time, so that it runs in fast time too: the seconds since
/// 1970 as one double. Several games may keep it. It follows the one that is ahead, so it never goes back,
/// and goes on as long as one of them does.
class SharedClock {
public:
    /// Logs a file that can't be shared; nothing is told then.
    explicit SharedClock(const std::filesystem::path& file);
    SharedClock(const SharedClock&) = delete;
    ~SharedClock();

    /// Tells a game's time, and gives the time with which it is to go on: the file's, if the game lags by
    /// more than `slack`. Without any slack, two games would add up their frames.
    double Tell(double time, double slack);

private:
    double* seconds_ = nullptr;
};
