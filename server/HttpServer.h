#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>

struct MHD_Connection;
struct MHD_Daemon;

namespace Server {

/// Bytes: many times the longest form of a game.
inline constexpr size_t longestBody = 256 << 10;

struct Request {
    MHD_Connection* connection;
    std::string path;
    std::string body;

    /// The value of a header line; empty without one.
    std::string Header(const char* name) const;
};

struct Response {
    int status = 200;
    std::string body;
    bool isCutOff = false; // the connection breaks off after the body, though a longer one was announced
};

/// Serves programs on this machine only. Reads at most `longestBody` bytes of a request's body, whatever
/// length it announces, and waits for a request only some seconds.
class HttpServer {
public:
    /// Called for each request, on the thread of its connection. Must not throw.
    using Handler = std::function<Response(const Request&)>;

    explicit HttpServer(Handler handler)
        : handler_(std::move(handler)) {}
    /// Waits for the answers under way.
    ~HttpServer();

    /// Listens on a port, or on any for 0. Returns the port, or 0 when it is taken.
    int Listen(int port);

private:
    struct Callbacks;

    /// Ends the connections that have waited longer than this for their next request.
    void EndWaiting(std::chrono::seconds longest);
    bool IsInTime(int socket);
    void Watch(const std::stop_token& end);

    const Handler handler_;
    std::mutex mutex_;
    std::map<int, std::chrono::steady_clock::time_point> waiting_; // when each socket began to wait
    MHD_Daemon* daemon_ = nullptr;
    std::jthread watch_;
};

} // namespace Server
