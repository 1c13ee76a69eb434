#pragma once

#include "engine/Clock.h"

#include <limits>

/// While one exists, the player waits for a server. A spinner shows that if no answer comes for a while.
class ServerWait {
public:
    ServerWait() {
        if (count++ == 0) since = Clock::RealTime();
    }
    ServerWait(const ServerWait&) = delete;
    ~ServerWait() {
        --count;
        since = Clock::RealTime();
    }

    /// When the player began to wait, or the latest answer came, by Clock::RealTime. Infinite when nothing is
    /// waited for.
    static double Since() { return count > 0 ? since : std::numeric_limits<double>::infinity(); }

private:
    static inline int count = 0;
    static inline double since = 0;
};
