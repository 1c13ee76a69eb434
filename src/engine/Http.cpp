#include "engine/Http.h"

#include "engine/InterceptHttp.h"

#include <chrono>
#include <cstdlib>
#include <curl/curl.h>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <utility>

constexpr std::chrono::seconds longestStall(8); // without a connection, or without a new byte
constexpr size_t longestAnswer = 64 << 20;      // bytes; several times the longest that a server sends

namespace {

/// What curl needs for as long as a request lasts.
struct Transfer {
    std::shared_ptr<HttpRequest> request = std::make_shared<HttpRequest>();
    std::string url;
    std::string body;
    CURL* easy = curl_easy_init();
    curl_slist* headers = nullptr;
    char reason[CURL_ERROR_SIZE] = "";
    curl_off_t moved = -1; // bytes sent and received; below 0 until it begins
    std::chrono::steady_clock::time_point movedAt;

    Transfer() = default;
    Transfer(const Transfer&) = delete;
    ~Transfer() {
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }

    void StoreResult(CURLcode result) {
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        if (result != CURLE_OK) {
            request->error = reason[0] ? reason : curl_easy_strerror(result);
            return;
        }
        request->status = int(status);
        if (status < 200 || status >= 300) request->error = "HTTP status " + std::to_string(status);
    }
};

} // namespace

static std::atomic<int> pendingRequests;

int PendingHttpRequests() { return pendingRequests; }

/// Runs all transfers on a thread of their own, so that an answer from this machine is there before the next
/// frame.
class HttpWorker {
public:
    HttpWorker()
        : thread_([this] { Run(); }) {}

    ~HttpWorker() {
        stop_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
        for (auto& [easy, transfer] : running_) curl_multi_remove_handle(multi_, easy);
        running_.clear();
        curl_multi_cleanup(multi_);
    }

    void Start(std::unique_ptr<Transfer> transfer) {
        ++pendingRequests;
        {
            std::lock_guard lock(mutex_);
            started_.push_back(std::move(transfer));
        }
        curl_multi_wakeup(multi_);
    }

    static void End(HttpRequest& request) { request.done_.store(true, std::memory_order_release); }

private:
    void Run() {
        while (!stop_) {
            AddStarted();
            int count = 0;
            curl_multi_perform(multi_, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi_, &count)) {
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            }
            // Milliseconds. Short during transfers, to notice stalls.
            const int longestWait = running_.empty() ? 60'000 : 1000;
            curl_multi_poll(multi_, nullptr, 0, longestWait, nullptr);
        }
    }

    void AddStarted() {
        std::lock_guard lock(mutex_);
        for (auto& transfer : started_) {
            curl_multi_add_handle(multi_, transfer->easy);
            running_[transfer->easy] = std::move(transfer);
        }
        started_.clear();
    }

    void Finish(CURL* easy, CURLcode result) {
        curl_multi_remove_handle(multi_, easy);
        const auto transfer = std::move(running_.extract(easy).mapped());
        transfer->StoreResult(result);
        End(*transfer->request);
        --pendingRequests;
    }

    CURLM* multi_ = curl_multi_init();
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> running_; // used by the thread alone
    std::mutex mutex_;
    std::vector<std::unique_ptr<Transfer>> started_; // guarded by the mutex
    std::atomic<bool> stop_ = false;
    std::thread thread_;
};

/// Adds received bytes to the answer. If that would get too long, adds none, which curl treats as an error.
static size_t Receive(char* bytes, size_t, size_t count, void* answer) {
    std::string& text = *static_cast<std::string*>(answer);
    if (text.size() + count > longestAnswer) return 0;
    text.append(bytes, count);
    return count;
}

/// Ends a transfer that stands still. Curl's own limit is for the average speed, and acts seconds later.
static int EndIfStalled(void* data, curl_off_t, curl_off_t received, curl_off_t, curl_off_t sent) {
    Transfer& transfer = *static_cast<Transfer*>(data);
    const auto now = std::chrono::steady_clock::now();
    const curl_off_t moved = received + sent;
    if (std::exchange(transfer.moved, moved) != moved) transfer.movedAt = now;
    return now - transfer.movedAt > longestStall;
}

/// The hosts that are reached without the environment's proxy: always this machine, where the local game
/// server runs.
static std::string WithoutProxy() {
    const char* named = std::getenv("no_proxy");
    return std::string("localhost,127.0.0.1") + (named ? std::string(",") + named : "");
}

static std::unique_ptr<Transfer> Prepare(const std::string& url, const HttpHeaders& headers, double timeout) {
    auto transfer = std::make_unique<Transfer>();
    transfer->url = url;
    CURL* easy = transfer->easy;
    for (const std::string& line : headers)
        transfer->headers = curl_slist_append(transfer->headers, line.c_str());
    curl_easy_setopt(easy, CURLOPT_URL, url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer->headers);
    curl_easy_setopt(easy, CURLOPT_NOPROXY, WithoutProxy().c_str());
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, transfer->reason);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer->request->text);
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, long(timeout * 1000));
    curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, EndIfStalled);
    curl_easy_setopt(easy, CURLOPT_XFERINFODATA, transfer.get());
    return transfer;
}

static std::function<void(InterceptedRequest)> interceptor;

void InterceptHttp(std::function<void(InterceptedRequest)> newInterceptor) {
    interceptor = std::move(newInterceptor);
}

static InterceptedRequest Intercept(std::shared_ptr<Transfer> transfer) {
    curl_easy_setopt(transfer->easy, CURLOPT_TIMEOUT_MS, 0L);
    const auto send = [transfer] { transfer->StoreResult(curl_easy_perform(transfer->easy)); };
    const auto end = [request = transfer->request](bool isAnswered) {
        if (!isAnswered) request->error = "the connection broke off", request->status = 0;
        HttpWorker::End(*request);
    };
    return {transfer->url, send, end};
}

static std::shared_ptr<HttpRequest> Start(std::unique_ptr<Transfer> transfer) {
    static HttpWorker worker;
    const auto request = transfer->request;
    if (interceptor)
        interceptor(Intercept(std::move(transfer)));
    else
        worker.Start(std::move(transfer));
    return request;
}

std::shared_ptr<HttpRequest> HttpPost(const std::string& url, std::string body, const HttpHeaders& headers,
                                      double timeout) {
    auto transfer = Prepare(url, headers, timeout);
    transfer->body = std::move(body);
    curl_easy_setopt(transfer->easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer->body.size()));
    curl_easy_setopt(transfer->easy, CURLOPT_POSTFIELDS, transfer->body.data());
    return Start(std::move(transfer));
}

std::shared_ptr<HttpRequest> HttpGet(const std::string& url, const HttpHeaders& headers, double timeout) {
    return Start(Prepare(url, headers, timeout));
}
