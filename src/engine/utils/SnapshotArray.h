#pragma once
// Lists that may change while somebody walks over them.
#include "engine/utils/Array.h"

#include <set>

namespace engine {

// A walk visits what was there when it began.
template <class T> class SnapshotArray : public Array<T> {
public:
    template <class Visitor> void walk(Visitor&& visit) const {
        const std::vector<T> snapshot = this->items();
        for (const T& item : snapshot) visit(item);
    }
};

// What is removed during a walk stays until the outermost walk ends.
template <class T> class DelayedRemovalArray {
public:
    int32_t size() const { return list.size(); }
    const T& get(int32_t index) const { return list.get(index); }
    bool contains(const T& value) const { return list.contains(value); }
    void add(T value) { list.add(std::move(value)); }

    T removeIndex(int32_t index) {
        if (walks == 0) return list.removeIndex(index);
        const T& item = list.get(index);
        removed.insert(index);
        return item;
    }
    bool removeValue(const T& value) {
        const int32_t index = list.indexOf(value);
        if (index >= 0) removeIndex(index);
        return index >= 0;
    }
    void clear() {
        if (walks > 0) throw std::logic_error("Invalid between begin/end.");
        list.clear();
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
    Array<T> list;
    int32_t walks = 0;
    std::set<int32_t> removed;

    void applyRemovals() { // from the last one, so that the other indexes stay right
        for (auto index = removed.rbegin(); index != removed.rend(); ++index) list.removeIndex(*index);
        removed.clear();
    }
};

} // namespace engine
