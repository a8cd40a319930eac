#pragma once
#include "game/base/widgets/ConfirmButton.h"

namespace quillmarn {

// Leaves the screen that covers the room.
class CancelButton final : public MenuCancelButton {
public:
    void showButton(); // with its usual label
    void showButton(std::string text) { show(std::move(text)); }
    void showAtOnce(std::string text) { showInstantly(std::move(text)); }
    void update();
};

} // namespace quillmarn
