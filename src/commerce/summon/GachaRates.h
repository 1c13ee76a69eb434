#pragma once

#include "core/model/Model.h"
#include "shell/popups/PopupCtr.h"

/// A popup of the summon screen that shows the chances of a draw.
class GachaRates : public PopupCtr {
public:
    virtual void PopupSummonProb(const Model::r_gacha& gacha) = 0;

protected:
    void ShowTitle(const std::string& titleKey, const std::string& textKey);
};

/// The chances of each rarity, and of each unit.
class UnitGachaRates : public GachaRates {
public:
    void PopupSummonProb(const Model::r_gacha& gacha) override;
    void OnCreate() override;

private:
    void ShowUnits(int unit_class, const Model::r_gacha& gacha);
};

/// The chances of each set of ancient equipment.
class AncientGachaRates : public GachaRates {
public:
    void PopupSummonProb(const Model::r_gacha& gacha) override;
    void OnCreate() override;
};
