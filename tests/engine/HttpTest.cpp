#include "engine/Http.h"

#include "WaitForHttp.h"
#include "server/HttpServer.h"

#include <gmock/gmock.h>

using namespace std::chrono_literals;
using testing::HasSubstr;
using testing::IsEmpty;

class HttpTest : public testing::Test {
protected:
    ~HttpTest() override { SendLateAnswers(); }

    Server::Response Answer(const Server::Request& request) {
        if (request.path == "/echo") return {.body = request.Header("Content-Type") + "|" + request.body};
        if (request.path == "/late") return isHeld.wait(true), Server::Response{.body = "late"};
        if (request.path == "/broken") return {.body = "half", .isCutOff = true};
        if (request.path == "/endless") return {.body = std::string(65 << 20, 'x')};
        return {.status = 404};
    }
    void SendLateAnswers() {
        isHeld = false;
        isHeld.notify_all();
    }

    std::atomic<bool> isHeld = true;
    Server::HttpServer server{[this](const Server::Request& request) { return Answer(request); }};
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Listen(0));
};

TEST_F(HttpTest, ManyPostsAtOnceCarryRawBytesAndHeaders) {
    std::vector<std::shared_ptr<HttpRequest>> requests;
    for (int i = 0; i < 20; ++i) {
        const std::string body = std::string("a\0\xff", 3) + std::to_string(i);
        requests.push_back(HttpPost(address + "/echo", body, {"Content-Type: application/json"}, 5));
    }
    for (int i = 0; i < 20; ++i) {
        const HttpRequest& request = WaitForHttp(requests[i]);
        EXPECT_THAT(request.error, IsEmpty());
        EXPECT_EQ(request.text, std::string("application/json|a\0\xff", 20) + std::to_string(i));
    }
}

TEST_F(HttpTest, EveryFailureEndsWithAReason) {
    EXPECT_THAT(WaitForHttp(HttpGet(address + "/nowhere")).error, HasSubstr("404"));
    EXPECT_THAT(WaitForHttp(HttpGet(address + "/broken")).error, Not(IsEmpty()));
    EXPECT_THAT(WaitForHttp(HttpGet(address + "/endless")).error, Not(IsEmpty()));
    EXPECT_THAT(WaitForHttp(HttpGet("http://127.0.0.1:1/")).error, Not(IsEmpty()));
    EXPECT_THAT(WaitForHttp(HttpGet("file:///etc/hostname")).error, Not(IsEmpty()));
    EXPECT_THAT(WaitForHttp(HttpGet("")).error, Not(IsEmpty()));
    EXPECT_THAT(WaitForHttp(HttpGet(address + "/late", {}, 20)).error, HasSubstr("abort")); // stands still
}

TEST_F(HttpTest, TimeOutIsInSecondsAndStartingNeverWaits) {
    const auto request = HttpGet(address + "/late", {}, 0.1);
    const auto patient = HttpGet(address + "/late", {}, 10);
    EXPECT_THAT(WaitForHttp(request).error, Not(IsEmpty()));
    EXPECT_FALSE(patient->Done());
    SendLateAnswers();
    EXPECT_EQ(WaitForHttp(patient).text, "late");
}
