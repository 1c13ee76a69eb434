#include "battle/AnimaRiseEffect.h"

#include "engine/motion/Particles.h"
#include "engine/ui/Fades.h"
#include "shell/services/SoundManager.h"

COMPONENT(AnimaRiseEffect);

void AnimaRiseEffect::OnCreate() {
    Bind(blackBg, "Background/black");
    object().SetActive(false);
}

void AnimaRiseEffect::Begin(const std::vector<Skeleton*>& partners) {
    SoundManager::Instance().PlaySFX(SoundManager::SFX_USE_SKILL);
    backgroundFade.Kill();
    blackBg->SetAlpha(0);
    object().SetActive(true);
    backgroundFade = FadeTo(*blackBg, 0.63f, 0.8f).InRealTime();
    for (size_t i = 0; i < 2; ++i) {
        Object& sparks = *object().Child(int(i) + 2);
        sparks.SetActive(i < partners.size());
        if (i < partners.size()) sparks.SetWorldPosition(partners[i]->object().WorldPosition());
    }
}

void AnimaRiseEffect::End() {
    backgroundFade.Kill();
    StopSparks();
    backgroundFade = FadeTo(*blackBg, 0, 0.8f).InRealTime().OnEnd({this, &AnimaRiseEffect::HideAtOnce});
}

void AnimaRiseEffect::StopSparks() {
    for (Particles* each : object().GetInChildren<Particles>()) each->Stop();
}

void AnimaRiseEffect::HideAtOnce() {
    backgroundFade.Kill();
    object().SetActive(false);
}
