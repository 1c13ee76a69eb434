#include "battle/DamageNumberCtr.h"

#include "battle/BattleSceneManager.h"
#include "battle/BattleUnit.h"
#include "engine/Preferences.h"
#include "engine/ui/Fades.h"

COMPONENT(DamageNumberCtr);

struct DamageLook {
    Color upper;
    Color lower;
    Color outline;
};

static const DamageLook& Look(int isCritical) {
    using enum Model::HitKind;
    static const DamageLook normal{Color::Hex(0xffffff), Color::Hex(0xffffff), Color::Hex(0x000000)};
    static const DamageLook critical{Color::Hex(0xecf73d), Color::Hex(0xff8b01), Color::Hex(0xff2a13)};
    static const DamageLook fullBlow{Color::Hex(0xdd0000), Color::Hex(0x5c0000), Color::Hex(0xfff82e)};
    static const DamageLook partner{Color::Hex(0xa3e7ff), Color::Hex(0x2cdfff), Color::Hex(0x0015dd)};
    static const DamageLook poison{Color::Hex(0x958efd), Color::Hex(0xfe01d8), Color::Hex(0x000000)};
    switch (isCritical) {
    case CRITICAL_HIT:
        return critical;
    case FULL_BLOW:
        return fullBlow;
    case PARTNER_STRIKE:
        return partner;
    case POISON_TICK:
        return poison;
    default:
        return normal;
    }
}

void DamageNumberCtr::UISetting() {
    if (txtDamage) return;
    txtDamage = object().Get<Label>();
    originParent = object().Parent();
    effectIcon = Find<Sprite>("Sprite");
}

void DamageNumberCtr::Init(const std::string& strDamage, int isCritical) {
    if (Preferences::GetInt("SETTING_DIRECT_DAMAGE", 1) == 0) return;
    UISetting();
    for (Tween& each : motion) each.Kill();
    motion.clear();
    isPlay_ = isMove = true;

    // Three lanes keep quick hits apart.
    int& lane = BattleSceneManager::Ins().damageEffectPos;
    lane = lane >= 1 ? -1 : lane + 1;
    object().SetParent(*originParent);
    object().SetPosition({10.f * float(lane), 250});
    const Vec2 position = object().WorldPosition();
    object().SetParent(*BattleSceneManager::Ins().damagePanel());
    object().SetWorldPosition(position);

    const DamageLook& look = Look(isCritical);
    const bool isPoison = isCritical == Model::POISON_TICK;
    const bool isStrong = !isPoison && &look != &Look(Model::NORMAL_HIT);
    const float growth = isStrong ? 1.95f : 1; // of the letters themselves: enlarged ones would be blocky
    txtDamage->SetText(strDamage);
    txtDamage->SetFontSize((isPoison ? 100 : 75) * growth);
    txtDamage->SetColor(look.upper);
    txtDamage->SetGradient(look.lower);
    txtDamage->SetOutline(look.outline, isStrong ? 8 : isPoison ? 5 : 3);
    txtDamage->SetDepth(isPoison ? 40 : 30);
    if (effectIcon) effectIcon->object().SetActive(isPoison);
    if (isPoison && effectIcon) ShowSkull();
    object().SetActive(true);

    object().SetScale(1 / growth);
    Pulse((isStrong ? 5 : 1.8f) / growth);
    motion.push_back(DepthTo(*txtDamage, 0, 0.3f).Delay(0.5f).InRealTime());
    motion.push_back(
        FadeTo(*txtDamage, 0, 0.3f).Delay(0.5f).InRealTime().OnEnd({this, &DamageNumberCtr::Finish}));
}

void DamageNumberCtr::Pulse(float high) {
    motion.push_back(ScaleTo(object(), {high, high}, 0.1f).Easing(Ease::InOutSine).InRealTime());
    const Tween up = motion.back();
    motion.push_back(ScaleTo(object(), {1, 1}, 0.1f).Easing(Ease::InOutSine).InRealTime().StartAfter(up));
}

void DamageNumberCtr::ShowSkull() {
    effectIcon->SetSprite("skull_icon");
    effectIcon->SetNaturalSize();
    effectIcon->object().SetPosition({-(txtDamage->Width() / 2 + 60), 5});
}

void DamageNumberCtr::UpMove() {
    if (!isMove) return;
    isMove = false;
    motion.push_back(MoveBy(object(), {0, 200}, 0.4f).Easing(Ease::OutCirc).InRealTime());
}

void DamageNumberCtr::Finish() {
    isPlay_ = isMove = false;
    object().SetActive(false);
    object().SetParent(*originParent);
}
