#pragma once

#include "core/model/Model.h"
#include "engine/ui/Sprite.h"

/// The box that shows which partner is speaking.
class SpeakPanel : public Component {
public:
    void OnCreate() override;
    void UnitSpeak(const Model::p_unit& unit);
    void Hide() { object().SetActive(false); }

private:
    Routine PlaySpeakBox();

    WeakRef<Sprite> speakerIcon;
};
