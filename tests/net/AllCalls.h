#pragma once

#include "CallTest.h"

/// One operation and how it ends:
///
///     CallRow("api/Unit/UnitEnhanceEX", CALL(UnitEnhance(111001, 5, 6, 1, end)))
///         .CallsBackWith("1 record", "-7 record", "0 none")
///         .Changes("p_item p_unit")
///         .AlsoIfRefused()
struct CallRow {
    using Start = void (*)(DataUpdateManager& calls, const CallbackRecorder& end);
    CallRow(std::string endpoint, Start start)
        : endpoint(std::move(endpoint))
        , start(start) {}

    /// What the end callback gets after a success, after the refusal -7, and without a readable answer. "uid"
    /// stands for a code above 1000, and "silence" means that it isn't called.
    CallRow& CallsBackWith(std::string whenDone, std::string whenRefused, std::string whenLost) {
        success = std::move(whenDone), refused = std::move(whenRefused), lost = std::move(whenLost);
        return *this;
    }
    /// What the end callback gets after an answer and without one, for a request whose reply has no code, so
    /// that it can't be refused.
    CallRow& CallsBackWith(std::string whenAnswered, std::string whenLost) {
        readsCode = false;
        return CallsBackWith(whenAnswered, whenAnswered, std::move(whenLost)).AlsoIfRefused();
    }
    /// What the end callback gets when nobody can say whether the request was carried out; without this, the
    /// same as for a lost request.
    CallRow& CallsBackInDoubtWith(std::string what) { return doubt = std::move(what), *this; }
    /// The tables of DataManager that a success changes, in alphabetical order. Two rows of "p_item" have
    /// names of their own, "gold" and "elixir", and "serverTime" is the clock.
    CallRow& Changes(std::string tables) { return changes = std::move(tables), *this; }
    /// A refusal changes the same tables as a success.
    CallRow& AlsoIfRefused() { return refusalChanges.reset(), *this; }
    /// The tables that a refusal changes.
    CallRow& IfRefused(std::string tables) { return refusalChanges = std::move(tables), *this; }
    /// The tables that change even if the request gets lost, as another one is sent before it.
    CallRow& IfLost(std::string tables) { return lostChanges = std::move(tables), *this; }
    /// The request is repeated until there is an answer.
    CallRow& Repeats() { return repeats = true, *this; }
    /// The reply sets the balances anew, whatever the player had.
    CallRow& Refills() { return refills = true, *this; }
    /// The request doesn't wait for others, as it changes nothing of the player's.
    CallRow& Concurrent() { return takesTurn = false, *this; }
    /// This much time passes on the server before the request.
    CallRow& HoursLater(int hours) { return wait = TimeSpan::FromHours(hours), *this; }
    /// The server carries out the request after its tests, for the next rows to go on from there. Other rows
    /// change nothing on the server.
    CallRow& Commits() { return commits = true, *this; }

    std::string endpoint;
    Start start;
    std::string success = "1", refused = "-7", lost = "0";
    std::string doubt;
    std::string changes, lostChanges;
    std::optional<std::string> refusalChanges = "";
    bool readsCode = true;
    bool repeats = false;
    bool refills = false;
    bool takesTurn = true;
    TimeSpan wait;
    bool commits = false;
};

#define CALL(...)                                                                                            \
    [](DataUpdateManager& calls, [[maybe_unused]] const CallbackRecorder& end) { calls.__VA_ARGS__; }

/// The result code of the last row with Commits: a battle's uid.
inline int committedCode = 0;

/// The rows of one test. Their requests are sent one after the other by one player, to whom `prepare` gives
/// what they need.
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
