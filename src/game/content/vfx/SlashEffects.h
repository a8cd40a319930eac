#pragma once
// What claws and teeth leave in the air.
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// Two jaws snap shut on the point and open again.
class BiteEffect final : public AbstractGameEffect {
public:
    BiteEffect(float x, float y, const Color& color = {0.7f, 0.9f, 1, 0});
    void update() override;
    void render(SpriteBatch& batch) override;

private:
    const float x, y;
    float opening = 1; // 1 to 0, and back
    bool hasSounded = false;
};

} // namespace quillmarn
