/*
 * Keeps a widget's quads from one drawing to the next and builds them anew when revision_ no
 * longer matches TexturePages. Transform, colour and alpha are applied at each drawing and need no
 * rebuild.
 */
#include "engine/ui/Widget.h"

#include "engine/Fields.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/TexturePages.h"

COMPONENT(Widget);

void Widget::SetSize(Vec2 size) {
    if (size_ == size) return;
    const Vec2 growth = size - std::exchange(size_, size);
    RequestRebuild();
    OnResize(growth);
}

void Widget::SetPivot(Vec2 pivot) {
    if (pivot_ == pivot) return;
    pivot_ = pivot;
    RequestRebuild();
}

void Widget::RequestRebuild() {
    revision_ = -1;
    RequestRedraw();
}

Rect Widget::Area() const {
    // With a size of 100 by 40 and the pivot (0.5, 1) the corner is (-50, -40) and the opposite
    // one (50, 0).
    const Vec2 size = Size(), corner = size * pivot_ * -1;
    return {corner.x, corner.y, corner.x + size.x, corner.y + size.y};
}

Rect Widget::Bounds() const {
    constexpr float around = 24; // shadows and outlines reach beyond the area
    return object().WorldTransform() * Area().Grown(around);
}

void Widget::Draw(Canvas& canvas, float alpha) {
    if (revision_ != TexturePages::Revision()) {
        revision_ = TexturePages::Revision();
        quads_.clear();
        Build(quads_);
    }
    canvas.Draw(quads_, object().WorldTransform(), GetColor().WithAlpha(alpha));
}

void Widget::Fields(FieldList& field) {
    Drawable::Fields(field);
    field("size", size_);
    field("pivot", pivot_);
}
