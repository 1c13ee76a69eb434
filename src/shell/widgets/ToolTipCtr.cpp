#include "shell/widgets/ToolTipCtr.h"

#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "engine/ui/Screen.h"
#include "engine/ui/TouchArea.h"
#include "shell/UIManager.h"

#include <algorithm>

COMPONENT(ToolTipCtr);
COMPONENT(ToolTipItem);

// ---- the tooltip

void ToolTipCtr::OnCreate() {
    panel = object().Get<Panel>();
    Bind(boxSpr, "ToolTip");
    Bind(item_Name, "ToolTip/Title_Label");
    Bind(item_Explanation, "ToolTip/Label");
}

void ToolTipCtr::OnToolTip(std::shared_ptr<Model::r_item> item, const Object& picture, float height) {
    if (!item) return;
    OnToolTip(Message::GetMessage(item->item_name_tk), Message::GetMessage(item->item_explaination_tk),
              picture, height);
}

void ToolTipCtr::OnToolTip(const std::string& title, const std::string& explanation, const Object& picture,
                           float height) {
    item_Name->SetText(title);
    item_Explanation->SetText(explanation);
    const float margin = 28, head = -item_Explanation->object().Position().y;
    boxSpr->SetHeight(head + item_Explanation->Height() + margin);
    SetToolTipPostion(picture.WorldPosition(), height / 2);
    if (const WeakRef<Panel> below = picture.GetInParents<Panel>())
        panel->SetSortingOrder(below->Order() + 5);
    object().SetActive(true);
}

/// Puts the tooltip below a picture in the upper part of the screen, and above any other. It never leaves the
/// screen at the sides.
void ToolTipCtr::SetToolTipPostion(Vec2 picture, float halfHeight) {
    constexpr float upperPart = 384, gap = 10;
    const float edge = (Screen::VisibleArea().Width() - boxSpr->Width()) / 2;
    const float up = picture.y > upperPart ? -halfHeight - gap : halfHeight + boxSpr->Height() + gap;
    boxSpr->object().SetWorldPosition({std::clamp(picture.x, -edge, edge), picture.y + up});
}

// ---- pictures that have a tooltip

void ToolTipItem::OnCreate() { FindOrAddTouchArea().SetPress({this, &ToolTipItem::ClickPushItem}); }

void ToolTipItem::ClickPushItem(Object*, bool pressed) {
    waiting.Stop();
    if (pressed)
        waiting = Start(Wait());
    else if (std::exchange(isOpen, false))
        Ui().toolTipCtr->CloseToolTip();
}

void ToolTipItem::OnHide() { ClickPushItem(nullptr, false); }

Routine ToolTipItem::Wait() {
    co_await RealSeconds(0.5);
    const auto item = FindItem(ItemId());
    if (!item) co_return;
    isOpen = true;
    Ui().toolTipCtr->OnToolTip(item, itemImg->object(), itemImg->Height() * itemImg->object().Scale().y);
}
