/*
 * Takes a snapshot of objects, listeners and memory; subtracting an earlier one shows what has
 * grown since.
 */
#include "ObjectCounts.h"

#include "core/state/EventManager.h"
#include "engine/World.h"

#include <malloc.h>
#include <ostream>

// Leaves out the parent itself: two children, one with three of its own, make 5.
static long ObjectsBelow(const Object& parent) {
    long count = parent.ChildCount();
    for (int i = 0; i < parent.ChildCount(); ++i) count += ObjectsBelow(*parent.Child(i));
    return count;
}

ObjectCounts ObjectCounts::Now() {
    // Must precede ListenerCount, or redundant listeners would count as growth.
    EventManager::Ins().RemoveRedundancies();
    const long persistent = ObjectsBelow(World::Persistent());
    // Large blocks are mapped separately and appear only in hblkhd, hence the sum below.
    const auto memory = mallinfo2();
    return {.screenObjects = persistent + ObjectsBelow(*World::Find("SceneManager/UI")),
            .objects = persistent + ObjectsBelow(World::Scene()),
            .listeners = long(EventManager::Ins().ListenerCount()),
            .kilobytes = long(memory.uordblks + memory.hblkhd) / 1000};
}

ObjectCounts ObjectCounts::operator-(const ObjectCounts& earlier) const {
    // Positional: keep the order of the fields.
    return {screenObjects - earlier.screenObjects, objects - earlier.objects, listeners - earlier.listeners,
            kilobytes - earlier.kilobytes};
}

std::ostream& operator<<(std::ostream& out, const ObjectCounts& counts) {
    return out << counts.objects << " objects (" << counts.screenObjects << " of screens), "
               << counts.listeners << " listeners, " << counts.kilobytes << " kB";
}
