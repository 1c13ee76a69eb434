#pragma once

#include <cstdint>

/// One clock for the whole program. It is advanced by the frame loop only, so that a test or `--speed` can
/// let minutes pass in seconds: by more frames of the usual length, never by longer ones.
namespace Clock {
double GameTime(); // seconds of play
double RealTime(); // seconds since the start
/// Seconds since 1970 in local time: the device's clock, which runs with RealTime().
double DeviceTime();
double Delta();     // game seconds of this frame
double RealDelta(); // real seconds of this frame
uint64_t FrameNumber();

void Advance(double seconds);
void SetGameSpeed(double factor); // always 1, except in the test that plays at random
void SetDeviceTime(double secondsSince1970);
} // namespace Clock
