#pragma once

#include <iosfwd>

/// What a game that runs for days must not pile up.
struct Census {
    long screenObjects = 0; // of the screens and the services
    long objects = 0;       // those of the battle too, whose drops and numbers come and go
    long listeners = 0;
    long kilobytes = 0; // allocated; always 0 under the sanitizers

    static Census Now();
    Census operator-(const Census& earlier) const;
};

std::ostream& operator<<(std::ostream& out, const Census& census);
