#include "battle/SpeakPanel.h"

COMPONENT(SpeakPanel);

void SpeakPanel::OnCreate() {
    Bind(speakerIcon, "Box/IconBg/Icon");
    Hide();
}

void SpeakPanel::UnitSpeak(const Model::p_unit& unit) {
    speakerIcon->SetSprite(std::to_string(unit.unit_id) + (unit.link == 1 ? "_B_L" : "_B"));
    speakerIcon->SetNaturalSize();
    Hide(); // ends the routine of an earlier speaker, which would hide this one too soon
    object().SetActive(true);
    Start(PlaySpeakBox());
}

Routine SpeakPanel::PlaySpeakBox() {
    co_await Seconds(3);
    Hide();
}
