#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "shell/widgets/ItemPicture.h"

/// Shows the name of an item and what it is for, beside its picture.
class ToolTipCtr : public Component {
public:
    void OnCreate() override;
    /// Shows an item's tooltip beside a picture of this height. Nothing happens without an item.
    void OnToolTip(std::shared_ptr<Model::r_item> item, const Object& picture, float height);
    void OnToolTip(const std::string& title, const std::string& explanation, const Object& picture,
                   float height);
    void CloseToolTip() { object().SetActive(false); }

private:
    void SetToolTipPostion(Vec2 picture, float halfHeight);

    WeakRef<Panel> panel;
    WeakRef<Sprite> boxSpr;
    WeakRef<Label> item_Name;
    WeakRef<Label> item_Explanation;
};

/// Shows the tooltip of an item's picture while a finger has been on it for half a second.
class ToolTipItem : public ItemPicture {
public:
    void OnCreate() override;
    void OnHide() override;

private:
    void ClickPushItem(Object* go, bool pressed);
    Routine Wait();

    RoutineHandle waiting;
    bool isOpen = false;
};
