#pragma once
// The engine's maps and sets: the standard tables behind the names and answers the engine uses.
#include "compat/OrderedMap.h"
#include "engine/utils/Array.h"

#include <cstdint>
#include <optional>
#include <span>
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace engine {

// The hash code of a map or a set, whatever the order in which it was filled.
int32_t unorderedHash(const auto& entries) {
    uint32_t hash = 0;
    for (const auto& entry : entries) hash += hashOf(entry);
    return int32_t(hash);
}

// What the hashed map and set have in common.
template <class Table> class HashTable {
public:
    int32_t size() const { return static_cast<int32_t>(table.size()); }
    void clear() { table.clear(); }
    auto begin() const { return table.begin(); }
    auto end() const { return table.end(); }
    bool operator==(const HashTable&) const = default;
    std::string toString(std::string_view separator) const { return compat::joined(table, separator); }
    std::string toString() const { return "{" + toString(", ") + "}"; }

protected:
    Table table;
};

template <class K, class V> class ObjectMap : public HashTable<std::unordered_map<K, V>> {
    using ObjectMap::HashTable::table;

public:
    bool containsKey(const K& key) const { return table.contains(key); }
    V get(const K& key, V missing = {}) const {
        const auto found = table.find(key);
        return found == table.end() ? missing : found->second;
    }
    // `put` and `remove` answer with the value that the key had.
    std::optional<V> put(const K& key, V value) {
        const auto [entry, isNew] = table.try_emplace(key, std::move(value)); // moves only what is new
        return isNew ? std::nullopt : std::optional(std::exchange(entry->second, std::move(value)));
    }
    std::optional<V> remove(const K& key) {
        const auto entry = table.extract(key);
        return entry ? std::optional(std::move(entry.mapped())) : std::nullopt;
    }
    void ensureCapacity(int32_t additional) { table.reserve(table.size() + additional); }
};

template <class K> using ObjectIntMap = ObjectMap<K, int32_t>;
template <class K> using ObjectFloatMap = ObjectMap<K, float>;
template <class K, class V> using OrderedMap = compat::OrderedMap<V, K>;

template <class V> struct LongMap : ObjectMap<int64_t, V> {
    std::string toString() const { return "[" + compat::joined(*this, ", ") + "]"; }
};

// A map whose entries have an index. It is meant for a few of them: it looks through them all.
template <class K, class V> class ArrayMap {
public:
    explicit ArrayMap(bool ordered = true) : entries(ordered, 0) {}

    int32_t size() const { return entries.size(); }
    const K& getKeyAt(int32_t index) const { return entries[index].first; }
    const V& getValueAt(int32_t index) const { return entries[index].second; }
    int32_t indexOfKey(const K& key) const {
        const auto found = std::ranges::find(*this, key, &Entry::first);
        return found == end() ? -1 : static_cast<int32_t>(found - begin());
    }
    bool containsKey(const K& key) const { return indexOfKey(key) >= 0; }
    V get(const K& key, V missing = {}) const { // the last one, should `putAll` have repeated the key
        for (int32_t i = size() - 1; i >= 0; --i)
            if (getKeyAt(i) == key) return getValueAt(i);
        return missing;
    }

    int32_t put(const K& key, V value) { // answers its index
        if (!containsKey(key)) entries.add({key, V()});
        const int32_t index = indexOfKey(key);
        entries[index].second = std::move(value);
        return index;
    }
    // Appends the entries without looking whether their keys are there already.
    void putAll(const ArrayMap& other) { entries.addAll(other.entries); }
    void putAll(const ArrayMap& other, int32_t offset, int32_t length) {
        entries.addAll(other.entries, offset, length);
    }

    void removeIndex(int32_t index) { entries.removeIndex(index); }
    bool removeValue(const V& value, bool identity = true) {
        const auto found = std::ranges::find_if(
            *this, [&](const Entry& entry) { return Array<V>::matches(entry.second, value, identity); });
        if (found == end()) return false;
        removeIndex(static_cast<int32_t>(found - begin()));
        return true;
    }
    void truncate(int32_t newSize) { entries.truncate(newSize); }
    void clear() { entries.clear(); }
    void shuffle() { entries.shuffle(); }

    auto begin() const { return entries.items().begin(); }
    auto end() const { return entries.items().end(); }
    bool operator==(const ArrayMap& other) const { return std::ranges::is_permutation(*this, other); }
    std::string toString() const { return "{" + entries.toString(", ") + "}"; }

private:
    using Entry = std::pair<K, V>;
    Array<Entry> entries;
};

template <class K> class ObjectSet : public HashTable<std::unordered_set<K>> {
    using ObjectSet::HashTable::table;

public:
    bool contains(const K& item) const { return table.contains(item); }
    const K& first() const {
        return table.empty() ? throw std::logic_error("ObjectSet is empty.") : *table.begin();
    }
    bool add(K item) { return table.insert(std::move(item)).second; }
    void addAll(std::span<const K> items) { table.insert(items.begin(), items.end()); }
    bool remove(const K& item) { return table.erase(item) > 0; }
};

} // namespace engine
