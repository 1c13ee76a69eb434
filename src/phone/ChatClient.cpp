#include "phone/ChatClient.h"

#include "engine/Tween.h"
#include "engine/World.h"
#include "phone/Answers.h"

ChatClient& ChatClient::Ins() { return Single<ChatClient>(); }
void ChatClient::OnCreate() { World::Keep(object()); }

void ChatClient::Connect(std::string memberId, Call<std::optional<Member>> end) {
    CallAfter(*this, 0.1f, {this, [=, this] {
                                const bool reached = PhoneAnswer("chat", "none") == "ok";
                                end(reached ? std::optional(Member{memberId, "ja"}) : std::nullopt);
                                if (reached) onConnected_();
                            }});
}
