#pragma once
#include <climits>

namespace quillmarn {

struct AscensionStep {
    int from = INT_MAX, value = 0;
};

// A number that changes with the ascension level: {3, {2, 4}, {17, 5}} is 3, from level 2 on 4, from 17 on 5.
struct Scaled {
    constexpr Scaled(int base, AscensionStep first = {}, AscensionStep second = {})
        : base(base), steps{first, second} {}
    operator int() const; // at the level of this run

    int base;
    AscensionStep steps[2];
};

} // namespace quillmarn
