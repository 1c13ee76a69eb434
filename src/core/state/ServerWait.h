#pragma once

#include "engine/Clock.h"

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

    static bool IsAny() { return count > 0; }
    /// When the wait began, or the latest answer came, by Clock::RealTime.
    static double Since() { return since; }

private:
    static inline int count = 0;
    static inline double since = 0;
};
