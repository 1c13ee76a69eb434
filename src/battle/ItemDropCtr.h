#pragma once

#include "core/model/Model.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/ScreenCtr.h"

/// Lets a fallen monster drop an item now and then. The item goes into the bag at once, and a card shows it.
class ItemDropCtr : public ScreenCtr {
public:
    void Init() override;

private:
    void ItemDropCheck();
    void OnSaved(std::shared_ptr<Model::reward_item> item);
    void Show(const Model::reward_item& item);

    WeakRef<Sprite> spriteFrame;
    WeakRef<Sprite> spriteIcon;
    WeakRef<Label> labelAmount;
    Tween tweener;
    Tween tweener2;
};
