#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "growth/unit/UnitLooks.h"
#include "shell/popups/PopupCtr.h"

class SoundManager;

/// An owned unit at full size, with its profile and its spoken lines.
class UnitDetailCtr : public PopupCtr {
public:
    void Init() override;
    void OpenCostumeDetail(std::shared_ptr<Model::r_unit> unit, const Model::p_unit& owned);
    /// Shows the buttons again if they are hidden; closes the screen otherwise.
    void ClickClose(Object* button) override;

private:
    void Hidden() override;

    void InfoSetting();
    void ShowArt(bool linked);
    void ShowInfoChange(bool showsProfile);
    void UIOnOff(bool isOn);

    void ClickVoice(Occasion occasion);
    void VoiceFinished();
    Routine SetOffTextBox();

    std::shared_ptr<Model::r_unit> r_unit;
    bool isLink = false; // whether the linked look is shown
    RoutineHandle textTimer;
    Ref<SoundManager> sounds; // none before the unit has spoken, or when the program ends

    Ref<Skeleton> figure;
    Ref<Object> anchorTop;
    Ref<Object> anchorBottom;
    Ref<Object> showUI;
    Ref<Object> profile;
    Ref<Object> voice;
    Ref<Sprite> btnProfile;
    Ref<Sprite> btnVoice;
    Ref<Object> btnChange;
    Ref<Object> voiceTextBG;
    Ref<Label> labelVoiceText;
};
