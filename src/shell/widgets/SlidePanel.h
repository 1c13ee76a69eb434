#pragma once

#include "engine/Tween.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"

/// Lets a tab of the lower half be drawn up over the battle by its handle, and down again by the handle or
/// the back key. Its ground (<SlideGround/>) and all lists below it grow with it; give the lists and their
/// tables pivot="0.5 1", so that they hang from their upper edges.
class SlidePanel : public Component {
public:
    /// A bar that stands above the tab and goes up with it, or, with an icon, one at the foot of the tab:
    /// there the handle stands beside the icon.
    void AddBar(Widget& bar, Ref<Object> icon);
    /// At once, whatever it's doing.
    void LetDown();

    void OnCreate() override;

private:
    bool IsUp() const { return handle->SpriteName() == "btn_scroll_down"; }
    void SceneUpDown(Object* go);
    void SceneDown(Object* go);
    void Raise(float height);

    struct List {
        Ref<ScrollView> view;
        float height; // while the tab is down
    };
    std::vector<List> lists;
    std::vector<Ref<Object>> bars;
    std::vector<Ref<Object>> popups; // they stay in the middle of the screen
    Ref<Sprite> handle;
    Ref<Object> handlePlace;
    Ref<Sprite> ground;
    Ref<Object> above; // hides what else stands where the bars go
    float groundHeight = 0;
    float raised = 0;
    Tween slide;
};
