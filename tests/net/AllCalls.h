#pragma once

#include "CallTest.h"

/// One operation and how it ends:
///
///     CallRow("api/Unit/UnitEnhanceEX", CALL(UnitEnhance(111001, 5, 6, 1, end)))
///         .Hears("1 record", "-7 record", "0 none")
///         .Changes("p_item p_unit")
///         .AlsoIfRefused()
struct CallRow {
    using Start = void (*)(DataUpdateManager& calls, const Ear& end);
    CallRow(std::string endpoint, Start start)
        : endpoint(std::move(endpoint))
        , start(start) {}

    /// What the end callback is told after a success, after the refusal -7, and without a readable answer.
    /// "silence" is no call, and "uid" a code above 1000.
    CallRow& Hears(std::string whenDone, std::string whenRefused, std::string whenLost) {
        success = std::move(whenDone), refused = std::move(whenRefused), lost = std::move(whenLost);
        return *this;
    }
    /// The same for a call that reads no code, and so can't be refused.
    CallRow& Hears(std::string whenAnswered, std::string whenLost) {
        readsCode = false;
        return Hears(whenAnswered, whenAnswered, std::move(whenLost)).AlsoIfRefused();
    }
    /// The same when nobody can say whether it was carried out, if that is something else.
    CallRow& HearsOfDoubt(std::string what) { return doubt = std::move(what), *this; }
    /// The registry's tables that a success changes, in the order of the alphabet. The rows of "gold" and
    /// "elixir" stand apart from the other items, and "serverTime" is the clock.
    CallRow& Changes(std::string tables) { return changes = std::move(tables), *this; }
    /// A refusal changes the same, or some of them.
    CallRow& AlsoIfRefused() { return refusalChanges.reset(), *this; }
    CallRow& IfRefused(std::string tables) { return refusalChanges = std::move(tables), *this; }
    /// What another call changes, which runs first.
    CallRow& IfLost(std::string tables) { return lossChanges = std::move(tables), *this; }
    /// Until there is an answer.
    CallRow& Repeats() { return repeats = true, *this; }
    /// The reply's item rows aren't sums of what the player had.
    CallRow& Refills() { return refills = true, *this; }
    /// What it changes is not the player's.
    CallRow& OutOfTurn() { return takesTurn = false, *this; }
    /// This much time passes on the server before the call.
    CallRow& HoursLater(int hours) { return wait = TimeSpan::FromHours(hours), *this; }
    /// Calls are only rehearsed. This one is made for good at last, and the next rows go on from there.
    CallRow& Kept() { return isKept = true, *this; }

    std::string endpoint;
    Start start;
    std::string success = "1", refused = "-7", lost = "0";
    std::string doubt;
    std::string changes, lossChanges;
    std::optional<std::string> refusalChanges = "";
    bool readsCode = true;
    bool repeats = false;
    bool refills = false;
    bool takesTurn = true;
    TimeSpan wait;
    bool isKept = false;
};

#define CALL(...) [](DataUpdateManager& calls, [[maybe_unused]] const Ear& end) { calls.__VA_ARGS__; }

/// The code of the last call that was kept: a battle's uid.
inline int keptCode = 0;

/// Calls of one player, whom `prepare` gives what they need. Each family is a test.
struct CallRows {
    CallRows(const char* name, void (*prepare)(Server::Account&), std::vector<CallRow> rows)
        : name(name)
        , prepare(prepare)
        , rows(std::move(rows)) {
        All().push_back(this);
    }
    static std::vector<const CallRows*>& All() {
        static std::vector<const CallRows*> all;
        return all;
    }

    const char* name;
    void (*prepare)(Server::Account&);
    std::vector<CallRow> rows;
};
