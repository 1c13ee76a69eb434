#pragma once

#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"

/// Tells the name of an item and what it is for, beside its picture.
class ToolTipCtr : public Component {
public:
    void OnCreate() override;
    /// For a picture of this height. Nothing happens without an item.
    void OnToolTip(std::shared_ptr<Model::r_item> item, const Object& picture, float height);
    void CloseToolTip() { object().SetActive(false); }

private:
    void SetToolTipPostion(Vec2 picture, float halfHeight);

    Ref<Panel> panel;
    Ref<Sprite> boxSpr;
    Ref<Label> item_Name;
    Ref<Label> item_Explanation;
};

/// Shows the tooltip of an item's picture while a finger has been on it for half a second. The picture's name
/// is the item's number. Without `itemImg` that is the first picture in it, or else its own.
class ToolTipItem : public Component {
public:
    void OnCreate() override;
    void OnHide() override;
    void Fields(FieldList& field) override;

private:
    void ClickPushItem(Object* go, bool pressed);
    Routine Wait();

    Ref<Sprite> itemImg;
    RoutineHandle waiting;
    bool isOpen = false;
};
