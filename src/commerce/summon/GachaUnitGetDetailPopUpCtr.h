#pragma once

#include "shell/ScreenInterfaces.h"

/// Presents a rare unit that the player has just got for the first time.
class GachaUnitGetDetailPopUpCtr : public NewUnitScreen {
public:
    void Introduce(std::shared_ptr<Model::r_unit> unit) override;
    void OnCreate() override;

private:
    void InfoSetting(const Model::r_unit& unit);
    void Speak(const Model::r_unit& unit);
    void OpenCostumeDetail(const Model::r_unit& unit);

    WeakRef<Object> charInfo;
};
