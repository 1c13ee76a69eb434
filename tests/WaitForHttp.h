#pragma once

#include "engine/Http.h"

#include <thread>

/// Blocks until the request is done, while the game would wait frame by frame.
inline const HttpRequest& WaitForHttp(const std::shared_ptr<HttpRequest>& request) {
    while (!request->Done()) std::this_thread::sleep_for(std::chrono::microseconds(100));
    return *request;
}
