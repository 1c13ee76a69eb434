/*
 * Slides a tab up and down by one number, the height in raised, which Raise applies to the panel
 * and everything that depends on it. A tap on the handle animates that number, while Lower sets it
 * to 0 at once. Whether the tab is up is read from the handle's sprite, and the back stack holds
 * SceneDown from the start of the way up.
 */
#include "shell/widgets/SlidePanel.h"

#include "engine/ui/TouchArea.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/bars/TopLeftInfoCtr.h"
#include "shell/popups/PopupCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(SlidePanel);

void SlidePanel::OnCreate() {
    Bind(handle, "SceneUpDown");
    Bind(background, "BackSprite");
    Bind(above, "Above");
    BindClick(this, "SceneUpDown", &SlidePanel::SceneUpDown);
    backgroundHeight = background->Height();
    // The heights are noted while the tab is down, since Raise adds to them. Lists inside an
    // overlay are left out and keep their size.
    for (ScrollView* view : object().GetInChildren<ScrollView>())
        if (!view->object().GetInParents<Overlay>()) lists.push_back({view, view->Height()});
    for (Overlay* overlay : object().GetInChildren<Overlay>()) popups.push_back(&overlay->object());
}

void SlidePanel::AddBar(Widget& bar, WeakRef<Object> icon) {
    if (icon) {
        handlePlace = icon;
    } else {
        // Removing the bar first keeps it from being listed twice if it is added again.
        std::erase(bars, &bar.object());
        bars.push_back(&bar.object());
    }
    // Applying the current height puts a bar in place even if the tab is already up.
    Raise(raised);
}

void SlidePanel::SceneUpDown(Object*) {
    // The sprite that IsUp reads changes only when a slide ends, so a tap during one would
    // misjudge the direction.
    if (slide.Running()) return;
    SoundManager::Click();
    constexpr float roomAbove = 214; // for the bars at the top of the screen
    const float screenHeight = 2 * std::trunc(Ui().topLeftInfoCtr->object().Position().y);
    const bool goesUp = !IsUp();
    BackStack& open = SceneManager::Ins().BackButtonList;
    if (goesUp)
        open.Add({this, &SlidePanel::SceneDown});
    else
        open.Remove({this, &SlidePanel::SceneDown});
    // With a screen height of 1280 and a background of 500, the tab rises by 1280 - 214 - 500 =
    // 566.
    const float end = goesUp ? screenHeight - roomAbove - backgroundHeight : 0;
    slide = Tween::To(*this, [this] { return raised; }, [this](float height) { Raise(height); }, end, 0.2f);
    slide.OnEnd({this, [this, goesUp] { handle->SetSprite(goesUp ? "btn_scroll_down" : "btn_scroll_up"); }});
}

void SlidePanel::SceneDown(Object*) {
    if (IsUp()) Lower();
}

void SlidePanel::Lower() {
    // A slide that went on running would overwrite the height set next.
    slide.Kill();
    Raise(0);
    handle->SetSprite("btn_scroll_up");
    SceneManager::Ins().BackButtonList.Remove({this, &SlidePanel::SceneDown});
}

void SlidePanel::Raise(float height) {
    raised = height;
    object().SetShift({0, height});
    background->SetHeight(backgroundHeight + height);
    above->SetActive(height > 0);
    for (const List& list : lists) list.view->SetHeight(list.height + height);
    for (const WeakRef<Object>& bar : bars) bar->SetShift({0, height});
    // Overlays are children of the panel and have just moved with it, so those that show are put
    // back to the world's origin.
    for (const WeakRef<Object>& popup : popups)
        if (popup->Showing()) popup->SetWorldPosition({});
    // This comes last because the icon has to be in its new place before the handle can be set
    // there.
    if (handlePlace) handle->object().SetWorldPosition(handlePlace->WorldPosition());
}
