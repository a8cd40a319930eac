#pragma once

namespace quillmarn {

// What the merchant asks for taking a card out of the deck. It rises each time, and is saved with the run.
struct RemovalCost {
    static constexpr int FIRST = 75, RISE = 25;
    static inline int purgeCost = FIRST;
    static void initRemovalCost() { purgeCost = FIRST; }
};

} // namespace quillmarn
