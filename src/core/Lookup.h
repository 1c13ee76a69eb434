#pragma once

#include <stdexcept>

// Lookups in lists of shared records. They differ in how many may match, and take either a predicate on the
// record or a column and its value:
//
//     FindFirst(Data().r_shop_list, &Model::r_shop::shop_id, id)

/// The one record that matches, or none. Throws where several do.
template <class List> typename List::value_type FindOneOrNone(const List& list, auto&& matches) {
    typename List::value_type found;
    for (const auto& record : list) {
        if (!matches(*record)) continue;
        if (found) throw std::logic_error("a lookup of one record matches several");
        found = record;
    }
    return found;
}

/// The one record that matches. Throws where none or several do.
template <class List> typename List::value_type FindOne(const List& list, auto&& matches) {
    auto found = FindOneOrNone(list, matches);
    if (!found) throw std::logic_error("a lookup of one record matches none");
    return found;
}

/// The first record that matches, or none.
template <class List> typename List::value_type FindFirst(const List& list, auto&& matches) {
    for (const auto& record : list) {
        if (matches(*record)) return record;
    }
    return {};
}

// ---- by a column

template <class List>
typename List::value_type FindOneOrNone(const List& list, auto column, const auto& value) {
    return FindOneOrNone(list, [&](const auto& record) { return record.*column == value; });
}

template <class List> typename List::value_type FindOne(const List& list, auto column, const auto& value) {
    return FindOne(list, [&](const auto& record) { return record.*column == value; });
}

template <class List> typename List::value_type FindFirst(const List& list, auto column, const auto& value) {
    return FindFirst(list, [&](const auto& record) { return record.*column == value; });
}
