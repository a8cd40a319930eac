#pragma once
// The credits. After a won run the door or Zere's last word follows; opened from a panel of the menu, they
// lead back there.
#include <string>
#include <utility>
#include <vector>

#include "game/menus/MenuScreen.h"

namespace quillmarn {

class CreditsScreen final : public MenuScreen {
public:
    CreditsScreen();
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    struct Line {
        std::string text;
        float below; // distance from the first line
        bool isHeader;
    };

    void close();

    std::vector<Line> lines;
    TextureRef castLeft, castRight; // loaded while the screen is open
    float firstLineY = 0;
    std::pair<int, int> pointer;
    float restSeconds = 0; // of the pointer
};

} // namespace quillmarn
