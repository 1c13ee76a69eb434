#include "engine/ui/Screen.h"

#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Table.h"

namespace Screen {

static uint64_t drawn = ~uint64_t();

static Rect visible = Rect::Around({}, Canvas::Size);
const Rect& VisibleArea() { return visible; }

void Arrange() {
    Table::RepositionRequested();
    Anchor::ApplyShown();
}

bool NeedsDrawing() { return drawn != World::LooksVersion(); }

/// Each drawable's alpha times those of all drawables among its ancestors.
static const std::vector<float>& Alphas(const DrawList& list) {
    static std::vector<float> alphas;
    alphas.resize(list.items.size());
    for (size_t i = 0; i < list.items.size(); ++i) {
        const DrawList::Item& item = list.items[i];
        const float parentAlpha = item.parent < 0 ? 1 : alphas[item.parent];
        alphas[i] = item.drawable ? parentAlpha * item.drawable->Alpha() : parentAlpha;
    }
    return alphas;
}

static void DrawSeenBy(int camera, const DrawList& list, const std::vector<float>& alphas, Canvas& canvas) {
    const Transform view = list.cameras.empty() ? Transform() : list.cameras[camera]->View();
    canvas.SetView(view);
    int clip = -1;
    Rect area = visible; // where anything can be seen, in canvas units of the screen
    canvas.Clip(std::nullopt);
    for (const int i : list.sorted) {
        const DrawList::Item& item = list.items[i];
        if (!item.drawable || alphas[i] <= 0 || !(item.cameras >> camera & 1)) continue;
        if (item.clip != clip) {
            clip = item.clip;
            area = visible.Intersection(view * list.ClipArea(clip));
            canvas.Clip(clip < 0 ? std::nullopt : std::optional(area));
        }
        if ((view * item.drawable->Bounds()).Overlaps(area)) item.drawable->Draw(canvas, alphas[i]);
    }
    canvas.Clip(std::nullopt);
}

void Draw(Canvas& canvas) {
    const bool resized = std::exchange(visible, canvas.VisibleArea()) != canvas.VisibleArea();
    // A tap or a new scene may have shown things since the last frame: nothing is seen before it's ready.
    World::StartComponents();
    Arrange();
    if (resized) Anchor::ApplyAll();
    drawn = World::LooksVersion();
    const DrawList& list = DrawList::Current();
    const std::vector<float>& alphas = Alphas(list);
    for (size_t camera = 0; camera < std::max<size_t>(list.cameras.size(), 1); ++camera)
        DrawSeenBy(int(camera), list, alphas, canvas);
    canvas.SetView({});
}

/// Where a point of the screen lies in the scene, as the last camera that shows the item sees it.
static Vec2 ToScene(const DrawList& list, const DrawList::Item& item, Vec2 point) {
    return list.cameras.empty() ? point : list.cameras[std::bit_width(item.cameras) - 1]->ToWorld(point);
}

/// Whether a touch at a point of the screen reaches an item. What has faded away is not touched: a loading
/// screen that waits transparent covers nothing.
static bool Reaches(const DrawList& list, const DrawList::Item& item, Vec2 point) {
    if (!item.touch || !item.touch->Touchable() || !item.cameras || list.Transparent(item)) return false;
    const Vec2 place = ToScene(list, item, point);
    return list.ClipArea(item.clip).Contains(place) && item.touch->Contains(place);
}

WeakRef<TouchArea> AreaAt(Vec2 point) {
    const DrawList& list = DrawList::Current();
    TouchArea* found = nullptr;
    for (size_t i = list.sorted.size(); i-- > 0;) {
        const DrawList::Item& item = list.items[list.sorted[i]];
        // Of nested areas the inner one is touched, also where the outer one has a part that lies above it.
        if (found && (!item.touch || !item.touch->object().IsDescendantOf(found->object()))) continue;
        if (Reaches(list, item, point)) found = item.touch;
    }
    return found;
}

std::optional<Vec2> TouchPoint(const Object& object) {
    const WeakRef<TouchArea> area = object.Get<TouchArea>();
    if (!area || !area->Showing()) return std::nullopt;
    // Several points are tried: a button may cover the middle of its row, a popup the middle of its backdrop.
    const Rect whole = (object.WorldTransform() * area->Area()).Intersection(visible);
    for (const Vec2 part : {Vec2{0.5f, 0.5f}, {0.1f, 0.5f}, {0.5f, 0.1f}, {0.5f, 0.9f}, {0.01f, 0.99f}}) {
        const Vec2 point{whole.left + whole.Width() * part.x, whole.bottom + whole.Height() * part.y};
        if (AreaAt(point) == area) return point;
    }
    return std::nullopt;
}

WeakRef<ScrollView> ScrollViewAt(Vec2 point) {
    const DrawList& list = DrawList::Current();
    for (size_t i = list.sorted.size(); i-- > 0;) {
        const DrawList::Item& item = list.items[list.sorted[i]];
        if (auto* view = dynamic_cast<ScrollView*>(item.drawable)) {
            const bool there = item.cameras && !list.Transparent(item);
            if (there &&
                (view->object().WorldTransform() * view->ClipRect()).Contains(ToScene(list, item, point)))
                return view;
        }
        // A row's button lies above its list and scrolls it; anything else covers the lists below.
        if (Reaches(list, item, point)) return item.touch->object().GetInParents<ScrollView>();
    }
    return nullptr;
}

} // namespace Screen
