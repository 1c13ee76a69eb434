#pragma once

#include "engine/Object.h"

#include <string>

/// An advert that rewards whoever watches it to its end. Each can be shown once.
///
/// Here a placeholder stands on the screen for a few seconds. Other answers of "advert": "none" has none to
/// load, "closed" closes early.
class RewardedAd : public Component {
public:
    /// Begins to load one for this place in the game.
    static Ref<RewardedAd> Load(const std::string& unit);

    void OnEarned(Call<> call) { onEarned_ = std::move(call); }
    void OnClosedEarly(Call<> call) { onClosedEarly_ = std::move(call); }
    void OnFailedToLoad(Call<const std::string&> call) { onFailed_ = std::move(call); }

    bool IsLoaded() const { return loaded_; }
    void Show();
    /// While one plays, it has the screen and the back key to itself.
    static bool IsOnScreen();

private:
    Routine Fetch();
    Routine Play();

    bool loaded_ = false;
    Call<> onEarned_;
    Call<> onClosedEarly_;
    Call<const std::string&> onFailed_;
};
