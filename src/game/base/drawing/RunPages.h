#pragma once
// The atlas pages that any fight may draw from. A page is loaded when it is first drawn; these are loaded
// behind an act's title, where nobody sees the pause.
#include <string_view>

namespace engine {
class TextureAtlas;
}

namespace quillmarn {

struct RunPages {
    static void add(const engine::TextureAtlas& atlas, std::string_view regionPrefix = "");
    static void load();
};

} // namespace quillmarn
