#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "shell/widgets/Countdown.h"

/// A button that takes the place of a row's buy button: sells a product for an advert, or shows how long a
/// bought package still runs.
class ShopAdButton : public Component {
public:
    void ShowAdvert(std::shared_ptr<Model::r_shop> product);
    void ShowRunningPackage(const Model::p_shop& bought);

    void OnCreate() override;

private:
    void SetBtnState();
    void ShowEnabled(bool isEnabled);
    void ShowParts(bool icon, bool text, bool highlighted);
    void ClickAdBtn(Object* button);

    std::shared_ptr<Model::r_shop> shop_data;
    bool adViewable = false;

    WeakRef<Sprite> adBtn;
    WeakRef<Label> adBtnTxt;
    WeakRef<Table> lowerLine;
    WeakRef<Sprite> adIcon;
    WeakRef<Label> adTxt;
    WeakRef<Countdown> countdown;
    WeakRef<Object> highlight;
};
