#pragma once
#include "game/base/widgets/ConfirmButton.h"

namespace quillmarn {

// Leaves the screen that covers the room.
class CancelButton final : public CornerButton {
public:
    CancelButton() : CornerButton(LEFT, {}, Pad::cancel) {}

    void showButton();                 // with its usual label
    void showButton(std::string text); // slides in, also when it is there already
    void showAtOnce(std::string text);
    void update();
};

} // namespace quillmarn
