#pragma once
// Light and flowers, as on a stage.
#include "game/run/vfx/Emitter.h"

namespace quillmarn {

// Warm light from above, over the whole screen.
class SpotlightEffect : public AbstractGameEffect {
public:
    SpotlightEffect();
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    SpotlightEffect(const char* sound, float width); // `width` counts from the left edge

private:
    const char* sound;
    const float width;
};

// Petals fall under a spotlight.
struct GrandFinalEffect final : Fountain {
    GrandFinalEffect();
};

} // namespace quillmarn
