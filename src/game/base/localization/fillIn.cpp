#include "game/base/localization/fillIn.h"

#include <algorithm>

namespace quillmarn {

std::string fillIn(std::string_view text, std::initializer_list<Place> places) {
    std::string filled;
    for (size_t at = 0; at < text.size();) {
        const size_t open = std::min(text.find('{', at), text.size()), close = text.find('}', open);
        filled += text.substr(at, open - at);
        if (close == text.npos) return filled += text.substr(open);
        const std::string_view name = text.substr(open + 1, close - open - 1);
        const auto* place = std::ranges::find(places, name, &Place::name);
        filled +=
            place == places.end() ? text.substr(open, close + 1 - open) : std::string_view(place->value);
        at = close + 1;
    }
    return filled;
}

} // namespace quillmarn
