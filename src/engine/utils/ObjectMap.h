#pragma once
// The engine's maps and sets: the standard tables behind the names and answers the engine uses.
#include "engine/utils/Array.h"

#include <cstdint>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace engine {

template <class K, class V> class ObjectMap {
public:
    int32_t size() const { return static_cast<int32_t>(table.size()); }
    bool containsKey(const K& key) const { return table.contains(key); }
    V get(const K& key, V missing = {}) const {
        const auto found = table.find(key);
        return found == table.end() ? missing : found->second;
    }
    void put(const K& key, V value) { table.insert_or_assign(key, std::move(value)); }
    bool remove(const K& key) { return table.erase(key) > 0; }
    void clear() { table.clear(); }
    void ensureCapacity(int32_t additional) { table.reserve(table.size() + additional); }

    auto begin() const { return table.begin(); }
    auto end() const { return table.end(); }
    bool operator==(const ObjectMap&) const = default;

private:
    std::unordered_map<K, V> table;
};

template <class K> using ObjectIntMap = ObjectMap<K, int32_t>;
template <class K> using ObjectFloatMap = ObjectMap<K, float>;
template <class V> using LongMap = ObjectMap<int64_t, V>;

// Keeps its entries in the order in which they came. For a few of them: it looks through them all.
template <class K, class V> class OrderedMap {
public:
    int32_t size() const { return entries.size(); }
    int32_t indexOfKey(const K& key) const {
        const auto found = std::ranges::find(entries.items(), key, &std::pair<K, V>::first);
        return found == entries.items().end() ? -1 : static_cast<int32_t>(found - entries.items().begin());
    }
    bool containsKey(const K& key) const { return indexOfKey(key) >= 0; }
    V get(const K& key, V missing = {}) const {
        const int32_t index = indexOfKey(key);
        return index < 0 ? missing : entries[index].second;
    }
    void put(const K& key, V value) { // a key that is there keeps its place
        const int32_t index = indexOfKey(key);
        if (index < 0)
            entries.add({key, std::move(value)});
        else
            entries[index].second = std::move(value);
    }
    bool remove(const K& key) {
        const int32_t index = indexOfKey(key);
        if (index >= 0) entries.removeIndex(index);
        return index >= 0;
    }
    void clear() { entries.clear(); }

    auto begin() const { return entries.items().begin(); }
    auto end() const { return entries.items().end(); }

private:
    Array<std::pair<K, V>> entries;
};

template <class K> class ObjectSet {
public:
    int32_t size() const { return static_cast<int32_t>(table.size()); }
    bool contains(const K& item) const { return table.contains(item); }
    bool add(K item) { return table.insert(std::move(item)).second; }
    bool remove(const K& item) { return table.erase(item) > 0; }
    void clear() { table.clear(); }

    auto begin() const { return table.begin(); }
    auto end() const { return table.end(); }
    bool operator==(const ObjectSet&) const = default;

private:
    std::unordered_set<K> table;
};

} // namespace engine
