#pragma once
#include "game/base/widgets/ConfirmButton.h"

namespace quillmarn {

// Leaves the screen that covers the room.
class CancelButton final : public MenuCancelButton {
public:
    void showButton(); // with its usual label
    void update();
};

} // namespace quillmarn
