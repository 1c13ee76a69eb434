#pragma once

#include <cstdint>

/// One clock for the whole program. It is advanced by the frame loop only, so that a test or `--speed` can
/// let minutes pass in seconds: by more frames of the usual length, never by longer ones.
namespace Clock {
double GameTime(); // seconds since the start, without those for which a test stopped it
double RealTime(); // seconds since the start
/// Seconds since 1970 in local time: the device's clock, which runs with RealTime() and follows summer time.
double DeviceTime();
double Delta();     // game seconds of this frame
double RealDelta(); // real seconds of this frame
uint64_t FrameNumber();

void Advance(double seconds);
void SetGameSpeed(double factor); // 1, except while a test stops game time with 0
void SetDeviceTime(double secondsSince1970);
} // namespace Clock
