#pragma once
// A map that keeps its keys in the order in which they came, as the saved files need it.
#include "compat/joined.h"

#include <initializer_list>
#include <optional>
#include <unordered_map>
#include <utility>

namespace compat {

template <class Value, class Key = std::string> class OrderedMap {
    using KeyView = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

public:
    using Entry = std::pair<Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> list) {
        for (const Entry& entry : list) (*this)[entry.first] = entry.second;
    }

    Value& operator[](KeyView key) {
        const auto [place, isNew] = places.try_emplace(Key(key), entries.size());
        if (isNew) entries.emplace_back(key, Value());
        return entries[place->second].second;
    }
    const Value* find(KeyView key) const {
        const auto place = places.find(Key(key));
        return place == places.end() ? nullptr : &entries[place->second].second;
    }
    bool contains(KeyView key) const { return find(key) != nullptr; }
    Value get(KeyView key, Value missing = {}) const {
        const Value* found = find(key);
        return found ? *found : missing;
    }

    // `put` and `remove` answer with the value that the key had. A key that is there keeps its place.
    std::optional<Value> put(KeyView key, Value value) {
        const bool isKnown = contains(key);
        std::swap((*this)[key], value);
        return isKnown ? std::optional(std::move(value)) : std::nullopt;
    }
    std::optional<Value> remove(KeyView key) {
        const auto place = places.extract(Key(key));
        if (!place) return std::nullopt;
        Value removed = std::move(entries[place.mapped()].second);
        for (auto later = entries.erase(entries.begin() + place.mapped()); later != entries.end(); ++later)
            --places[later->first];
        return removed;
    }

    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    void clear() { *this = {}; }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    bool operator==(const OrderedMap& other) const { // whatever the order of the keys
        for (const auto& [key, value] : entries)
            if (const Value* theirs = other.find(key); !theirs || !(*theirs == value)) return false;
        return size() == other.size();
    }
    std::string toString() const { return "{" + joined(entries, ", ") + "}"; }

private:
    std::vector<Entry> entries;
    std::unordered_map<Key, size_t> places;
};

} // namespace compat
