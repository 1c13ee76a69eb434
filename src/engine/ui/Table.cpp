#include "engine/ui/Table.h"

#include "engine/Fields.h"

#include <algorithm>

COMPONENT(Table);

Rect Contents(const Object& object) {
    Rect all;
    bool first = true;
    for (int i = 0; i < object.ChildCount(); ++i) {
        if (!object.Child(i)->Active()) continue;
        const Rect extent = Extent(*object.Child(i));
        if (extent.Size() == Vec2()) continue;
        all = first ? extent : all.Including(extent);
        first = false;
    }
    return all;
}

Rect Extent(const Object& object) {
    const WeakRef<Widget> widget = object.Get<Widget>();
    const bool holds = !widget || dynamic_cast<Table*>(widget.Get()) || widget->Size() == Vec2();
    const Rect own = holds ? Contents(object) : widget->Area();
    const Vec2 scale = object.Scale(), at = object.Position();
    return {own.left * scale.x + at.x, own.bottom * scale.y + at.y, own.right * scale.x + at.x,
            own.top * scale.y + at.y};
}

float Table::ColumnWidth() const {
    const int columns = std::max(columns_, 1);
    return cell_.x > 0 ? cell_.x : (Width() - gap_.x * float(columns - 1)) / float(columns);
}

void Table::Reposition() {
    struct Cell {
        Object* object;
        Rect extent; // around the object's place
    };
    std::vector<Cell> cells;
    for (int i = 0; i < object().ChildCount(); ++i) {
        Object* child = object().Child(i).Get();
        if (!child->Active()) continue;
        cells.push_back({child, Extent(*child).Moved(child->Position() * -1)});
    }
    if (reversed_) std::ranges::reverse(cells);

    const size_t columns = columns_ > 0 ? size_t(columns_) : std::max<size_t>(cells.size(), 1);
    std::vector<float> widths(std::min(columns, cells.size()), cell_.x),
        heights((cells.size() + columns - 1) / columns, cell_.y);
    for (size_t i = 0; i < cells.size(); ++i) {
        float &width = widths[i % columns], &height = heights[i / columns];
        if (cell_.x <= 0) width = std::max(width, cells[i].extent.Width());
        if (cell_.y <= 0) height = std::max(height, cells[i].extent.Height());
    }
    const auto sum = [](const std::vector<float>& lengths, float gap) {
        float length = lengths.empty() ? 0 : -gap;
        for (float each : lengths) length += each + gap;
        return length;
    };

    const Rect area = Area();
    const float whole = sum(widths, gap_.x);
    if (fit_ && whole > 0) object().SetScale(Vec2{1, 1} * std::min(area.Width() / whole, 1.f));
    const float left = fromLeft_ ? area.left : area.Centre().x - whole / 2;
    float top = middle_ ? area.Centre().y + sum(heights, gap_.y) / 2 : area.top;
    for (size_t row = 0; row < heights.size(); ++row) {
        float x = left;
        for (size_t i = row * columns; i < std::min((row + 1) * columns, cells.size()); ++i) {
            const float width = widths[i % columns];
            const Vec2 middle{x + width / 2, top - heights[row] / 2};
            cells[i].object->SetPosition(middle - cells[i].extent.Centre());
            x += width + gap_.x;
        }
        top -= heights[row] + gap_.y;
    }
}

static std::vector<WeakRef<Table>> requested;

void Table::RepositionSoon() {
    if (isRequested_) return;
    isRequested_ = true;
    requested.push_back(this);
}

void Table::RepositionRequested() {
    for (const WeakRef<Table>& table : std::exchange(requested, {})) {
        if (!table) continue;
        table->isRequested_ = false;
        table->Reposition();
    }
}

void Table::Fields(FieldList& field) {
    Widget::Fields(field);
    field("columns", columns_);
    field("fromLeft", fromLeft_);
    field("cell", cell_);
    field("gap", gap_);
    field("middle", middle_);
    field("fit", fit_);
    field("reversed", reversed_);
}
