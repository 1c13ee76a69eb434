#pragma once

#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

/// Shared records by key, walked in the order in which their keys were first set.
template <class Key, class Record> class OrderedMap {
public:
    using Entry = std::pair<Key, std::shared_ptr<Record>>;

    /// The record of a key, or none.
    std::shared_ptr<Record> Find(const Key& key) const {
        auto place = places_.find(key);
        return place == places_.end() ? nullptr : entries_[place->second].second;
    }
    bool Has(const Key& key) const { return places_.contains(key); }

    /// Adds a record at the end, or replaces the one of this key where it stands.
    void Set(const Key& key, std::shared_ptr<Record> record) {
        auto [place, added] = places_.try_emplace(key, entries_.size());
        if (added)
            entries_.emplace_back(key, std::move(record));
        else
            entries_[place->second].second = std::move(record);
    }

    void clear() {
        entries_.clear();
        places_.clear();
    }
    size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }

    // For loops: for (const auto& [id, item] : item_list)
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    std::vector<Entry> entries_;
    std::unordered_map<Key, size_t> places_;
};
