#pragma once
// A stream of a seeded run. Whatever is drawn takes one step of the generator, so seed and counter say all
// there is to save: a loaded run builds each stream anew from the two.
#include "compat/Random.h"
#include "engine/math/RandomXS128.h"

#include <cstdint>

namespace quillmarn {

class Random {
public:
    int32_t counter = 0;
    engine::RandomXS128 generator; // drawing from it directly leaves the counter alone

    Random(); // seeded by chance, not by the run
    explicit Random(int64_t seed, int32_t counter = 0);
    void setCounter(int32_t target); // forwards only

    int32_t random(int32_t range);              // 0 to range, both included
    int32_t random(int32_t start, int32_t end); // both included
    int64_t randomLong();
    bool randomBoolean();
    bool randomBoolean(float chance);
    float random(); // in [0, 1)
    float random(float range);
    float random(float start, float end);

    // A shuffle draws once, whatever the list's length. The low half
    // of that draw is the shuffle's seed, in a few cases all of it.
    enum class ShuffleSeed { LOW_HALF, WHOLE };
    template <class List> void shuffle(List& list, ShuffleSeed kind = ShuffleSeed::LOW_HALF) {
        const int64_t draw = randomLong();
        compat::Collections::shuffle(
            list, compat::util::Random(kind == ShuffleSeed::WHOLE ? draw : static_cast<int32_t>(draw)));
    }

private:
    engine::RandomXS128& next() {
        ++counter;
        return generator;
    }
};

} // namespace quillmarn
