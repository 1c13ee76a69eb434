#pragma once

#include <iosfwd>

/// Counts of what must not pile up in a game that runs for days.
struct ObjectCounts {
    long screenObjects = 0; // of the screens and the services
    long objects = 0;       // all, also the battle's, whose drops and numbers come and go
    long listeners = 0;
    long kilobytes = 0; // allocated; always 0 under the sanitizers

    static ObjectCounts Now();
    ObjectCounts operator-(const ObjectCounts& earlier) const;
};

std::ostream& operator<<(std::ostream& out, const ObjectCounts& counts);
