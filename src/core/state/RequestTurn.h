#pragma once

#include <memory>

/// Lets requests that set balances go one after the other. They send new totals, not differences, so of two
/// under way at once the later would wipe out the earlier. Making this object joins the queue; destroying it
/// leaves the queue, however its routine ends:
///
///     const RequestTurn turn(false);
///     while (!turn.HasCome()) co_await NextFrame();
class RequestTurn {
public:
    /// Repeated requests wait behind all others, as many of them pile up while their endpoint fails.
    explicit RequestTurn(bool isRepeat);
    RequestTurn(const RequestTurn&) = delete;

    /// Whether all requests before this one have left the queue.
    bool HasCome() const;
    /// Begins a new queue. Requests that wait in the old one are never sent, and nobody waits for them.
    static void StartOver();

private:
    std::shared_ptr<void> place_;
};
