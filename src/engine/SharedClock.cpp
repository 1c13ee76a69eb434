#include "engine/SharedClock.h"

#include "engine/Log.h"

#include <atomic>
#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

SharedClock::SharedClock(const std::filesystem::path& file) {
    const int handle = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    void* memory = handle < 0 || ftruncate(handle, sizeof(double)) != 0
                       ? MAP_FAILED
                       : mmap(nullptr, sizeof(double), PROT_READ | PROT_WRITE, MAP_SHARED, handle, 0);
    if (handle >= 0) close(handle);
    if (memory == MAP_FAILED) {
        LogError("the clock file can't be shared: " + file.string());
        return;
    }
    seconds_ = static_cast<double*>(memory);
    constexpr double year10000 = 253'402'300'800;
    if (!(*seconds_ >= 0 && *seconds_ < year10000)) *seconds_ = 0; // a damaged file
}

SharedClock::~SharedClock() {
    if (seconds_) munmap(seconds_, sizeof(double));
}

double SharedClock::Tell(double time, double slack) {
    if (!seconds_) return time;
    const std::atomic_ref<double> shared(*seconds_);
    double before = shared;
    while (before < time && !shared.compare_exchange_weak(before, time)) {
    }
    return before > time + slack ? before : time;
}
