#pragma once
#include "game/vfx/AbstractGameEffect.h"

namespace quillmarn {

// The edges of the screen light up.
class BorderFlashEffect final : public AbstractGameEffect {
public:
    explicit BorderFlashEffect(const Color& color, bool additive = true);
    void update() override;
    void render(SpriteBatch& batch) override;
};

} // namespace quillmarn
