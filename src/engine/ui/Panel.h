#pragma once

#include "engine/ui/Widget.h"

/// What hangs below it is drawn as one piece, at its depth and with its alpha, and is cut off at its edges if
/// it clips.
class Panel : public Widget {
public:
    bool Clips() const { return clips_; }
    void SetClips(bool clips);
    /// Where its content is cut off, in units of its object.
    virtual Rect View() const { return Area(); }

    /// The sorting order that it is drawn with: its own or that of a panel above it. Effects add theirs to
    /// it.
    int Order() const;

    void Fields(FieldList& field) override;

protected:
    bool clips_ = false;
};
