#pragma once
// A picture is loaded when it is first drawn, and a large one holds up that frame. These are loaded ahead,
// where nobody sees the pause.
#include <memory>
#include <string_view>

namespace engine {
class Texture;
class TextureAtlas;
} // namespace engine

namespace quillmarn {

struct RunPages {
    // What any act draws from: behind its title.
    static void add(const engine::TextureAtlas& atlas, std::string_view regionPrefix = "");
    static void add(const std::shared_ptr<engine::Texture>& picture);
    static void load();

    // What a room or a screen will show later: with its first frame.
    static void expect(const std::shared_ptr<engine::Texture>& picture);
    static void loadExpected();
};

} // namespace quillmarn
