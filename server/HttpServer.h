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

/// Many times what the longest form of a game takes.
inline constexpr size_t longestBody = 256 << 10;

struct Request {
    MHD_Connection* connection;
    std::string path;
    std::string body;

    /// Empty without one.
    std::string Header(const char* name) const;
};

struct Response {
    int status = 200;
    std::string body;
    bool isCutOff = false; // the connection breaks off after the body, though more was promised
};

/// Serves this machine only. Reads no more of a request than a game ever sends, whatever its sender says of
/// its length, and waits for it only some seconds.
class HttpServer {
public:
    /// Is called on a thread for each request, and must not throw.
    using Handler = std::function<Response(const Request&)>;

    explicit HttpServer(Handler handler)
        : handler_(std::move(handler)) {}
    /// Waits for the answers under way.
    ~HttpServer();

    /// On any port for 0. Gives the port, or 0 when it is taken.
    int Listen(int port);

private:
    struct Callbacks;

    /// Ends the connections whose next request hasn't arrived after so long.
    void EndWaiting(std::chrono::seconds longest);
    bool IsInTime(int socket);
    void Watch(const std::stop_token& end);

    const Handler handler_;
    std::mutex mutex_;
    std::map<int, std::chrono::steady_clock::time_point> waiting_; // for a request; since when, by socket
    MHD_Daemon* daemon_ = nullptr;
    std::jthread watch_;
};

} // namespace Server
