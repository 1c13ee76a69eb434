#pragma once

#include <httplib.h>

namespace Server {

/// Many times what the longest form of a game takes.
inline constexpr size_t longestBody = 256 << 10;

/// Reads no more of a request than a game ever sends, whatever its sender says of its length, and waits for
/// it only some seconds.
class HttpServer : public httplib::Server {
public:
    HttpServer();

private:
    bool process_and_close_socket(socket_t socket) override;
};

} // namespace Server
