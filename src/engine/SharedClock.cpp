#include "engine/SharedClock.h"

#include "engine/Clock.h"
#include "engine/File.h"
#include "engine/Log.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstring>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

/// What the file holds.
struct SharedClock::Contents {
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
    GiveToOwner(file);
    // Without room on the disk, the first write to the memory would end the program.
    const int error = handle < 0 ? errno : posix_fallocate(handle, 0, sizeof(Contents));
    void* memory =
        error ? MAP_FAILED : mmap(nullptr, sizeof(Contents), PROT_READ | PROT_WRITE, MAP_SHARED, handle, 0);
    if (handle >= 0) close(handle);
    if (memory == MAP_FAILED) {
        LogError("the clock file can't be shared: " + file.string() + ": " +
                 std::strerror(error ? error : errno));
        return;
    }
    contents_ = static_cast<Contents*>(memory);
    if (!IsTime(contents_->time)) contents_->time = 0;
    if (IsTime(contents_->time) && IsTime(contents_->machineTime))
        own_ = contents_->time + std::max(0.0, MachineTime() - contents_->machineTime);
    else
        own_ = std::max(contents_->time, Clock::DeviceTime());
    Advance(0, 0);
}

SharedClock::~SharedClock() {
    if (contents_) munmap(contents_, sizeof(Contents));
}

double SharedClock::Time() const { return contents_ ? std::atomic_ref(contents_->time).load() : 0; }

void SharedClock::Advance(double seconds, double slack) {
    if (!contents_) return;
    own_ += seconds;
    std::atomic_ref(contents_->machineTime).store(MachineTime());
    const std::atomic_ref time(contents_->time);
    double before = time;
    while (before < own_ && !time.compare_exchange_weak(before, own_)) {
    }
    if (before > own_ + slack) own_ = before;
}
