/*
 * Compares the "push" entry with the last one seen once a second, and passes a changed one to the
 * handler if it is an object. Values that aren't strings are left out of the message.
 */
#include "phone/PushService.h"

#include "engine/World.h"
#include "phone/Answers.h"

#include <nlohmann/json.hpp>

PushService& PushService::Ins() { return Single<PushService>(); }

void PushService::OnCreate() {
    World::MakePersistent(object());
    Start(Listen());
}

Routine PushService::Listen() {
    // What is there at the start counts as seen, so it isn't delivered.
    auto last = PhoneAnswers()["push"];
    while (true) {
        co_await RealSeconds(1);
        const auto push = PhoneAnswers()["push"];
        if (push == last) continue;
        last = push;
        if (push.is_object()) RunGuarded([&] { Deliver(push); });
    }
}

void PushService::Deliver(const nlohmann::ordered_json& push) {
    Message message{push.value("from", ""), {}};
    const auto data = push.value("data", nlohmann::ordered_json::object());
    for (const auto& [key, value] : data.items())
        if (value.is_string()) message.data.emplace_back(key, value.get<std::string>());
    onMessage_(message);
}
