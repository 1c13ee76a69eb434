#pragma once

#include <stdexcept>

// Lookups in lists of shared records. They take a predicate on the record and differ in how many may match.

/// The one record that matches, or none. Throws where several do.
template <class List> typename List::value_type OnlyOrNone(const List& list, auto&& matches) {
    typename List::value_type found;
    for (const auto& record : list) {
        if (!matches(*record)) continue;
        if (found) throw std::logic_error("a lookup of one record matches several");
        found = record;
    }
    return found;
}

/// The one record that matches. Throws where none or several do.
template <class List> typename List::value_type Only(const List& list, auto&& matches) {
    auto found = OnlyOrNone(list, matches);
    if (!found) throw std::logic_error("a lookup of one record matches none");
    return found;
}

/// The first record that matches, or none.
template <class List> typename List::value_type FirstOrNone(const List& list, auto&& matches) {
    for (const auto& record : list) {
        if (matches(*record)) return record;
    }
    return {};
}
