#pragma once
// The merchant, Mister Pulley, in his dumb waiter. Making him stocks the shop, and a tap on him opens it.
#include "game/base/input/Hitbox.h"
#include "game/run/characters/AnimatedNpc.h"

namespace quillmarn {

class Merchant {
public:
    // The offset moves the merchant's wares, and with them the place to tap.
    explicit Merchant(float offsetX = 0, float offsetY = 0, bool speaks = true);
    void update();
    void render(SpriteBatch& batch);

    Hitbox hitbox;

private:
    AnimatedNpc figure;
    const bool speaks;
    float nextLineTimer = 1.5f;
    bool welcomeDone = false;
};

} // namespace quillmarn
