#pragma once
// Objects that many places hold and compare by identity: cards, creatures, powers, relics, actions, effects.
//
// They live on the main thread, so the count is not atomic. `make` is the only way to build one: it
// constructs, then calls `init()`, which has the steps that a subclass may override. The count starts at one
// and `make` takes it over, so a `Ref` taken and dropped inside a constructor does no harm.
#include <boost/smart_ptr/intrusive_ptr.hpp>

#include <cstdint>
#include <type_traits>
#include <utility>
#include <vector>

namespace compat {

class Shared {
public:
    Shared(const Shared&) = delete;
    Shared& operator=(const Shared&) = delete;
    virtual ~Shared() = default;

    virtual void init() {}
    int32_t refCount() const { return count; }

protected:
    Shared() = default;

private:
    mutable int32_t count = 1;

    friend void intrusive_ptr_add_ref(const Shared* object) { ++object->count; }
    friend void intrusive_ptr_release(const Shared* object) {
        if (--object->count == 0) delete object;
    }
};

template <class T> using Ref = boost::intrusive_ptr<T>;

template <class T, class... Args> Ref<T> make(Args&&... args) {
    static_assert(std::is_base_of_v<Shared, T>);
    Ref<T> object(new T(std::forward<Args>(args)...), false);
    object->init();
    return object;
}

// Calls `visit` for everything that is in the list now, in list order. `visit` may change the list.
template <class T, class Visitor> void walk(const std::vector<Ref<T>>& list, Visitor&& visit) {
    const std::vector<Ref<T>> snapshot = list;
    for (const Ref<T>& item : snapshot) visit(*item);
}

} // namespace compat
