#pragma once

#include <functional>
#include <string>

/// A request that goes nowhere by itself. Whoever holds it says when it reaches the server and when the game
/// hears of it, so neither threads nor the wall clock have a part in the order of things.
struct HttpErrand {
    std::string url;
    /// Takes it to the server, and waits for the answer.
    std::function<void()> send;
    /// The game gets that answer, or else a broken connection.
    std::function<void(bool isAnswered)> end;
};

/// For tests that have to repeat themselves: from now on all requests go this way; with none, as usual again.
void DetourHttp(std::function<void(HttpErrand)> detour);
