#include "server/HttpServer.h"

#include <sys/socket.h>

namespace Server {

namespace {

/// A connection that breaks off when this much has been read from it, when its request takes too long to
/// arrive, and when the server ends.
class BoundedStream : public httplib::Stream {
public:
    BoundedStream(httplib::Stream& stream, size_t most, const std::atomic<socket_t>& listener)
        : stream_(stream)
        , left_(most)
        , listener_(listener) {}

    /// Each try waits for a moment only. After an error of the connection, the next one finds its end.
    ssize_t read(char* bytes, size_t size) override {
        ssize_t count = -1;
        while (count < 0 && left_ && Now() < end_ && listener_ != INVALID_SOCKET)
            count = stream_.read(bytes, std::min(size, left_));
        left_ -= size_t(std::max<ssize_t>(count, 0));
        return count;
    }

    bool is_readable() const override { return stream_.is_readable(); }
    bool is_writable() const override { return stream_.is_writable(); }
    ssize_t write(const char* bytes, size_t size) override { return stream_.write(bytes, size); }
    void get_remote_ip_and_port(std::string& ip, int& port) const override {
        stream_.get_remote_ip_and_port(ip, port);
    }
    void get_local_ip_and_port(std::string& ip, int& port) const override {
        stream_.get_local_ip_and_port(ip, port);
    }
    socket_t socket() const override { return stream_.socket(); }

private:
    static constexpr auto Now = std::chrono::steady_clock::now;

    httplib::Stream& stream_;
    size_t left_;
    const std::chrono::steady_clock::time_point end_ = Now() + std::chrono::seconds(5);
    const std::atomic<socket_t>& listener_;
};

} // namespace

HttpServer::HttpServer() {
    set_tcp_nodelay(true);
    set_payload_max_length(longestBody);
    set_read_timeout(std::chrono::milliseconds(100));
    // No game packs its body, which could be of any length then.
    set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
        if (!request.has_header("Content-Encoding")) return HandlerResponse::Unhandled;
        response.status = 400;
        return HandlerResponse::Handled;
    });
}

/// One request a connection: an idle one would hold a thread, and the end of this server.
bool HttpServer::process_and_close_socket(socket_t socket) {
    constexpr size_t longestHeader = 16 << 10;
    const auto answer = [this](httplib::Stream& stream) {
        BoundedStream bounded(stream, longestHeader + longestBody, svr_sock_);
        bool isClosed = false;
        return process_request(bounded, true, isClosed, nullptr);
    };
    const bool isAnswered = httplib::detail::process_client_socket(
        socket, read_timeout_sec_, read_timeout_usec_, write_timeout_sec_, write_timeout_usec_, answer);
    shutdown(socket, SHUT_RDWR);
    httplib::detail::close_socket(socket);
    return isAnswered;
}

} // namespace Server
