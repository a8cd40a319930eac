#include "engine/math/RandomXS128.h"

#include "compat/Random.h"

namespace engine {

RandomXS128::RandomXS128() : RandomXS128(compat::util::Random().nextLong()) {}

} // namespace engine
