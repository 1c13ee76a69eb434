#pragma once

#include <functional>

/// Runs the work on the worker thread and waits until it is done. What the work throws, this throws.
void RunOnWorker(const std::function<void()>& work);
