#include "engine/Http.h"

#include <gmock/gmock.h>
#include <httplib.h>
#include <thread>

using namespace std::chrono_literals;
using testing::HasSubstr;
using testing::IsEmpty;

class HttpTest : public testing::Test {
protected:
    HttpTest() {
        server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(request.get_header_value("Content-Type") + "|" + request.body, "text/plain");
        });
        server.Get("/slow", [](const httplib::Request&, httplib::Response& response) {
            std::this_thread::sleep_for(500ms);
            response.set_content("late", "text/plain");
        });
        server.Get("/broken", [](const httplib::Request&, httplib::Response& response) {
            response.set_content_provider(100, "text/plain", [](size_t, size_t, httplib::DataSink& sink) {
                sink.write("half", 4);
                return false;
            });
        });
        server.Get("/endless", [](const httplib::Request&, httplib::Response& response) {
            response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
                return sink.write(std::string(1 << 20, 'x').data(), 1 << 20);
            });
        });
        server.set_keep_alive_max_count(1); // or stopping waits for idle connections
        const int port = server.bind_to_any_port("127.0.0.1");
        address = "http://127.0.0.1:" + std::to_string(port);
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }

    ~HttpTest() override {
        server.stop();
        thread.join();
    }

    static HttpRequest& Wait(const std::shared_ptr<HttpRequest>& request) {
        while (!request->Done()) std::this_thread::sleep_for(1ms);
        return *request;
    }

    httplib::Server server;
    std::thread thread;
    std::string address;
};

TEST_F(HttpTest, ManyPostsAtOnceCarryRawBytesAndHeaders) {
    std::vector<std::shared_ptr<HttpRequest>> requests;
    for (int i = 0; i < 20; ++i) {
        const std::string body = std::string("a\0\xff", 3) + std::to_string(i);
        requests.push_back(HttpPost(address + "/echo", body, {"Content-Type: application/json"}, 5));
    }
    for (int i = 0; i < 20; ++i) {
        const HttpRequest& request = Wait(requests[i]);
        EXPECT_THAT(request.error, IsEmpty());
        EXPECT_EQ(request.text, std::string("application/json|a\0\xff", 20) + std::to_string(i));
    }
}

TEST_F(HttpTest, EveryFailureEndsWithAReason) {
    EXPECT_THAT(Wait(HttpGet(address + "/nowhere")).error, HasSubstr("404"));
    EXPECT_THAT(Wait(HttpGet(address + "/broken")).error, Not(IsEmpty()));
    EXPECT_THAT(Wait(HttpGet(address + "/endless")).error, Not(IsEmpty()));
    EXPECT_THAT(Wait(HttpGet("http://127.0.0.1:1/")).error, Not(IsEmpty()));
    EXPECT_THAT(Wait(HttpGet("file:///etc/hostname")).error, Not(IsEmpty()));
    EXPECT_THAT(Wait(HttpGet("")).error, Not(IsEmpty()));
}

TEST_F(HttpTest, TimeOutIsInSecondsAndStartingNeverWaits) {
    const auto begin = std::chrono::steady_clock::now();
    const auto request = HttpGet(address + "/slow", {}, 0.1);
    const auto patient = HttpGet(address + "/slow", {}, 10);
    EXPECT_FALSE(request->Done());
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 50ms);
    EXPECT_THAT(Wait(request).error, Not(IsEmpty()));
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 400ms);
    EXPECT_EQ(Wait(patient).text, "late");
}
