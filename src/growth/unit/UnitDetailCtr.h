#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "growth/unit/UnitLooks.h"
#include "shell/popups/PopupCtr.h"
#include "shell/services/UnitVoices.h"

class SoundManager;

/// An owned unit at full size, with its profile and its spoken lines.
class UnitDetailCtr : public PopupCtr {
public:
    void Init() override;
    void OpenCostumeDetail(std::shared_ptr<Model::r_unit> unit, const Model::p_unit& owned);
    /// Shows the buttons again if they are hidden; closes the screen otherwise.
    void ClickClose(Object* button) override;

private:
    void OnClosed() override;

    void InfoSetting();
    void ShowArt(bool linked);
    void ShowInfoChange(bool showsProfile);
    void UIOnOff(bool isOn);

    void ClickVoice(Occasion occasion);
    void OnVoiceFinished();
    Routine SetOffTextBox();

    std::shared_ptr<Model::r_unit> r_unit;
    bool isLink = false; // whether the linked look is shown
    RoutineHandle textTimer;
    WeakRef<SoundManager> sounds; // none before the unit has spoken, or when the program ends

    WeakRef<Skeleton> figure;
    WeakRef<Object> anchorTop;
    WeakRef<Object> anchorBottom;
    WeakRef<Object> showUI;
    WeakRef<Object> profile;
    WeakRef<Object> voice;
    WeakRef<Sprite> btnProfile;
    WeakRef<Sprite> btnVoice;
    WeakRef<Object> btnChange;
    WeakRef<Object> voiceTextBG;
    WeakRef<Label> labelVoiceText;
};
