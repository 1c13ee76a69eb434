/*
 * Takes an advert from Load through Fetch to Show and Play, and reports the outcome by one of the
 * three callbacks. They should be set right after Load, before the fetch's wait is over.
 */
#include "phone/RewardedAd.h"

#include "engine/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/SceneFile.h"
#include "phone/Answers.h"

WeakRef<RewardedAd> RewardedAd::Load(const std::string&) {
    auto& ad = World::Persistent().NewChild("RewardedAd")->Add<RewardedAd>();
    ad.Start(ad.Fetch());
    return &ad;
}

Routine RewardedAd::Fetch() {
    co_await RealSeconds(0.3);
    loaded_ = PhoneAnswer("advert", "earned") != "none";
    if (!loaded_) onFailed_("there is no advert");
}

void RewardedAd::Show() {
    // The exchange uses the advert up, so Show does nothing before loading or a second time.
    if (std::exchange(loaded_, false)) Start(Play());
}

static WeakRef<Object> advertOnScreen;

bool RewardedAd::IsOnScreen() { return bool(advertOnScreen); }

Routine RewardedAd::Play() {
    const WeakRef<Object> screen = advertOnScreen = SceneFile::Copy("Prefab/PF_Advert", object());
    const bool earned = PhoneAnswer("advert", "earned") != "closed";
    // An earned advert shows 3, 2, 1; one closed early shows only 3, as 2 > 2 ends the loop.
    for (int left = 3; left > (earned ? 0 : 2); --left) {
        if (screen) screen->Find("Count")->Get<Label>()->SetText(std::to_string(left));
        co_await RealSeconds(1);
    }
    if (screen) screen->Destroy();
    if (earned)
        onEarned_();
    else
        onClosedEarly_();
}
