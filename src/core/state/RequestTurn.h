#pragma once

#include <memory>

/// A place in the line of the requests that set balances. The server is told new totals, not differences, so
/// of two such requests under way the later one would wipe out the earlier. The place is taken when this is
/// made, and given up when it is destroyed, however its routine ends:
///
///     const RequestTurn turn(false);
///     while (!turn.HasCome()) co_await NextFrame();
class RequestTurn {
public:
    /// Repeats stand behind all others: many pile up while their endpoint fails.
    explicit RequestTurn(bool isRepeat);
    RequestTurn(const RequestTurn&) = delete;

    /// Whether all that stood before it are gone.
    bool HasCome() const;
    /// Begins a new line, in which nobody waits for those of the old one. Their turn never comes.
    static void StartOver();

private:
    std::shared_ptr<void> place_;
};
