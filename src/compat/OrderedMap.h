#pragma once
// A map from text that keeps its keys in the order in which they came, as the saved files need it.
#include <initializer_list>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

namespace compat {

template <class Value> class OrderedMap {
public:
    using Entry = std::pair<std::string, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> list) {
        for (const Entry& entry : list) (*this)[entry.first] = entry.second;
    }

    Value& operator[](std::string_view key) {
        const auto [place, isNew] = places.try_emplace(std::string(key), entries.size());
        if (isNew) entries.emplace_back(key, Value());
        return entries[place->second].second;
    }
    const Value* find(std::string_view key) const {
        const auto place = places.find(std::string(key));
        return place == places.end() ? nullptr : &entries[place->second].second;
    }
    bool contains(std::string_view key) const { return find(key) != nullptr; }

    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    void clear() { *this = {}; }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    std::vector<Entry> entries;
    std::unordered_map<std::string, size_t> places;
};

} // namespace compat
