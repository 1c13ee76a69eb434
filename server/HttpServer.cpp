#include "server/HttpServer.h"

#include <condition_variable>
#include <microhttpd.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

namespace Server {

using std::chrono::steady_clock;

std::string Request::Header(const char* name) const {
    const char* value = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name);
    return value ? value : "";
}

static ssize_t ReadBody(void* response, uint64_t position, char* bytes, size_t most) {
    const size_t count = static_cast<Response*>(response)->body.copy(bytes, most, position);
    return count ? ssize_t(count) : MHD_CONTENT_READER_END_WITH_ERROR;
}

static MHD_Result Send(MHD_Connection* connection, Response&& answer) {
    constexpr size_t block = 64 << 10;
    auto* owned = new Response(std::move(answer));
    MHD_Response* response =
        MHD_create_response_from_callback(owned->body.size() + owned->isCutOff, block, ReadBody, owned,
                                          [](void* response) { delete static_cast<Response*>(response); });
    const MHD_Result result = MHD_queue_response(connection, owned->status, response);
    MHD_destroy_response(response);
    return result;
}

/// Callbacks of the HTTP library, which always get the server as their first argument.
struct HttpServer::Callbacks {
    static int Socket(MHD_Connection* connection) {
        return MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
    }

    static void OnConnection(void* self, MHD_Connection* connection, void**,
                             MHD_ConnectionNotificationCode code) {
        HttpServer& server = *static_cast<HttpServer*>(self);
        const std::lock_guard lock(server.mutex_);
        if (code == MHD_CONNECTION_NOTIFY_STARTED)
            server.waiting_[Socket(connection)] = steady_clock::now();
        else
            server.waiting_.erase(Socket(connection));
    }

    /// Called with the header, then with each part of the body, and with none once all is there.
    static MHD_Result Receive(void* self, MHD_Connection* connection, const char* path, const char*,
                              const char*, const char* bytes, size_t* count, void** state) {
        if (!*state) {
            *state = new Request{connection, path, ""};
            return MHD_YES;
        }
        Request& request = *static_cast<Request*>(*state);
        if (request.body.size() + *count > longestBody) return MHD_NO;
        request.body.append(bytes, *count);
        if (std::exchange(*count, 0)) return MHD_YES;

        HttpServer& server = *static_cast<HttpServer*>(self);
        return server.IsInTime(Socket(connection)) ? Send(connection, server.handler_(request)) : MHD_NO;
    }

    /// Called at the end of a request: the connection waits for the next one.
    static void OnRequestEnd(void* self, MHD_Connection* connection, void** state,
                             MHD_RequestTerminationCode) {
        delete static_cast<Request*>(*state);
        OnConnection(self, connection, nullptr, MHD_CONNECTION_NOTIFY_STARTED);
    }
};

int HttpServer::Listen(int port) {
    constexpr size_t longestHeader = 16 << 10;
    constexpr unsigned mostConnections = 500;
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(uint16_t(port));
    daemon_ = MHD_start_daemon(MHD_USE_AUTO_INTERNAL_THREAD | MHD_USE_THREAD_PER_CONNECTION | MHD_USE_ITC, 0,
                               nullptr, nullptr, &Callbacks::Receive, this,                  //
                               MHD_OPTION_SOCK_ADDR, &address,                               //
                               MHD_OPTION_CONNECTION_LIMIT, mostConnections,                 //
                               MHD_OPTION_CONNECTION_MEMORY_LIMIT, longestHeader,            //
                               MHD_OPTION_NOTIFY_CONNECTION, &Callbacks::OnConnection, this, //
                               MHD_OPTION_NOTIFY_COMPLETED, &Callbacks::OnRequestEnd, this, MHD_OPTION_END);
    if (!daemon_) return 0;
    // Ends stalled connections: a client that never reads its answer would hold up the server's end for ever.
    constexpr int longestStall = 5000; // milliseconds
    setsockopt(MHD_get_daemon_info(daemon_, MHD_DAEMON_INFO_LISTEN_FD)->listen_fd, IPPROTO_TCP,
               TCP_USER_TIMEOUT, &longestStall, sizeof longestStall); // connections inherit this
    watch_ = std::jthread([this](const std::stop_token& end) { Watch(end); });
    return MHD_get_daemon_info(daemon_, MHD_DAEMON_INFO_BIND_PORT)->port;
}

HttpServer::~HttpServer() {
    if (!daemon_) return;
    const int listener = MHD_quiesce_daemon(daemon_);
    // Waits for the answers under way, which the library would cut off.
    while (MHD_get_daemon_info(daemon_, MHD_DAEMON_INFO_CURRENT_CONNECTIONS)->num_connections) {
        EndWaiting(std::chrono::seconds(0));
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    MHD_stop_daemon(daemon_);
    close(listener);
}

void HttpServer::EndWaiting(std::chrono::seconds longest) {
    const std::lock_guard lock(mutex_);
    std::erase_if(waiting_, [=](const auto& connection) {
        const auto& [socket, begin] = connection;
        if (steady_clock::now() - begin < longest) return false;
        shutdown(socket, SHUT_RDWR);
        return true;
    });
}

/// Whether a request has come before its connection was ended. If not, it isn't carried out, as nobody would
/// get the answer.
bool HttpServer::IsInTime(int socket) {
    const std::lock_guard lock(mutex_);
    return waiting_.erase(socket) == 1;
}

/// Ends connections that are too slow with their request. The library limits only the time between two bytes.
void HttpServer::Watch(const std::stop_token& end) {
    std::mutex own;
    std::unique_lock lock(own);
    std::condition_variable_any ended;
    while (!ended.wait_for(lock, end, std::chrono::seconds(1), [&] { return end.stop_requested(); }))
        EndWaiting(std::chrono::seconds(5));
}

} // namespace Server
