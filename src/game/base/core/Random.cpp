#include "game/base/core/Random.h"

#include "compat/LogManager.h"
#include "engine/math/MathUtils.h"

#include <cmath>

namespace quillmarn {

using engine::MathUtils;

Random::Random() : generator(MathUtils::randomLongBelow(9999)) {
    for (int32_t skipped = MathUtils::randomIntUpTo(99); skipped > 0; --skipped) randomLong();
}

Random::Random(int64_t seed, int32_t counter) : generator(seed) {
    while (this->counter < counter) randomLong();
}

void Random::setCounter(int32_t target) {
    if (counter >= target) {
        compat::LogManager::obtainLogger().logError("Counter is already higher than target counter!");
    }
    while (counter < target) randomLong();
}

int32_t Random::random(int32_t range) { return random(0, range); }
int32_t Random::random(int32_t start, int32_t end) {
    // Unsigned arithmetic may wrap; that of ints must not overflow.
    const uint32_t first = start, count = static_cast<uint32_t>(end) - first + 1;
    return static_cast<int32_t>(first + next().nextInt(static_cast<int32_t>(count)));
}
int64_t Random::randomLong() { return next().nextLong(); }
bool Random::randomBoolean() { return next().nextBool(); }
bool Random::randomBoolean(float chance) { return next().nextFloat() < chance; }
float Random::random() { return next().nextFloat(); }
float Random::random(float range) { return next().nextFloat() * range; }
float Random::random(float start, float end) { return std::fma(next().nextFloat(), end - start, start); }

} // namespace quillmarn
