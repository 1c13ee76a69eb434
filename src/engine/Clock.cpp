#include "engine/Clock.h"

#include <ctime>

namespace Clock {

/// By how much local time is ahead of universal time, which changes with summer time.
static double LocalOffset() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return double(local.tm_gmtoff);
}

static double game;
static double real;
static double device = double(std::time(nullptr)); // in universal time
static double delta;
static double realDelta;
static double gameSpeed = 1;
static uint64_t frame;

double GameTime() { return game; }
double RealTime() { return real; }
double DeviceTime() { return device + LocalOffset(); }
double Delta() { return delta; }
double RealDelta() { return realDelta; }
uint64_t FrameNumber() { return frame; }

void Advance(double seconds) {
    ++frame;
    realDelta = seconds;
    delta = seconds * gameSpeed;
    real += realDelta;
    device += realDelta;
    game += delta;
}

void SetGameSpeed(double factor) { gameSpeed = factor; }
void SetDeviceTime(double secondsSince1970) { device = secondsSince1970 - LocalOffset(); }

} // namespace Clock
