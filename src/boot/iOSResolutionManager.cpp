#include "boot/iOSResolutionManager.h"

namespace iOSResolutionManager {

/// Moves the widget's lower edge up by `bottom` units, and its upper edge by `top`.
static void MoveEdges(Widget& widget, int bottom, int top) {
    Object& object = widget.object();
    const float growth = float(top - bottom);
    object.SetPosition(object.Position() + Vec2{0, float(bottom) + growth * widget.Pivot().y});
    widget.SetHeight(widget.Height() + growth);
}

static int Inset(int area, float rate) { return int(float(area) * rate); }

void SetNotchUITop(Widget& widget, float rate) {
    const int inset = Inset(SAFE_AREA_TOP, rate);
    MoveEdges(widget, -inset, -inset);
}

void SetNotchUITop(Object& anchor, float rate) {
    anchor.SetPosition(anchor.Position() - Vec2{0, float(Inset(SAFE_AREA_TOP, rate))});
}

void SetNotchUITop(Panel& panel, float rate) { MoveEdges(panel, -Inset(SAFE_AREA_TOP, rate), 0); }

void SetNotchUIBottom(Widget& widget, float rate) {
    const int inset = Inset(SAFE_AREA_BOTTOM, rate);
    MoveEdges(widget, inset, inset);
}

void SetNotchUIBottom(Object& anchor, float rate) {
    anchor.SetPosition(anchor.Position() + Vec2{0, float(Inset(SAFE_AREA_BOTTOM, rate))});
}

void SetNotchUIBottom(Panel& panel, float rate) { MoveEdges(panel, Inset(SAFE_AREA_BOTTOM, rate), 0); }

void SetNotchUICenter(Widget& widget) { MoveEdges(widget, SAFE_AREA_BOTTOM, -SAFE_AREA_TOP); }

} // namespace iOSResolutionManager
