/*
 * Plays the two full-screen summon effects as timed coroutines. Both unfold the panel, build up
 * tension with a shake, burst open with a flash, and end in FadeOut, which calls `finish`. The
 * waits are tuned to the lengths of the tweens running beside them, so a changed duration usually
 * needs its wait changed too. From Unfold until the end of FadeOut, the reward popup's
 * isGachaPlaying flag is set.
 */
#include "commerce/summon/GachaEffects.h"

#include "engine/motion/Particles.h"
#include "engine/ui/Fades.h"
#include "shell/UIManager.h"
#include "shell/popups/ItemGetPopUpCtr.h"
#include "shell/services/SoundManager.h"

#include <cmath>

COMPONENT(UnitGachaEffect);
COMPONENT(EquipGachaEffect);

// ---- what both do

void GachaEffect::Unfold(int sound, float seconds) {
    Ui().itemGetPopUpCtr->isGachaPlaying = true;
    object().Get<Panel>()->SetAlpha(1);
    // Starts with no height, so that the panel unfolds vertically.
    object().SetScale({1, 0});
    object().SetActive(true);
    SoundManager::Instance().PlaySFX(sound);
    ScaleTo(object(), {1, 1}, seconds).Easing(Ease::InCubic);
}

Routine GachaEffect::FadeOut(Callback<> finish, double lingering) {
    FadeTo(*object().Get<Panel>(), 0, 0.3f);
    // Calls `finish` 0.2 seconds into a fade of 0.3, so the reward popup opens while the effect is
    // still vanishing. `lingering` must outlast the remaining 0.1 seconds, or the fade is cut off.
    co_await Seconds(0.2);
    finish();
    co_await Seconds(lingering);
    Ui().itemGetPopUpCtr->isGachaPlaying = false;
    object().SetActive(false);
}

void GachaEffect::Flash() {
    Sprite& flash = *Find<Sprite>("Flash");
    flash.SetAlpha(0.85f);
    FadeTo(flash, 0, 0.35f);
}

/// Shakes an object ever harder, and leaves it upright.
static void Shake(Object& object, float seconds) {
    constexpr float strokesPerSecond = 7, mostDegrees = 13, fullTurn = 6.2832f;
    const auto shake = [&object, seconds](float part, float) {
        const float swing = std::sin(part * seconds * strokesPerSecond * fullTurn);
        // The swing grows with time, up to 6.5 degrees halfway. Over 0.75 seconds there are 5.25
        // strokes, so the sine does not end at zero and the last step has to set the object
        // upright.
        object.SetRotation(part < 1 ? swing * part * mostDegrees : 0);
    };
    Tween(object, seconds, shake).Easing(Ease::Linear);
}

static void PopOpen(Object& object, float from, float to) {
    object.SetScale(from);
    // OutBack overshoots the target size before it settles, which gives the burst its kick.
    ScaleTo(object, {to, to}, 0.45f).Easing(Ease::OutBack);
}

// ---- units

void UnitGachaEffect::Play(int maxRare, Callback<> finish) {
    // Resets the look before the panel appears; otherwise the colours of the previous draw would
    // show.
    ShowPhase("Off", "gacha_cell1", 0.6f, "2_C");
    Unfold(SoundManager::SFX_UNIT_GACHA, 0.2f);
    Start(Steps(maxRare, std::move(finish)));
}

void UnitGachaEffect::ShowPhase(const char* effect, const char* cell, float cellScale, const char* orb) {
    const Object& effects = *Find("BG_Spr/Incubate_Effect");
    // Leaves on just the child with the given name. A name that no child has turns all of them
    // off.
    for (int i = 0; i < effects.ChildCount(); ++i)
        effects.Child(i)->SetActive(effects.Child(i)->name == effect);
    Find<Sprite>("BG_Spr/Incubate_Spr/Cell")->SetSprite(cell);
    Find("BG_Spr/Incubate_Spr/Cell")->SetScale(cellScale);
    Find<Sprite>("BG_Spr/Incubate_Spr/Orb")->SetSprite(orb);
}

Routine UnitGachaEffect::Steps(int maxRare, Callback<> finish) {
    constexpr int purpleRarity = 3, rainbowRarity = 5;
    const WeakRef<Object> incubator = Find("BG_Spr/Incubate_Spr");
    incubator->SetScale(1);
    ScaleTo(*incubator, {0.8f, 0.8f}, 0.75f).Easing(Ease::InQuad);
    Shake(*incubator, 0.75f);
    // Slightly longer than the 0.75 seconds of shrinking and shaking, so both have ended when the
    // orb bursts.
    co_await Seconds(0.8);

    // Checks the highest tier first: 5 and up is rainbow, 3 and 4 are purple, and the rest,
    // including 0, is normal.
    if (maxRare >= rainbowRarity)
        ShowPhase("SRareEffect", "gacha_cell3_rainbow", 1.3f, "2_C_rainbow");
    else if (maxRare >= purpleRarity)
        ShowPhase("RareEffect", "gacha_cell3_purple", 1.3f, "2_C_purple");
    else
        ShowPhase("NormalEffect", "gacha_cell3", 1.3f, "2_C");
    Flash();
    PopOpen(*incubator, 0.8f, 1.25f);
    co_await Seconds(1.2);

    Find<Particles>("BG_Spr/Incubate_Effect")->Stop();
    ScaleTo(*incubator, {2.2f, 2.2f}, 0.9f).Easing(Ease::InBack);
    // The growth takes 0.9 seconds, so its last 0.3 run together with the fade.
    co_await Seconds(0.6);
    co_await FadeOut(finish, 0.5);
}

// ---- ancient equipment

void EquipGachaEffect::Play(Callback<> finish) {
    // Hides what the previous run left visible, as the steps turn these parts on one by one.
    for (const char* part : {"Box", "Dust", "Light"}) Find(part)->SetActive(false);
    Unfold(SoundManager::SFX_EQUIP_GACHA, 0.3f);
    Start(Steps(std::move(finish)));
}

Routine EquipGachaEffect::Steps(Callback<> finish) {
    const WeakRef<Object> box = Find("Box");
    co_await Seconds(0.3);
    box->SetActive(true);
    box->SetScale(1);
    box->SetPosition({0, 500});
    MoveTo(*box, {0, 0}, 0.5f).Easing(Ease::OutBounce);
    // OutBounce first reaches the ground after about 36% of its time, here 0.18 seconds, so the
    // dust rises with the impact.
    co_await Seconds(0.2);
    Find("Dust")->SetActive(true);
    co_await Seconds(0.5);
    Shake(*box, 0.9f);
    co_await Seconds(0.9);

    Find("Light")->SetActive(true);
    Flash();
    PopOpen(*box, 0.85f, 1.25f);
    co_await Seconds(1.3);
    co_await FadeOut(finish, 1);
}
