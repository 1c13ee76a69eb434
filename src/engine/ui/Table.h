#pragma once

#include "engine/ui/Widget.h"

/// Arranges its children in columns, in their order; hidden ones take up no room. Without cells of a fixed
/// size each column is as wide and each row as high as its largest child.
class Table : public Widget {
public:
    void Reposition();
    /// Calls Reposition at the end of this frame, only once however often it's asked.
    void RepositionSoon();
    /// Puts the rows in the middle of the area instead of at its top.
    void SetMiddle(bool middle) { middle_ = middle; }
    /// The width that a child may fill when a scene file is laid out: that of a cell if it is fixed, else an
    /// equal share of the area.
    float ColumnWidth() const;

    void Fields(FieldList& field) override;

    /// Lays out the tables that asked for it; the frame loop calls it through Screen.
    static void RepositionRequested();

private:
    int columns_ = 1;       // 0: all in one row
    bool fromLeft_ = false; // else the columns in use stand in the middle
    Vec2 cell_;
    Vec2 gap_;
    bool middle_ = false;
    bool fit_ = false;      // shrinks where its columns would be wider than its area
    bool reversed_ = false; // the first child stands last
    bool isRequested_ = false;
};

/// The rectangle that an object takes up in a layout, in units of its parent: its widget's, or all that it
/// holds.
Rect Extent(const Object& object);
/// The rectangle that an object's children take up together, in units of the object.
Rect Contents(const Object& object);
