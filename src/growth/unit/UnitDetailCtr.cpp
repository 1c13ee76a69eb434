/*
 * Shows one owned unit at full size and plays its lines. Init wires the widgets; OpenCostumeDetail
 * then stores a unit, resets the view to the profile with its buttons visible, and opens the
 * popup. Profile and voice list exclude each other, and UIOnOff clears both away to leave the
 * figure free. Tapping a line shows its text and starts the sound; the event for the end of the
 * voice starts a short timer that hides the text.
 */
#include "growth/unit/UnitDetailCtr.h"

#include "core/state/EventManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "net/Define.h"
#include "shell/services/SoundManager.h"

COMPONENT(UnitDetailCtr);

void UnitDetailCtr::Init() {
    const std::string bottom = "CharUI/AnchorBottom/";
    Bind(figure, "Figure");
    Bind(anchorTop, "CharUI/AnchorTop");
    Bind(anchorBottom, "CharUI/AnchorBottom");
    Bind(showUI, "CharUI/ShowUI");
    Bind(profile, bottom + "Profile");
    Bind(voice, bottom + "Voice");
    Bind(btnProfile, bottom + "btnProfile");
    Bind(btnVoice, bottom + "btnVoice");
    Bind(btnChange, bottom + "btnChange");
    Bind(voiceTextBG, "CharUI/VoiceTextBG");
    Bind(labelVoiceText, "CharUI/VoiceTextBG/LabelVoiceText");

    BindClick(this, "CharUI/AnchorTop/btnClose", &UnitDetailCtr::ClickClose);
    BindClickWithSound(this, bottom + "btnProfile", [this](Object*) { ShowInfoChange(true); });
    BindClickWithSound(this, bottom + "btnVoice", [this](Object*) { ShowInfoChange(false); });
    // isLink is read at the tap, so repeated taps switch back and forth between the two looks.
    BindClickWithSound(this, bottom + "btnChange", [this](Object*) { ShowArt(!isLink); });
    BindClickWithSound(this, bottom + "btnUIOff", [this](Object*) { UIOnOff(false); });
    BindClickWithSound(this, "CharUI/ShowUI", [this](Object*) { UIOnOff(true); });

    using enum Occasion;
    constexpr std::pair<const char*, Occasion> lines[] = {
        {"Get", Get},       {"General", General}, {"Greet", Greet}, {"Link", Link},
        {"Growth", Growth}, {"Equip", Equip},     {"Etc", Etc}};
    // The occasion is captured by value, since the array is gone once Init returns.
    for (const auto& [name, occasion] : lines)
        BindClick(this, bottom + "Voice/table/" + name, [this, occasion](Object*) { ClickVoice(occasion); });
    EventManager::Ins().AddListener(UNIT_DETAIL_VOICE_FINISH, {this, &UnitDetailCtr::OnVoiceFinished});
}

void UnitDetailCtr::OpenCostumeDetail(std::shared_ptr<Model::r_unit> unit, const Model::p_unit& owned) {
    // Comes first, because InfoSetting and ShowArt read the unit from here.
    r_unit = std::move(unit);
    InfoSetting();
    ShowInfoChange(true);
    UIOnOff(true);
    // A linked unit opens in its linked look and can switch to the plain one. Without a link there
    // is no button, so the linked look stays out of reach.
    btnChange->SetActive(owned.link == 1);
    ShowArt(owned.link == 1);
    Open();
}

void UnitDetailCtr::ClickClose(Object*) {
    SoundManager::Click();
    // showUI is active just while the other controls are hidden, so it doubles as the flag for
    // that state.
    showUI->Active() ? UIOnOff(true) : Close();
}

void UnitDetailCtr::OnClosed() {
    // Goes through the kept reference instead of Instance(), so closing also works if no line was
    // played or the SoundManager is gone.
    if (sounds) sounds->StopDetailVoice();
}

// ---- what is shown

void UnitDetailCtr::InfoSetting() {
    const std::string info = "CharUI/AnchorTop/CharInfo/";
    Find<Sprite>(info + "sprRare")->SetSprite("rare_icon_" + RarityName(r_unit->rare_type));
    Find<Sprite>(info + "sprNameBG")->SetSprite("name_tag_" + RarityName(r_unit->rare_type));
    Find<Label>(info + "LabelName")->SetText(Message::GetMessage(r_unit->unit_name_tk));
    ShowStars(*Find<Table>(info + "grade"), r_unit->grade);

    const std::pair<const char*, std::string> texts[] = {
        {"LabelAge", Message::GetMessage("UNIT_AGE", {std::to_string(r_unit->unit_age)})},
        {"LabelHeight", Message::GetMessage("UNIT_HEIGHT", {std::to_string(r_unit->unit_height)})},
        {"LabelWeight", Message::GetMessage("UNIT_WEIGHT", {std::to_string(r_unit->unit_weight)})},
        {"LabelInfo", Message::GetMessage(r_unit->unit_text_tk)},
    };
    // Written before ShowInfoChange turns the panel on, so the labels may be inactive at this
    // point.
    for (const auto& [label, text] : texts) profile->Find(label)->Get<Label>()->SetText(text);
}

void UnitDetailCtr::ShowArt(bool linked) {
    isLink = linked;
    // The text of a line still being spoken goes away with the old look; its sound isn't stopped
    // here.
    voiceTextBG->SetActive(false);
    ShowFullUnit(*figure, r_unit->unit_id, linked);
}

void UnitDetailCtr::ShowInfoChange(bool showsProfile) {
    profile->SetActive(showsProfile);
    voice->SetActive(!showsProfile);
    btnProfile->SetSprite(showsProfile ? "ok_btn2" : "ok_btn2_off");
    btnVoice->SetSprite(showsProfile ? "ok_btn2_off" : "ok_btn2");
}

void UnitDetailCtr::UIOnOff(bool isOn) {
    anchorTop->SetActive(isOn);
    anchorBottom->SetActive(isOn);
    showUI->SetActive(!isOn);
    // The text box lies outside both anchors, so it has to be hidden separately. It doesn't come
    // back with the buttons.
    if (!isOn) voiceTextBG->SetActive(false);
}

// ---- voices

void UnitDetailCtr::ClickVoice(Occasion occasion) {
    const auto line = PickVoice(r_unit->unit_id, occasion);
    // With no line for the occasion, the tap changes nothing, and a line already playing goes on.
    if (!line) return;
    // Left running, that timer would hide the new text within half a second.
    textTimer.Stop(); // of the line before
    labelVoiceText->SetText(Message::GetMessage(line->voice_text_tk));
    // The label is filled in either case, but its box stays hidden where CheckGlobal holds.
    voiceTextBG->SetActive(!Define::Ins().CheckGlobal());
    // Kept for OnClosed, which has to stop the voice.
    sounds = &SoundManager::Instance();
    sounds->LoadAndVoiceSFX_OnlyOne_Detail(line->voice_id, r_unit->unit_id, SoundManager::DETAIL);
}

void UnitDetailCtr::OnVoiceFinished() {
    // The event may arrive after the popup has closed. The handle is kept so that the next tap can
    // stop the timer.
    if (Showing()) textTimer = Start(SetOffTextBox());
}

Routine UnitDetailCtr::SetOffTextBox() {
    co_await Seconds(0.5);
    voiceTextBG->SetActive(false);
}
