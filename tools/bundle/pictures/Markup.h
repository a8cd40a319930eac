#pragma once
#include "pictures/Cutout.h"
#include <algorithm>
#include <fmt/format.h>
#include <string>
#include <type_traits>

namespace bundle {

/// A number with at most three digits behind the point, and without needless zeros.
std::string number(double value);

/// SVG after a pattern whose {} take the arguments in order; quotes are written ' in it.
template <class... Args> std::string svg(std::string pattern, const Args&... args) {
    std::replace(pattern.begin(), pattern.end(), '\'', '"');
    auto text = [](const auto& value) {
        if constexpr (std::is_arithmetic_v<std::decay_t<decltype(value)>>)
            return number(value);
        else
            return std::string_view(value);
    };
    return fmt::format(fmt::runtime(pattern), text(args)...);
}

/// Fills a path with one colour, or with any paint of SVG.
std::string shape(const Outline& points, const std::string& paint, double show = 1);

} // namespace bundle
