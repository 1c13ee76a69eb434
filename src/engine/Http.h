#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <vector>

/// A request that was started. Its other members may be read once Done() is true.
class HttpRequest {
public:
    bool Done() const { return done_.load(std::memory_order_acquire); }

    std::string error; ///< Why there is no answer: connection, time-out or error status. Empty on success.
    std::string text;  ///< The answer's bytes, as sent.
    int status = 0;    ///< The answer's HTTP status; 0 when none came.

private:
    friend class HttpWorker;
    std::atomic<bool> done_ = false;
};

/// Lines such as "Content-Type: application/json".
using HttpHeaders = std::vector<std::string>;

/// Starts a request and returns at once. The request goes on even if nobody keeps the result. The
/// time-out is in seconds of the wall clock, 0 for none. A connection that stalls for 8 seconds ends as
/// an error in any case.
std::shared_ptr<HttpRequest> HttpPost(const std::string& url, std::string body,
                                      const HttpHeaders& headers = {}, double timeout = 0);
std::shared_ptr<HttpRequest> HttpGet(const std::string& url, const HttpHeaders& headers = {},
                                     double timeout = 0);

/// The number of requests on their way to the server and back, without those that InterceptHttp holds. Tests
/// in fast time wait until it's 0, so that the game doesn't outrun its server.
int PendingHttpRequests();
