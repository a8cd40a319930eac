#pragma once
// A growable list that checks its indexes. An unordered one removes and inserts by moving a single element.
#include "compat/joined.h"
#include "engine/math/MathUtils.h"

#include <algorithm>
#include <bit>
#include <concepts>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

// A hash that is the same on every machine. A pointer counts as what it points to, a null pointer as 0.
template <class T> uint32_t hashOf(const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
        return compat::textHash(value);
    else if constexpr (std::is_same_v<T, int64_t>)
        return uint32_t(value ^ value >> 32);
    else if constexpr (std::is_integral_v<T>)
        return uint32_t(value);
    else if constexpr (std::is_same_v<T, float>)
        return std::bit_cast<uint32_t>(value);
    else if constexpr (requires { value.hashCode(); })
        return value.hashCode();
    else if constexpr (requires { value.second; })
        return 31 * hashOf(value.first) + hashOf(value.second);
    else
        return value ? hashOf(*value) : 0;
}

template <class T> class Array {
public:
    bool ordered = true;

    Array() = default;
    explicit Array(bool ordered, int32_t capacity = 16) : ordered(ordered) { store.reserve(capacity); }
    Array(std::initializer_list<T> values) : store(values) {}

    int32_t size() const { return static_cast<int32_t>(store.size()); }
    bool empty() const { return store.empty(); }
    std::vector<T>& items() { return store; }
    const std::vector<T>& items() const { return store; }

    T& get(int32_t index) { return store[checked(index)]; }
    const T& get(int32_t index) const { return store[checked(index)]; }
    T& operator[](int32_t index) { return get(index); }
    const T& operator[](int32_t index) const { return get(index); }
    void set(int32_t index, T value) { get(index) = std::move(value); }
    T& first() { return store[notEmpty(0)]; }
    T& peek() { return store[notEmpty(size() - 1)]; }

    void add(T value) { store.push_back(std::move(value)); }
    void addAll(const Array& other) { addAll(other, 0, other.size()); }
    void addAll(const Array& other, int32_t start, int32_t count) {
        if (start < 0 || count < 0 || int64_t{start} + count > other.size()) {
            throw std::invalid_argument("start + count must be <= size: " + std::to_string(start) + " + " +
                                        std::to_string(count) + " <= " + std::to_string(other.size()));
        }
        // `other` may be this array, which grows meanwhile.
        for (int32_t i = start; i < start + count; ++i) store.push_back(other.store[i]);
    }
    void insert(int32_t index, T value) {
        if (index < 0 || index > size()) fail("index can't be > size: ", index, " > ", size());
        store.insert(ordered ? store.begin() + index : store.end(), std::move(value));
        if (!ordered) std::swap(store[index], store.back());
    }

    T removeIndex(int32_t index) {
        T removed = std::move(get(index));
        if (ordered) {
            store.erase(store.begin() + index);
        } else {
            if (index != size() - 1) store[index] = std::move(store.back());
            store.pop_back();
        }
        return removed;
    }
    void removeRange(int32_t start, int32_t end) { // both included
        if (end >= size()) fail("end can't be >= size: ", end, " >= ", size());
        if (start < 0 || start > end) fail("start can't be > end: ", start, " > ", end);
        const auto from = store.begin() + start, to = store.begin() + end + 1;
        if (ordered) {
            store.erase(from, to);
        } else { // the last elements fill the gap, the very last first
            const auto moved = std::min(to - from, store.end() - to);
            std::move(store.rbegin(), store.rbegin() + moved, from);
            store.resize(store.size() - (to - from));
        }
    }
    T pop() {
        T last = std::move(peek());
        store.pop_back();
        return last;
    }
    void truncate(int32_t newSize) {
        if (newSize < size()) store.resize(std::max(newSize, 0));
    }
    void setSize(int32_t newSize) { store.resize(std::max(newSize, 0)); } // new elements are empty, or 0
    void clear() { store.clear(); }
    void ensureCapacity(int32_t additional) { store.reserve(store.size() + std::max(additional, 0)); }

    // With `identity`, pointers match only the same object; otherwise what they point to is compared.
    static bool matches(const T& item, const T& value, bool identity) {
        if constexpr (requires {
                          { *item == *value } -> std::convertible_to<bool>;
                      }) {
            if (!identity && item && value) return *item == *value;
        }
        return item == value;
    }
    int32_t indexOf(const T& value, bool identity = true) const {
        const auto found =
            std::ranges::find_if(store, [&](const T& item) { return matches(item, value, identity); });
        return found == store.end() ? -1 : static_cast<int32_t>(found - store.begin());
    }
    bool contains(const T& value, bool identity = true) const { return indexOf(value, identity) >= 0; }
    bool removeValue(const T& value, bool identity = true) {
        const int32_t index = indexOf(value, identity);
        if (index >= 0) removeIndex(index);
        return index >= 0;
    }

    template <class Less = std::less<>> void sort(Less less = {}) { std::ranges::stable_sort(store, less); }
    void shuffle() {
        for (int32_t i = size() - 1; i >= 0; --i) std::swap(store[i], store[MathUtils::randomIntUpTo(i)]);
    }
    T random() const { return empty() ? T{} : store[MathUtils::randomIntBetween(0, size() - 1)]; }

    // An unordered array equals only itself.
    bool operator==(const Array& other) const {
        return equals(other, [](const T& a, const T& b) { return matches(a, b, false); });
    }
    bool epsilonEquals(const Array& other, float epsilon) const {
        return equals(other, [=](const T& a, const T& b) { return std::abs(a - b) <= epsilon; });
    }
    int32_t hashCode() const {
        if (!ordered) return int32_t(std::hash<const void*>()(this));
        uint32_t hash = 1;
        for (const T& item : store) hash = 31 * hash + hashOf(item);
        return int32_t(hash);
    }
    std::string toString(std::string_view separator) const { return compat::joined(store, separator); }
    std::string toString() const { return "[" + toString(", ") + "]"; }

    // Loops go by index, so a loop sees what is added while it runs.
    template <class Owner, class Item> struct Cursor {
        Owner* owner;
        int32_t index;
        Item& operator*() const { return owner->store[index]; }
        Cursor& operator++() {
            ++index;
            return *this;
        }
        bool operator!=(std::nullptr_t) const { return index < owner->size(); }
    };
    Cursor<Array, T> begin() { return {this, 0}; }
    Cursor<const Array, const T> begin() const { return {this, 0}; }
    std::nullptr_t end() const { return nullptr; }

private:
    std::vector<T> store;

    [[noreturn]] static void fail(const char* what, int32_t a, const char* relation, int32_t b) {
        throw std::out_of_range(what + std::to_string(a) + relation + std::to_string(b));
    }
    int32_t checked(int32_t index) const {
        if (index < 0 || index >= size()) fail("index can't be >= size: ", index, " >= ", size());
        return index;
    }
    int32_t notEmpty(int32_t index) const {
        if (empty()) throw std::logic_error("Array is empty.");
        return index;
    }
    bool equals(const Array& other, auto match) const {
        return this == &other || (ordered && other.ordered && std::ranges::equal(store, other.store, match));
    }
};

using IntArray = Array<int32_t>;
using FloatArray = Array<float>;

} // namespace engine
