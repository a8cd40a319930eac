#pragma once
// Every power of the game, family by family.
#include <string_view>
#include <type_traits>
#include <vector>

#include "game/run/powers/AbstractPower.h"

namespace quillmarn {

struct PowerEntry {
    const PowerRow& row;
    // A power without an amount ignores `amount`.
    Ref<AbstractPower> (*build)(AbstractCreature* owner, int amount);
};
using PowerList = std::vector<PowerEntry>;

struct PowerLibrary {
    static const PowerList& all();
    static Ref<AbstractPower> build(std::string_view id, AbstractCreature* owner, int amount);
};

// The entries of classes that are built from an owner and, perhaps, an amount.
template <class... Powers> PowerList powersOf() {
    return {{Powers::row, [](AbstractCreature* owner, int amount) -> Ref<AbstractPower> {
                 if constexpr (std::is_constructible_v<Powers, AbstractCreature*, int>)
                     return make<Powers>(owner, amount);
                 else
                     return make<Powers>(owner);
             }}...};
}

} // namespace quillmarn
