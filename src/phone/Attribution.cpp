#include "phone/Attribution.h"

#include "engine/Log.h"

void Attribution::Start(std::string_view /*appToken*/, bool production) {
    Log(production ? "attribution: in production" : "attribution: in the sandbox");
}

void Attribution::Track(const Event& event) {
    const std::string revenue =
        event.currency.empty() ? "" : ", " + std::to_string(event.revenue) + event.currency;
    Log("attribution: event " + event.token + revenue);
}
