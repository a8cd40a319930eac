#pragma once
// Objects that are used again instead of made anew. The pool owns what is free, the caller what was obtained.
#include "engine/utils/Array.h"

#include <cstdint>
#include <limits>
#include <memory>

namespace engine {

template <class T, class Holder = std::unique_ptr<T>> class Pool {
public:
    explicit Pool(
        int32_t max = std::numeric_limits<int32_t>::max(),
        std::function<Holder()> newObject = [] { return std::make_unique<T>(); })
        : max(max), newObject(std::move(newObject)) {}

    const int32_t max; // of free objects
    int32_t peak = 0;  // the most that were ever free at once

    Holder obtain() { return freeObjects.empty() ? newObject() : freeObjects.pop(); }

    // Takes an object back, and resets it if it has a `reset`. Beyond the maximum the object is dropped.
    void free(Holder object) {
        if (!object) throw std::invalid_argument("object cannot be null.");
        if constexpr (requires { object->reset(); }) object->reset();
        if (freeObjects.size() < max) freeObjects.add(std::move(object));
        peak = std::max(peak, freeObjects.size());
    }
    void freeAll(Array<Holder>& objects) { // leaves the list empty
        for (auto& object : objects) {
            if (object) free(std::move(object));
        }
        objects.clear();
    }
    void clear() { freeObjects.clear(); }

private:
    std::function<Holder()> newObject;
    Array<Holder> freeObjects;
};

// One pool for each type, never destroyed: resetting an object may free others into another pool.
struct Pools {
    template <class T> static Pool<T>& get(int32_t max = 100) { // the first call sets the maximum
        static auto& pool = *new Pool<T>(max);
        return pool;
    }
    template <class T> static std::unique_ptr<T> obtain() { return get<T>().obtain(); }
    template <class T> static void free(std::unique_ptr<T> object) { get<T>().free(std::move(object)); }
    template <class T> static void freeAll(Array<std::unique_ptr<T>>& objects) { get<T>().freeAll(objects); }
};

} // namespace engine
