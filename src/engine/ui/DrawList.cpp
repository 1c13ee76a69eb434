/*
 * Flattens the scene and the persistent tree into one list and works out the order of drawing.
 * Current rebuilds it when the tree version differs from the stored one. Build first lets Add
 * collect items in tree order, then Sort arranges them by depth, and a last sort applies the
 * sorting orders. Sort relies on the ranges that Add leaves behind: an item's descendants follow
 * it directly, up to its end.
 */
#include "engine/ui/DrawList.h"

#include "engine/World.h"

#include <algorithm>

const DrawList& DrawList::Current() {
    static DrawList list;
    if (list.version_ != World::TreeVersion()) list.Build();
    return list;
}

void DrawList::Build() {
    version_ = World::TreeVersion();
    items.clear();
    sorted.clear();
    clips.clear();
    cameras.clear();
    for (Object* root : {&World::Scene(), &World::Persistent()}) Add(*root, -1, -1, 0);
    Sort(0, int(items.size()));

    // The rank keeps the result of Sort for items of equal order, which std::sort alone could
    // shuffle.
    for (size_t i = 0; i < sorted.size(); ++i) items[sorted[i]].rank = int(i);
    std::sort(sorted.begin(), sorted.end(), [this](int a, int b) {
        return std::pair(items[a].order, items[a].rank) < std::pair(items[b].order, items[b].rank);
    });

    for (Item& item : items) {
        const Object& object = item.drawable ? item.drawable->object() : item.touch->object();
        item.cameras = cameras.empty() ? 1 : 0;
        // Bit i stands for cameras[i]: an item seen by the first and third gets 5.
        for (size_t i = 0; i < cameras.size(); ++i) item.cameras |= uint32_t(cameras[i]->Sees(object)) << i;
    }
}

void DrawList::Add(Object& object, int parent, int clip, int order) {
    if (!object.Showing()) return;
    const int first = int(items.size());
    int own = order; // the sorting order of the object's last drawable
    for (const auto& component : object.Components()) {
        if (auto* drawable = dynamic_cast<Drawable*>(component.get())) {
            own = drawable->SortingOrder().value_or(order);
            items.push_back({.drawable = drawable, .clip = clip, .parent = parent, .order = own});
            parent = int(items.size()) - 1;
            if (auto* panel = dynamic_cast<Panel*>(drawable)) {
                // Only a panel hands its sorting order down; another drawable's order holds for
                // itself and the touch areas behind it on its object.
                order = own;
                if (panel->Clips()) {
                    // The panel's own item was added before this, so it is cut by outer panels
                    // only.
                    clips.push_back({panel, clip});
                    clip = int(clips.size()) - 1;
                }
            }
        } else if (auto* touch = dynamic_cast<TouchArea*>(component.get())) {
            items.push_back({.touch = touch, .clip = clip, .parent = parent, .order = own});
        } else if (auto* camera = dynamic_cast<Camera*>(component.get()); camera && camera->On()) {
            const auto higher = [](int depth, Camera* each) { return depth < each->Depth(); };
            cameras.insert(std::upper_bound(cameras.begin(), cameras.end(), camera->Depth(), higher), camera);
        }
    }
    const int last = int(items.size());
    for (int i = 0; i < object.ChildCount(); ++i) Add(*object.Child(i), parent, clip, order);
    // Items of one object share their end: two at 4 and 5 with three below them both get 9.
    for (int i = first; i < last; ++i) items[i].end = int(items.size());
}

/// Sorts the items from `begin` up to `end` by depth. An item with a depth of its own, and every panel, moves
/// together with all its descendants.
void DrawList::Sort(int begin, int end) {
    const size_t first = pieces_.size();
    bool level = true;
    for (int i = begin; i < end;) {
        const Drawable* drawable = items[i].drawable;
        const int depth = drawable ? drawable->Depth() : 0;
        const bool whole = depth != 0 || dynamic_cast<const Panel*>(drawable);
        const Piece piece{depth, i, whole ? items[i].end : i + 1};
        // Pieces of equal depth are in tree order already and need no sorting.
        level &= pieces_.size() == first || pieces_.back().depth == piece.depth;
        pieces_.push_back(piece);
        i = piece.end;
    }
    if (!level)
        std::sort(pieces_.begin() + long(first), pieces_.end(), [](const Piece& a, const Piece& b) {
            return std::pair(a.depth, a.begin) < std::pair(b.depth, b.begin);
        });
    const size_t last = pieces_.size();
    for (size_t i = first; i < last; ++i) {
        // A copy, since the nested Sort may reallocate pieces_.
        const Piece piece = pieces_[i];
        sorted.push_back(piece.begin);
        if (piece.end > piece.begin + 1) Sort(piece.begin + 1, piece.end);
    }
    pieces_.resize(first);
}

bool DrawList::Transparent(const Item& item) const {
    if (item.drawable && item.drawable->Alpha() <= 0) return true;
    return item.parent >= 0 && Transparent(items[item.parent]);
}

Rect DrawList::ClipArea(int clip) const {
    constexpr float far = 1e9f;
    if (clip < 0) return {-far, -far, far, far};
    const Panel& panel = *clips[clip].panel;
    // Nested panels narrow the area: 0 to 100 around 50 to 150 leaves 50 to 100.
    return ClipArea(clips[clip].outer).Intersection(panel.object().WorldTransform() * panel.ClipRect());
}
