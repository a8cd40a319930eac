#pragma once
#include "compat/OrderedMap.h"

namespace quillmarn {

struct CardHelper {
    static inline compat::OrderedMap<int> obtainedCards; // how often in this run, by id
};

} // namespace quillmarn
