#pragma once

#include <functional>
#include <string>

/// A request held back by a test, which decides when it reaches the server and when the game gets the answer.
/// So neither threads nor the wall clock change the order of events.
struct InterceptedRequest {
    std::string url;
    /// Sends the request to the server and waits for the answer.
    std::function<void()> send;
    /// Ends the request for the game, with that answer or with a broken connection.
    std::function<void(bool isAnswered)> end;
};

/// Passes all requests to this function from now on, so that a test can be repeated exactly. With an empty
/// function they go straight to the server again.
void InterceptHttp(std::function<void(InterceptedRequest)> interceptor);
