#pragma once

#include "engine/ui/Widget.h"

/// Draws all its descendants as one piece, at its own depth and with its alpha. If it clips, they are cut
/// off at its edges.
class Panel : public Widget {
public:
    bool Clips() const { return clips_; }
    void SetClips(bool clips);
    /// The area to which its content is cut, in units of its object.
    virtual Rect ClipRect() const { return Area(); }

    /// The sorting order that it is drawn with: its own or that of the panel around it. Effects add theirs to
    /// it.
    int Order() const;

    void Fields(FieldList& field) override;

protected:
    bool clips_ = false;
};
