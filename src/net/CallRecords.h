#pragma once

#include "core/Lookup.h"
#include "core/model/Model.h"

// What the calls look up: the item that a form's total is of, and the level that the player has now.

/// The reference row with this id. Throws without one.
template <class T> const T& ReferenceOf(const Model::List<T>& list, int T::* key, int id) {
    return *Only(list, [=](const T& row) { return row.*key == id; });
}

/// 0 for what the player doesn't have.
template <class T> int OwnLevel(const std::shared_ptr<T>& record, int T::* level) {
    return record ? *record.*level : 0;
}

template <class T> int OwnLevel(const Model::List<T>& list, int T::* key, int id, int T::* level) {
    return OwnLevel(FirstOrNone(list, [=](const T& record) { return record.*key == id; }), level);
}
