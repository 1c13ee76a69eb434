#include "gear/relics/RelicGetEffect.h"

#include "core/state/ClickBlock.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

COMPONENT(RelicGetEffect);

void RelicGetEffect::OnCreate() {
    Bind(goWrapped, "Wrapped");
    Bind(goRelicIconEffect, "Icon");
    Bind(getRelicIcon, "Icon/Box/Sprite");
    Bind(labelName, "Icon/Name");
    BindClick(this, "Bg", &RelicGetEffect::ClickClose);
}

void RelicGetEffect::Reveal(int relic_id, std::string_view name_tk) {
    if (!object().Parent()->Showing()) return;
    getRelicIcon->SetSprite(std::to_string(relic_id));
    labelName->SetText(Message::GetMessage(name_tk));
    goWrapped->SetActive(true);
    goRelicIconEffect->SetActive(false);
    Open();
    Start(Play());
}

Routine RelicGetEffect::Play() {
    const ClickBlock block(ClickBlock::Playing); // for the back key, too
    SoundManager::Instance().PlaySFX(SoundManager::SFX_TREASURE_GACHA);
    co_await Seconds(2);
    goWrapped->SetActive(false);
    goRelicIconEffect->SetActive(true);
    co_await Seconds(0.5);
}
