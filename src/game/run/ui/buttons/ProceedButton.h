#pragma once
#include "game/base/widgets/Button.h"

namespace quillmarn {

// Leads on when a room has nothing more to offer.
class ProceedButton final : public Button {
public:
    ProceedButton();

    void update();
    void render(SpriteBatch& batch) const;
};

} // namespace quillmarn
