#pragma once
#include "game/base/widgets/Button.h"

namespace quillmarn {

// A plank that slides in at a lower corner: on the left to go back, on the right to go on.
class CornerButton : public Button {
public:
    enum Side { LEFT, RIGHT };
    CornerButton(Side side, std::string label, CInputAction& key);
    void render(SpriteBatch& batch) const;

private:
    const Side side;
};

// Leads back from a screen; its owner says where to.
class MenuCancelButton : public CornerButton {
public:
    MenuCancelButton() : CornerButton(LEFT, {}, Pad::cancel) {}
    void show(std::string text); // slides in, also when it is there already
    void showInstantly(std::string text);
    bool update(); // the Escape that presses it counts for nobody else
};

// Confirms what its screen proposes.
class ConfirmButton : public CornerButton {
public:
    explicit ConfirmButton(CInputAction& key = Pad::select);
    ConfirmButton(std::string label, CInputAction& key = Pad::select)
        : CornerButton(RIGHT, std::move(label), key) {}
};

// For screens on which `select` picks what is in focus.
struct GridSelectConfirmButton final : ConfirmButton {
    GridSelectConfirmButton() : ConfirmButton(Pad::proceed) {}
    explicit GridSelectConfirmButton(std::string label) : ConfirmButton(std::move(label), Pad::proceed) {}
};

// Confirms cards picked from the hand. It stands in the middle of the screen, above the cards.
struct CardSelectConfirmButton final : Button {
    CardSelectConfirmButton();
};

} // namespace quillmarn
