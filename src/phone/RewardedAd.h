#pragma once

#include "engine/Object.h"

#include <string>

/// An advert that rewards the player for watching it to its end. Each can be shown once.
///
/// Here a placeholder is shown for a few seconds. "advert" in "phone.json" may be "earned", "none" (there is
/// no advert to load) or "closed" (the player closes it early).
class RewardedAd : public Component {
public:
    /// Begins to load an advert. `unit` is an id of the advert service, and has no effect here.
    static WeakRef<RewardedAd> Load(const std::string& unit);

    void OnEarned(Callback<> callback) { onEarned_ = std::move(callback); }
    void OnClosedEarly(Callback<> callback) { onClosedEarly_ = std::move(callback); }
    void OnFailedToLoad(Callback<const std::string&> callback) { onFailed_ = std::move(callback); }

    bool IsLoaded() const { return loaded_; }
    void Show();
    /// Whether an advert is playing. It covers the whole screen, and the back key does nothing.
    static bool IsOnScreen();

private:
    Routine Fetch();
    Routine Play();

    bool loaded_ = false;
    Callback<> onEarned_;
    Callback<> onClosedEarly_;
    Callback<const std::string&> onFailed_;
};
