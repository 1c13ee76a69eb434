#include "engine/Worker.h"

#include <exception>
#include <mutex>
#include <semaphore>
#include <thread>
#include <utility>

namespace {

/// One thread that stays: on a busy machine, a new one for each job would start milliseconds late.
class Worker {
public:
    ~Worker() {
        work_ = nullptr;
        begin_.release();
        thread_.join();
    }

    void Run(const std::function<void()>& work) {
        const std::lock_guard lock(mutex_);
        work_ = &work;
        begin_.release();
        end_.acquire();
        if (failure_) std::rethrow_exception(std::exchange(failure_, nullptr));
    }

private:
    void Loop() {
        for (begin_.acquire(); work_; begin_.acquire()) {
            try {
                (*work_)();
            } catch (...) {
                failure_ = std::current_exception();
            }
            end_.release();
        }
    }

    std::mutex mutex_;
    std::binary_semaphore begin_{0};
    std::binary_semaphore end_{0};
    const std::function<void()>* work_ = nullptr;
    std::exception_ptr failure_;
    std::thread thread_{[this] { Loop(); }};
};

} // namespace

void RunOnWorker(const std::function<void()>& work) {
    static Worker worker;
    worker.Run(work);
}
