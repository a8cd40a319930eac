#pragma once
// A line of the title menu's column.
#include <string>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

class MainMenuScreen;

class MenuButton {
public:
    enum class ClickResult : int8_t {
        PLAY,
        RESUME_GAME,
        ABANDON_RUN,
        INFO,
        STAT,
        SETTINGS,
        PATCH_NOTES,
        QUIT
    };

    MenuButton(ClickResult result, int index); // 0 is the lowest
    bool update();                             // true when it is chosen
    void move(bool isShown);
    void buttonEffect(MainMenuScreen& menu) const;
    void render(SpriteBatch& batch, float slide) const;

    ClickResult result;
    Hitbox hitbox{0, 0};

private:
    std::string label;
    TextureRef highlightImg;
    int index;
    float x = 0, highlight = 0;
};

} // namespace quillmarn
