#include "server/HttpServer.h"

#include "WaitForHttp.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

using namespace std::chrono_literals;

/// Opens a connection that sends this text, and then neither sends more nor reads any answer.
static int SendOnly(std::string_view text, int port) {
    sockaddr_in address{
        .sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {}, .sin_zero = {}};
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const int connection = socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    EXPECT_EQ(write(connection, text.data(), text.size()), ssize_t(text.size()));
    return connection;
}

TEST(HttpServerTest, SlowSendersDelayNeitherOthersNorTheShutdown) {
    std::atomic<bool> isAsked = false;
    std::optional<Server::HttpServer> server(std::in_place, [&](const Server::Request&) {
        isAsked = true;
        isAsked.notify_one();
        std::this_thread::sleep_for(50ms);
        return Server::Response{.body = "done"};
    });
    const int port = server->Listen(0);
    std::vector<int> slow(60);
    for (int& connection : slow) connection = SendOnly("POST", port);

    const auto request = HttpGet("http://127.0.0.1:" + std::to_string(port));
    isAsked.wait(false);
    server.reset();
    EXPECT_EQ(WaitForHttp(request).text, "done") << request->error;
    for (const int connection : slow) close(connection);
}

TEST(HttpServerTest, WhoeverStopsSendingOrTakingIsLeftAfterSomeSeconds) {
    std::optional<Server::HttpServer> server(std::in_place, [](const Server::Request&) {
        return Server::Response{.body = std::string(16 << 20, 'x')};
    });
    const int port = server->Listen(0);
    const int taker = SendOnly("GET / HTTP/1.1\r\nHost: here\r\n\r\n", port);
    const int sender = SendOnly("POST", port);
    char none;
    EXPECT_EQ(read(sender, &none, 1), 0);
    server.reset();
    close(sender);
    close(taker);
}
