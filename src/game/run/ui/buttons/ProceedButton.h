#pragma once
// Leads on when a room has nothing more to offer.
#include <string>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

class ProceedButton {
public:
    ProceedButton();

    void setLabel(std::string text) { label = std::move(text); }
    void showButton() { isHidden = false; }
    void hideButton() { isHidden = true; }
    void hideAtOnce();
    void update();
    void render(SpriteBatch& batch);

private:
    std::string label;
    float x, glowTimer = 0;
    bool isHidden = true;
    Hitbox hitbox; // stays where the shown button is
};

} // namespace quillmarn
