#pragma once

#include "engine/Geometry.h"
#include "engine/ui/Markup.h"

#include <vector>

class Object;
class Widget;

/// An object of a scene file while it is being placed.
struct LayoutItem {
    Object* object; // none: it only arranges its children, which become children of its parent
    Widget* widget; // none: it has no size
    Element element;
    std::vector<LayoutItem> children;
    Rect room; // the area it was given, in units of its parent
};

/// Gives an object and all its descendants their sizes and positions inside a rectangle, as the scene file
/// says. Used only while a scene is read: lists that change later arrange themselves (Table).
void Arrange(LayoutItem& item, const Rect& room);
