#pragma once
#include <algorithm>
#include <cstddef>
#include <iterator>

namespace quillmarn {

// The lists of a library's families, one after the other.
template <class List, size_t N> List joinFamilies(List (*const (&families)[N])()) {
    List all;
    for (const auto family : families) std::ranges::copy(family(), std::back_inserter(all));
    return all;
}

} // namespace quillmarn
