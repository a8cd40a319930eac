#pragma once
// A row of pictures of which one is chosen; its name stands below them.
#include <string>
#include <vector>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

struct FilterButton {
    TextureRef icon;
    std::string label;
    Hitbox hitbox{0, 0};
};

class FilterRow {
public:
    explicit FilterRow(std::vector<FilterButton> options);
    static std::vector<FilterButton> climbers();

    bool update(float left, float y); // true when another was chosen
    void render(SpriteBatch& batch) const;
    void addBoxesTo(std::vector<const Hitbox*>& boxes) const;

    static constexpr float STEP = 96;
    std::vector<FilterButton> buttons;
    int chosen = 0;
};

} // namespace quillmarn
