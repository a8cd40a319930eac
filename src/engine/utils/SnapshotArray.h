#pragma once
// Lists that may change while somebody walks over them.
#include "engine/utils/Array.h"

#include <memory>
#include <set>

namespace engine {

// An array's operations, each through the owner's `read` or `change`.
template <class T, class Owner> class GuardedArray {
public:
    int32_t size() const { return read().size(); }
    const T& get(int32_t index) const { return read().get(index); }
    bool contains(const T& value) const { return read().contains(value); }

    bool removeValue(const T& value) {
        const int32_t index = read().indexOf(value);
        if (index >= 0) static_cast<Owner*>(this)->removeIndex(index);
        return index >= 0;
    }
    void set(int32_t index, T value) { change().set(index, std::move(value)); }
    void insert(int32_t index, T value) { change().insert(index, std::move(value)); }
    T pop() { return change().pop(); }
    void truncate(int32_t newSize) { change().truncate(newSize); }
    void setSize(int32_t newSize) { change().setSize(newSize); }
    void clear() { change().clear(); }
    template <class Less = std::less<>> void sort(Less less = {}) { change().sort(less); }
    void shuffle() { change().shuffle(); }

private:
    const Array<T>& read() const { return static_cast<const Owner*>(this)->read(); }
    Array<T>& change() { return static_cast<Owner*>(this)->change(); }
};

// A walk visits what was there when it began. The list is copied only if it changes meanwhile.
template <class T> class SnapshotArray : public GuardedArray<T, SnapshotArray<T>> {
public:
    const Array<T>& read() const { return *list; }
    void add(T value) { change().add(std::move(value)); }
    T removeIndex(int32_t index) { return change().removeIndex(index); }
    void removeRange(int32_t start, int32_t end) { change().removeRange(start, end); }

    template <class Visitor> void walk(Visitor&& visit) const {
        const std::shared_ptr<const Array<T>> snapshot = list;
        for (const T& item : *snapshot) visit(item);
    }

private:
    friend GuardedArray<T, SnapshotArray>;
    std::shared_ptr<Array<T>> list = std::make_shared<Array<T>>();

    Array<T>& change() {
        if (list.use_count() > 1) list = std::make_shared<Array<T>>(*list);
        return *list;
    }
};

// What is removed during a walk stays until the outermost walk ends. Besides, a walk allows only adding.
template <class T> class DelayedRemovalArray : public GuardedArray<T, DelayedRemovalArray<T>> {
public:
    const Array<T>& read() const { return list; }
    void add(T value) { list.add(std::move(value)); }

    T removeIndex(int32_t index) {
        if (walks == 0) return list.removeIndex(index);
        const T& item = list.get(index);
        removed.insert(index);
        return item;
    }
    void removeRange(int32_t start, int32_t end) { // both included
        if (walks == 0) return list.removeRange(start, end);
        if (start <= end) list.get(start); // a wrong `start` must fail before any removal is noted
        for (int32_t i = end; i >= start; --i) removeIndex(i);
    }

    template <class Visitor> void walk(Visitor&& visit) {
        const struct Walk {
            DelayedRemovalArray& owner;
            ~Walk() {
                if (--owner.walks == 0) owner.applyRemovals();
            }
        } end{*this};
        ++walks;
        for (int32_t i = 0; i < list.size(); ++i) visit(T(list[i]));
    }

private:
    friend GuardedArray<T, DelayedRemovalArray>;
    Array<T> list;
    int32_t walks = 0;
    std::set<int32_t> removed;

    Array<T>& change() { return walks == 0 ? list : throw std::logic_error("Invalid between begin/end."); }
    void applyRemovals() { // from the last one, so that the other indexes stay right
        for (auto index = removed.rbegin(); index != removed.rend(); ++index) list.removeIndex(*index);
        removed.clear();
    }
};

} // namespace engine
