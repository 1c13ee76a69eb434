/*
 * Shows the address in a label and sizes the page by its margins, which count on both sides: 50 on
 * a width of 1000 leaves 900.
 */
#include "phone/WebView.h"

#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"

COMPONENT(WebView);

Vec2 WebView::ScreenSize() { return Screen::VisibleArea().Size(); }

void WebView::LoadURL(const std::string& url) { Find<Label>("Page/Address")->SetText(url); }

void WebView::SetMargins(int leftAndRight, int topAndBottom) {
    Find<Widget>("Page")->SetSize(ScreenSize() - Vec2{2.f * leftAndRight, 2.f * topAndBottom});
}
