#pragma once

#include <iosfwd>

/// Counts of what must not pile up in a game that runs for days.
struct Census {
    long screenObjects = 0; // of the screens and the services
    long objects = 0;       // all, also the battle's, whose drops and numbers come and go
    long listeners = 0;
    long kilobytes = 0; // allocated; always 0 under the sanitizers

    static Census Now();
    Census operator-(const Census& earlier) const;
};

std::ostream& operator<<(std::ostream& out, const Census& census);
