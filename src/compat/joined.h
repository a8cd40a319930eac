#pragma once
// The text forms of lists and maps.
#include "compat/Text.h"

namespace compat {

// The text form of a value. A map's entry reads "key=value", a pointer as its target, a null pointer as "".
template <class T> std::string textOf(const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
        return std::string(value);
    else if constexpr (std::is_same_v<T, char>)
        return {value};
    else if constexpr (std::is_integral_v<T>)
        return std::to_string(value);
    else if constexpr (std::is_floating_point_v<T>)
        return numberText(value);
    else if constexpr (requires { value.toString(); })
        return value.toString();
    else if constexpr (requires { value.second; })
        return textOf(value.first) + "=" + textOf(value.second);
    else
        return value ? textOf(*value) : "";
}

std::string joined(const auto& items, std::string_view separator) {
    std::string text;
    std::string_view gap;
    for (const auto& item : items) {
        text.append(gap).append(textOf(item));
        gap = separator;
    }
    return text;
}

} // namespace compat
