#pragma once
// Objects that are used again instead of made anew. The pool owns what is free, the caller what was obtained.
#include "engine/utils/Array.h"

#include <cstdint>
#include <limits>
#include <memory>

namespace engine {

template <class T> class Pool {
public:
    explicit Pool(int32_t max = std::numeric_limits<int32_t>::max()) : max(max) {}

    std::unique_ptr<T> obtain() { return freeObjects.empty() ? std::make_unique<T>() : freeObjects.pop(); }

    // What has a `reset` is reset. Beyond the maximum an object is dropped.
    void free(std::unique_ptr<T> object) {
        if (!object) throw std::invalid_argument("object cannot be null.");
        if constexpr (requires { object->reset(); }) object->reset();
        if (freeObjects.size() < max) freeObjects.add(std::move(object));
    }
    void freeAll(Array<std::unique_ptr<T>>& objects) { // leaves the list empty
        for (auto& object : objects) {
            if (object) free(std::move(object));
        }
        objects.clear();
    }
    void clear() { freeObjects.clear(); }

private:
    int32_t max;
    Array<std::unique_ptr<T>> freeObjects;
};

// One pool for each type. They are never destroyed, since resetting an object may free others into another
// pool.
struct Pools {
    template <class T> static Pool<T>& get() {
        static auto& pool = *new Pool<T>(100);
        return pool;
    }
    template <class T> static std::unique_ptr<T> obtain() { return get<T>().obtain(); }
    template <class T> static void free(std::unique_ptr<T> object) { get<T>().free(std::move(object)); }
    template <class T> static void freeAll(Array<std::unique_ptr<T>>& objects) { get<T>().freeAll(objects); }
};

} // namespace engine
