#pragma once
// The engine's maps and sets: the standard tables behind the names and answers the engine uses.
#include "engine/utils/Array.h"

#include <cstdint>
#include <string>
#include <unordered_map>
#include <unordered_set>

namespace engine {

template <class K, class V> class ObjectMap {
public:
    int32_t size() const { return static_cast<int32_t>(table.size()); }
    bool containsKey(const K& key) const { return table.contains(key); }
    V get(const K& key, V missing = {}) const {
        const auto found = table.find(key);
        return found == table.end() ? missing : found->second;
    }
    V* find(const K& key) { // none when the key is absent
        const auto found = table.find(key);
        return found == table.end() ? nullptr : &found->second;
    }
    void put(const K& key, V value) { table.insert_or_assign(key, std::move(value)); }
    bool remove(const K& key) { return table.erase(key) > 0; }
    void clear() { table.clear(); }
    void ensureCapacity(int32_t additional) { table.reserve(table.size() + additional); }

    auto begin() { return table.begin(); }
    auto end() { return table.end(); }
    auto begin() const { return table.begin(); }
    auto end() const { return table.end(); }
    bool operator==(const ObjectMap&) const = default;

private:
    std::unordered_map<K, V> table;
};

template <class K> using ObjectIntMap = ObjectMap<K, int32_t>;
template <class K> using ObjectFloatMap = ObjectMap<K, float>;
template <class V> using LongMap = ObjectMap<int64_t, V>;

} // namespace engine
