#pragma once

#include "engine/Object.h"

#include <string>

/// Frame rate, voices, volumes, what battle and chat show, and the language. Each choice is stored at once.
class PreferenceTabCtr : public Component {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    struct Volume;

    void SetFPS(int rate);
    void SetCharVoice(bool isJapanese);

    void BindVolume(const Volume& volume);
    void SetVolume(const Volume& volume, float value);
    void ShowVolume(const Volume& volume);

    void ShowLanguage();
    /// Asks before the language changes and the game begins anew. An empty `language` forgets the choice.
    void AskLanguage(const char* textKey, const std::string& language);

    static const Volume volumes[3];
};
