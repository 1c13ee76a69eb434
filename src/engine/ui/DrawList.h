#pragma once

#include "engine/ui/Camera.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TouchArea.h"

#include <vector>

/// What shows, in the order in which it is drawn and, backwards, touched. Made anew only when the tree has
/// changed.
class DrawList {
public:
    struct Item {
        Drawable* drawable = nullptr; // one of the two is set
        TouchArea* touch = nullptr;
        int clip = -1;        // the nearest clipping panel that it hangs below; its place in `clips`
        int above = -1;       // the nearest drawable that it hangs below; its place in `items`
        int end = 0;          // behind the last item that hangs below this
        int order = 0;        // sorting order
        int rank = 0;         // by depth and tree alone
        uint32_t cameras = 1; // one bit each
    };

    struct Clip {
        Panel* panel;
        int outer; // the next one above it; -1: none
    };

    static const DrawList& Current();
    /// Where a clipping panel lets its content show, in canvas units of the scene; everywhere for -1.
    Rect ClipArea(int clip) const;
    /// Whether it or something that it hangs below has faded away.
    bool Transparent(const Item& item) const;

    std::vector<Item> items; // as they stand in the tree
    std::vector<int> sorted; // places in `items`, the first one is drawn first
    std::vector<Clip> clips;
    std::vector<Camera*> cameras; // those that are on; none: everything is shown unmoved

private:
    void Build();
    void Add(Object& object, int above, int clip, int order);
    void Sort(int begin, int end);

    uint64_t version_ = ~uint64_t();
    struct Piece {
        int depth, begin, end;
    };
    std::vector<Piece> pieces_; // of the panels being sorted, one upon the other
};
