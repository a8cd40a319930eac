#pragma once
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// The edges of the screen light up.
class BorderFlashEffect : public AbstractGameEffect {
public:
    explicit BorderFlashEffect(const Color& color, bool additive = true)
        : BorderFlashEffect(color, additive, 1, 1) {}
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    BorderFlashEffect(const Color& color, bool additive, float seconds, float peak);

private:
    const bool additive;
    const float peak; // alpha
};

// The edges of the screen light up for two seconds, no brighter than the colour's own alpha.
struct BorderLongFlashEffect final : BorderFlashEffect {
    explicit BorderLongFlashEffect(const Color& color, bool additive = true)
        : BorderFlashEffect(color, additive, 2, color.a) {}
};

} // namespace quillmarn
