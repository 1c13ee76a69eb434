/*
 * Wires the preference page and keeps its controls in step with the stored values. Frame rate,
 * voice and volumes are stored on the tap, and OnShow brings the page back to what is stored,
 * partly through the same setters. The language is the exception: the player is asked first, and
 * SettingCtr::Leave then saves, stores the choice and restarts the game. Tables of rates,
 * languages and volumes drive the loops, so each button is paired with its value in one place.
 */
#include "boot/settings/PreferenceTabCtr.h"

#include "boot/settings/PreferenceSwitch.h"
#include "boot/settings/SettingCtr.h"
#include "core/state/DataManager.h"
#include "core/state/EventManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/App.h"
#include "engine/Preferences.h"
#include "engine/ui/ProgressBar.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

#include <cmath>

COMPONENT(PreferenceTabCtr);

// The numbers are also the names of the buttons under "Graphic", so a new rate needs a button of
// that name.
static constexpr int frameRates[] = {30, 45, 60}, usualFrameRate = 60;

static constexpr struct {
    const char* button;
    // The text that GameLang stores. ShowLanguage compares it as a whole, so a plain "zh" would
    // match neither Chinese button.
    const char* code;
} languages[] = {{"KR", "ko"}, {"JP", "ja"}, {"EN", "en"}, {"CN", "zh-CN"}, {"TW", "zh-TW"}};

struct PreferenceTabCtr::Volume {
    std::string path;
    VolumeSetting setting;
    void (SoundManager::*apply)();
};
const PreferenceTabCtr::Volume PreferenceTabCtr::volumes[] = {
    {"Sound/SFX", sfxVolume, &SoundManager::SetSFX},
    {"Sound/Voice", voiceVolume, &SoundManager::SetVoice},
    {"Sound/BGM", bgmVolume, &SoundManager::SetBGM}};

void PreferenceTabCtr::OnCreate() {
    for (const int rate : frameRates)
        BindClickWithSound(this, "Graphic/" + std::to_string(rate), [=, this](Object*) { SetFPS(rate); });
    BindClickWithSound(this, "Graphic/ReturnButton", [this](Object*) { SetFPS(usualFrameRate); });

    BindClickWithSound(this, "Voice/KR", [this](Object*) { SetCharVoice(false); });
    BindClickWithSound(this, "Voice/JP", [this](Object*) { SetCharVoice(true); });
    BindClickWithSound(this, "Voice/ReturnButton", [this](Object*) { SetCharVoice(true); });

    for (const Volume& volume : volumes) BindVolume(volume);
    BindClickWithSound(this, "Sound/ReturnButton", [this](Object*) {
        for (const Volume& volume : volumes) SetVolume(volume, volume.setting.usual);
    });

    BindSwitchReset(*this, "Direct");
    BindSwitchReset(*this, "Chatting");
    // The switches store their options themselves. A tapped chat switch also posts CHAT_REFRESH,
    // and since Click calls Set before onFlip, listeners already find the new value.
    for (PreferenceSwitch* chat : Find("Chatting")->GetInChildren<PreferenceSwitch>())
        chat->OnFlip({this, [this] { Post(CHAT_REFRESH, this); }});

    for (const auto& language : languages) {
        const auto ask = [this, code = language.code](Object*) { AskLanguage("LANGUAGE_CHANGE_TXT", code); };
        SetClick(*Find("Language/LangObj")->Find(language.button), {this, ask});
    }
    BindClickWithSound(this, "Language/ReturnButton",
                       [this](Object*) { AskLanguage("LANGUAGE_RESET_TXT", ""); });
}

void PreferenceTabCtr::OnShow() {
    // Goes through the setter, so the stored rate is also applied to the App each time the page is
    // shown.
    SetFPS(Preferences::GetInt("SETTING_FPS"));
    // Without a stored choice the voice is Japanese, the same as ReturnButton sets.
    SetCharVoice(Preferences::GetInt("SETTING_CHAR_VOICE", 1) != 0);
    for (const Volume& volume : volumes) ShowVolume(volume);
    ShowLanguage();
}

/// A rate without a button changes nothing, and highlights none.
void PreferenceTabCtr::SetFPS(int rate) {
    for (const int each : frameRates)
        SetOnOffBtnState(*Find("Graphic/" + std::to_string(each)), each == rate);
    if (std::ranges::count(frameRates, rate) == 0) return;
    Preferences::SetInt("SETTING_FPS", rate);
    App::SetFrameRate(rate);
}

void PreferenceTabCtr::SetCharVoice(bool isJapanese) {
    Preferences::SetInt("SETTING_CHAR_VOICE", isJapanese);
    SetOnOffBtnState(*Find("Voice/KR"), !isJapanese);
    SetOnOffBtnState(*Find("Voice/JP"), isJapanese);
}

// ---- volumes

void PreferenceTabCtr::BindVolume(const Volume& volume) {
    constexpr float steps = 200; // finer ones would only fill the label with digits
    Slider& slider = *Find<Slider>(volume.path + "/ProgressBar");
    // Rounds to half a percent: 0.4567 * 200 is 91.34, which becomes 91, and 91 / 200 is 0.455, or
    // 45.5 on the label. The handler keeps a reference to `volume`, which stays valid because the
    // entries of `volumes` are static.
    slider.OnChange(
        {this, [this, &volume](float value) { SetVolume(volume, std::round(value * steps) / steps); }});
    slider.SetPress({this, [](Object*, bool pressed) {
                         if (pressed) SoundManager::Click();
                     }});
}

void PreferenceTabCtr::SetVolume(const Volume& volume, float value) {
    // Has to come first: ShowVolume reads the value back through `setting`, and `apply` gets no
    // value passed to it.
    Preferences::SetFloat(volume.setting.key, value);
    ShowVolume(volume);
    (SoundManager::Instance().*volume.apply)();
}

void PreferenceTabCtr::ShowVolume(const Volume& volume) {
    const float value = volume.setting.Value();
    // Also runs while the player drags, and so puts the slider on the rounded step.
    Find<Slider>(volume.path + "/ProgressBar")->SetValue(value);
    Find<Label>(volume.path + "/Label")->SetText(Num::Text(value * 100));
}

// ---- language

void PreferenceTabCtr::ShowLanguage() {
    // There are two fallbacks: with nothing stored "ko" is highlighted, and a stored code without
    // a button, such as "fr", highlights "en". Neither changes the preference.
    std::string chosen = Preferences::GetText("GameLang", "ko");
    if (std::ranges::none_of(languages, [&](const auto& each) { return chosen == each.code; })) chosen = "en";
    for (const auto& each : languages)
        SetOnOffBtnState(*Find("Language/LangObj")->Find(each.button), chosen == each.code);
}

void PreferenceTabCtr::AskLanguage(const char* textKey, const std::string& language) {
    // Holds its own copy of the language and doesn't use `this`, because it runs only after the
    // save, when this tab may be gone.
    const auto change = [language] {
        if (language.empty())
            Preferences::Delete("GameLang");
        else
            Preferences::SetText("GameLang", language);
    };
    PopupManager::Ins().PopupCommonYesNo(
        Message::GetMessage(textKey), Message::GetMessage("LANGUAGE_CHANGE"),
        {this, [this, change](Object*) { object().GetInParents<SettingCtr>()->Leave(change); }});
}
