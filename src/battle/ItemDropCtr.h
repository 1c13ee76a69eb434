#pragma once

#include "core/model/Model.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/ScreenCtr.h"

/// What a fallen monster leaves behind, now and then: it is in the inventory at once, and a card tells of it.
class ItemDropCtr : public ScreenCtr {
public:
    void Init() override;

private:
    void ItemDropCheck();
    void Dropped(std::shared_ptr<Model::reward_item> item);
    void Show(const Model::reward_item& item);

    Ref<Sprite> spriteFrame;
    Ref<Sprite> spriteIcon;
    Ref<Label> labelAmount;
    Tween tweener;
    Tween tweener2;
};
