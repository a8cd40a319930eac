#pragma once
#include <span>
#include <string_view>

#include "game/powers/AbstractPower.h"

namespace quillmarn {

// Every power there is.
struct PowerLibrary {
    struct Entry {
        const PowerRow& row;
        Ref<AbstractPower> (*build)(AbstractCreature* owner, int amount);
    };
    static std::span<const Entry> all();
    static Ref<AbstractPower> build(std::string_view id, AbstractCreature* owner,
                                    int amount); // none if unknown
};

} // namespace quillmarn
