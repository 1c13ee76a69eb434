#pragma once

#include "core/Lookup.h"
#include "core/model/Model.h"

/// The level in one of the player's records; 0 without a record.
template <class T> int OwnLevel(const std::shared_ptr<T>& record, int T::* level) {
    return record ? *record.*level : 0;
}

template <class T> int OwnLevel(const Model::List<T>& list, int T::* key, int id, int T::* level) {
    return OwnLevel(FindFirst(list, key, id), level);
}
