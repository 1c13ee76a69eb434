#pragma once

#include "engine/ui/Widget.h"

/// Sets up its children in columns, in their order; hidden ones take no place. Without cells of a fixed size
/// each column is as wide and each row as high as its largest child.
class Table : public Widget {
public:
    void Reposition();
    /// Lays out at the end of this frame, once however often it's asked.
    void RepositionSoon();
    /// Stands in the middle of its area instead of at its top.
    void SetMiddle(bool middle) { middle_ = middle; }
    /// What the area leaves each column.
    float ColumnWidth() const;

    void Fields(FieldList& field) override;

    /// Does what was asked for; the frame loop calls it through Screen.
    static void RepositionAsked();

private:
    int columns_ = 1;       // 0: all in one row
    bool fromLeft_ = false; // else fewer cells than columns stand in the middle
    Vec2 cell_;
    Vec2 gap_;
    bool middle_ = false;
    bool fit_ = false;      // smaller where its columns would be wider than its area
    bool reversed_ = false; // the first child stands last
    bool asked_ = false;
};

/// The rectangle that an object takes up in a layout, in units of its parent: its widget's, or all that it
/// holds.
Rect Extent(const Object& object);
/// What its children take up together, in its own units.
Rect Contents(const Object& object);
