#pragma once

#include "engine/Object.h"

#include <optional>
#include <string>

/// The client of the hosted chat service. Here there is no service: it counts as initialised and refuses to
/// connect, unless the answer of "chat" is "ok".
class ChatClient : public Component {
public:
    struct Member {
        std::string id;
        std::string country; // the language of messages that don't tell theirs
    };

    static ChatClient& Ins();
    void OnCreate() override;

    void Initialize(std::string projectId) { projectId_ = std::move(projectId); }
    bool Initialized() const { return projectId_.has_value(); }
    /// Always calls back, without a member when the service can't be reached.
    void Connect(std::string memberId, Call<std::optional<Member>> end);

private:
    Routine Answer(std::string memberId, Call<std::optional<Member>> end);

    std::optional<std::string> projectId_;
};
