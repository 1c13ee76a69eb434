#pragma once

#include "shell/widgets/Waiting.h"

/// For as long as somebody keeps the result, no screen can be tapped and the back key is off. Unlike the
/// click block, no other request can lift it.
[[nodiscard]] std::shared_ptr<void> RaiseShield();

/// The end callback of a request that enters or sweeps a mode: meanwhile the player can neither send it again
/// nor go elsewhere.
template <class Owner, class Handler> auto ShieldedUntil(Owner* owner, Handler handler) {
    return WaitingCall<Owner, Handler>{RaiseShield(), owner, std::move(handler)};
}
