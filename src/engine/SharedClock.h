#pragma once

#include <filesystem>

/// The file from which the local server takes its time, so that it runs in fast time too. Several games may
/// move it on. It follows the one that is ahead, so it never goes back, and goes on as long as one of them
/// does.
///
/// Between two starts, time passes from where it stood, whatever the machine's clock said then: that only
/// tells how long the games were away.
class SharedClock {
public:
    /// Logs a file that can't be shared; its time is always 0.
    explicit SharedClock(const std::filesystem::path& file);
    SharedClock(const SharedClock&) = delete;
    ~SharedClock();

    /// Seconds since 1970, in the local time of the first start.
    double Time() const;
    /// Adds what a game has played. It goes on from the file's time if it lags by more than `slack`; without
    /// any, two games would add up their frames.
    void Advance(double seconds, double slack);

private:
    struct Kept;
    Kept* kept_ = nullptr;
    double own_ = 0; // the time of this game
};
