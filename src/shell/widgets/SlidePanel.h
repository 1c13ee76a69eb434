#pragma once

#include "engine/Tween.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"

/// Lets a tab of the lower half be pulled up over the battle by its handle, and down again by the handle or
/// the back key. Its background (<SlideBackground/>) and all lists in it grow with it; give the lists and
/// their tables pivot="0.5 1", so that they hang from their upper edges.
class SlidePanel : public Component {
public:
    /// Adds a bar that stands above the tab and goes up with it. With an icon, the bar stays at the foot of
    /// the tab instead, and the handle stands at the icon.
    void AddBar(Widget& bar, WeakRef<Object> icon);
    /// Lowers the tab at once, even while it is sliding.
    void Lower();

    void OnCreate() override;

private:
    bool IsUp() const { return handle->SpriteName() == "btn_scroll_down"; }
    void SceneUpDown(Object* go);
    void SceneDown(Object* go);
    void Raise(float height);

    struct List {
        WeakRef<ScrollView> view;
        float height; // while the tab is down
    };
    std::vector<List> lists;
    std::vector<WeakRef<Object>> bars;
    std::vector<WeakRef<Object>> popups; // they stay in the middle of the screen
    WeakRef<Sprite> handle;
    WeakRef<Object> handlePlace;
    WeakRef<Sprite> background;
    WeakRef<Object> above; // hides what else stands where the bars go
    float backgroundHeight = 0;
    float raised = 0;
    Tween slide;
};
