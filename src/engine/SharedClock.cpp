#include "engine/SharedClock.h"

#include "engine/Clock.h"
#include "engine/Log.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstring>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

/// What the file holds.
struct SharedClock::Kept {
    double time;
    double machineTime; // the machine's clock when `time` was written
};

/// Seconds since 1970 by the machine's clock, in universal time.
static double MachineTime() {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

/// Whether this can be a time. A damaged file may hold anything, and one of an older version has no machine
/// time.
static bool IsTime(double seconds) {
    constexpr double year2000 = 946'684'800, year10000 = 253'402'300'800;
    return seconds >= year2000 && seconds < year10000;
}

SharedClock::SharedClock(const std::filesystem::path& file) {
    const int handle = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    // Without room on the disk, the first write to the memory would end the program.
    const int error = handle < 0 ? errno : posix_fallocate(handle, 0, sizeof(Kept));
    void* memory =
        error ? MAP_FAILED : mmap(nullptr, sizeof(Kept), PROT_READ | PROT_WRITE, MAP_SHARED, handle, 0);
    if (handle >= 0) close(handle);
    if (memory == MAP_FAILED) {
        LogError("the clock file can't be shared: " + file.string() + ": " +
                 std::strerror(error ? error : errno));
        return;
    }
    kept_ = static_cast<Kept*>(memory);
    if (!IsTime(kept_->time)) kept_->time = 0;
    if (IsTime(kept_->time) && IsTime(kept_->machineTime))
        own_ = kept_->time + std::max(0.0, MachineTime() - kept_->machineTime);
    else
        own_ = std::max(kept_->time, Clock::DeviceTime());
    Advance(0, 0);
}

SharedClock::~SharedClock() {
    if (kept_) munmap(kept_, sizeof(Kept));
}

double SharedClock::Time() const { return kept_ ? std::atomic_ref(kept_->time).load() : 0; }

void SharedClock::Advance(double seconds, double slack) {
    if (!kept_) return;
    own_ += seconds;
    std::atomic_ref(kept_->machineTime).store(MachineTime());
    const std::atomic_ref time(kept_->time);
    double before = time;
    while (before < own_ && !time.compare_exchange_weak(before, own_)) {
    }
    if (before > own_ + slack) own_ = before;
}
