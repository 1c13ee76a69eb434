#include "phone/ChatClient.h"

#include "engine/World.h"
#include "phone/Answers.h"

ChatClient& ChatClient::Ins() { return Single<ChatClient>(); }
void ChatClient::OnCreate() { World::Keep(object()); }

void ChatClient::Connect(std::string memberId, Call<std::optional<Member>> end) {
    Start(Answer(std::move(memberId), std::move(end)));
}

Routine ChatClient::Answer(std::string memberId, Call<std::optional<Member>> end) {
    co_await NextFrame();
    const bool reached = PhoneAnswer("chat", "none") == "ok";
    end(reached ? std::optional(Member{memberId, "ja"}) : std::nullopt);
}
