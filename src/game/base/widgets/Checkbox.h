#pragma once
#include "game/base/widgets/Button.h"

namespace quillmarn {

// A box with its label to the right, together in the middle of the row's place. Its owner keeps the state:
//
//     if (box.update()) isOn = !isOn;
//     box.render(batch, isOn);
class Checkbox final : public Button {
public:
    using Button::Button;
    void render(SpriteBatch& batch, bool isTicked) const;
};

} // namespace quillmarn
