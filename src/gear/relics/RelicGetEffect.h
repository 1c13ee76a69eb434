#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/popups/PopupCtr.h"

/// Reveals the relic that a purchase has brought. All taps are blocked until the reveal is over.
class RelicGetEffect : public PopupCtr {
public:
    void Reveal(int relic_id, std::string_view name_tk);

    void OnCreate() override;
    void ClickClose(Object*) override { Close(); } // without a sound

private:
    Routine Play();

    WeakRef<Object> goWrapped;
    WeakRef<Object> goRelicIconEffect;
    WeakRef<Sprite> getRelicIcon;
    WeakRef<Label> labelName;
};
