#pragma once

#include "CallTest.h"

/// Takes every kind of end callback and notes what it's told, such as "1" or "0 none".
struct Ear {
    Component* owner;
    std::vector<std::string>* heard;

    template <class... Args> operator Call<Args...>() const {
        return {owner, [heard = heard](Args... args) {
                    std::string text;
                    ((text += (text.empty() ? "" : " ") + Text(args)), ...);
                    heard->push_back(text);
                }};
    }

private:
    static std::string Text(int number) { return std::to_string(number); }
    static std::string Text(const Ref<Object>& object) { return object ? "object" : "none"; }
    template <class T> static std::string Text(const std::shared_ptr<T>& record) {
        return record ? "record" : "none";
    }
    template <class T> static std::string Text(const std::vector<T>& list) {
        return list.empty() ? "none" : "list";
    }
};

/// One operation and how it ends:
///
///     CallRow("api/Unit/UnitEnhanceEX", CALL(UnitEnhance(111001, 5, 6, 1, end)))
///         .Hears("1 record", "-7 record", "0 none")
///         .AppliesRefused()
struct CallRow {
    using Start = void (*)(DataUpdateManager& calls, const Ear& end);
    CallRow(std::string endpoint, Start start)
        : endpoint(std::move(endpoint))
        , start(start) {}

    /// What the end callback is told after a success, after the refusal -7, and without a readable answer.
    /// "silence" is no call.
    CallRow& Hears(std::string whenDone, std::string whenRefused, std::string whenLost) {
        success = std::move(whenDone), refused = std::move(whenRefused), lost = std::move(whenLost);
        return *this;
    }
    /// A refusal, too, changes the registry.
    CallRow& AppliesRefused() { return appliesRefused = true, *this; }
    /// Until there is an answer.
    CallRow& Repeats() { return repeats = true, *this; }
    /// Whoever is called back lifts the click block: always, or after a success only.
    CallRow& LeavesBlock() { return leavesBlock = leavesBlockWhenDone = true, *this; }
    CallRow& LeavesBlockWhenDone() { return leavesBlockWhenDone = true, *this; }

    std::string endpoint;
    Start start;
    std::string success = "1", refused = "-7", lost = "0";
    bool appliesRefused = false;
    bool repeats = false;
    bool leavesBlock = false;
    bool leavesBlockWhenDone = false;
};

#define CALL(...) [](DataUpdateManager& calls, [[maybe_unused]] const Ear& end) { calls.__VA_ARGS__; }

/// Each file with rows has some of these. `prepare` gives the player what the calls need.
struct CallRows {
    CallRows(void (*prepare)(Server::Account&), std::vector<CallRow> rows)
        : prepare(prepare)
        , rows(std::move(rows)) {
        All().push_back(this);
    }
    static std::vector<CallRows*>& All() {
        static std::vector<CallRows*> all;
        return all;
    }

    void (*prepare)(Server::Account&);
    std::vector<CallRow> rows;
};
