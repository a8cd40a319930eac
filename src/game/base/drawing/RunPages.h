#pragma once
// The large pictures that any act draws from. They are read while the act's title is shown: otherwise the
// first frame that needs one would wait for it.
#include <memory>
#include <string_view>

namespace engine {
class Texture;
class TextureAtlas;
} // namespace engine

namespace quillmarn {

struct RunPages {
    static void add(const engine::TextureAtlas& atlas, std::string_view regionPrefix = "");
    static void add(const std::shared_ptr<engine::Texture>& picture);
    static void expect();
};

} // namespace quillmarn
