#pragma once

#include <filesystem>

/// The file from which the local server gets its time, so that the server runs in fast time when the games
/// do. It follows the game that is furthest ahead, and never goes back.
///
/// While no game runs, it stands still. The next start adds the time that has passed by the machine's clock.
class SharedClock {
public:
    /// Opens the file. One that can't be shared is logged, and Time is always 0.
    explicit SharedClock(const std::filesystem::path& file);
    SharedClock(const SharedClock&) = delete;
    ~SharedClock();

    /// Seconds since 1970, in the local time of the first start.
    double Time() const;
    /// Adds what this game has played. A game that lags behind the file by more than `slack` goes on from the
    /// file's time. Without any slack, two games would add up their frames.
    void Advance(double seconds, double slack);

private:
    struct Contents;
    Contents* contents_ = nullptr;
    double own_ = 0; // the time of this game
};
