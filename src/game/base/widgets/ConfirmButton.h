#pragma once
#include <string>

#include "game/base/input/CInputActionSet.h"
#include "game/base/input/Hitbox.h"

namespace quillmarn {

// Slides in at the lower right and confirms what its screen proposes.
class ConfirmButton {
public:
    explicit ConfirmButton(CInputAction& key = CInputActionSet::select);
    ConfirmButton(std::string label, CInputAction& key = CInputActionSet::select);

    void setLabel(std::string text) { label = std::move(text); }
    void showButton() { isHidden = false; }
    void hideButton() { isHidden = true; }
    void hideAtOnce();
    bool update(); // true when it was pressed, never while it is hidden or disabled
    void render(SpriteBatch& batch);

    bool isHidden = true, isDisabled = false;

private:
    static float hiddenX();

    std::string label;
    CInputAction& key;
    Hitbox hitbox;
    float x = hiddenX(), glowTimer = 0;
};

// The same for the hand: in the middle of the screen, over the cards.
class CardSelectConfirmButton {
public:
    CardSelectConfirmButton();

    void showButton() { isHidden = false; }
    void hideInstantly() { isHidden = true, alpha = 0; }
    bool update(); // true when it was pressed, never while it is hidden or disabled
    void render(SpriteBatch& batch);

    bool isHidden = true, isDisabled = true;

private:
    Hitbox hitbox;
    float alpha = 0;
};

} // namespace quillmarn
