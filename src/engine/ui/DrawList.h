#pragma once

#include "engine/ui/Camera.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TouchArea.h"

#include <vector>

/// The drawables and touch areas that show, in the order in which they are drawn; a touch goes to the last
/// area that it reaches, or to one nested in that. Made anew only when the tree has changed.
class DrawList {
public:
    struct Item {
        Drawable* drawable = nullptr; // either this or `touch` is set
        TouchArea* touch = nullptr;
        int clip = -1;        // index in `clips` of the nearest clipping panel among its ancestors; -1: none
        int parent = -1;      // index in `items` of the nearest drawable among its ancestors; -1: none
        int end = 0;          // index behind its last descendant
        int order = 0;        // sorting order
        int rank = 0;         // the order that depth and tree alone give
        uint32_t cameras = 1; // those that show it, one bit each
    };

    struct Clip {
        Panel* panel;
        int outer; // index of the next clipping panel among its ancestors; -1: none
    };

    static const DrawList& Current();
    /// Where a clipping panel lets its content show, in canvas units of the scene; everywhere for -1.
    Rect ClipArea(int clip) const;
    /// Whether an item, or a drawable among its ancestors, has faded away.
    bool Transparent(const Item& item) const;

    std::vector<Item> items; // in the order of the tree
    std::vector<int> sorted; // indices into `items`; the first one is drawn first
    std::vector<Clip> clips;
    std::vector<Camera*> cameras; // those that are on; none: everything is shown unmoved

private:
    void Build();
    void Add(Object& object, int parent, int clip, int order);
    void Sort(int begin, int end);

    uint64_t version_ = ~uint64_t();
    struct Piece {
        int depth, begin, end;
    };
    std::vector<Piece> pieces_; // stack of Sort, which calls itself for each panel
};
