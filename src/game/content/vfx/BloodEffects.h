#pragma once
// Life on its way from one creature to another, and a heart that races.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

class Hitbox;

// Drops that circle the player and then strike the target.
struct HemokinesisEffect final : Emitter {
    HemokinesisEffect(const Hitbox& from, const Hitbox& to);
};

// A drop that circles the point and then flies to the player.
struct FlyingOrbEffect final : Emitter {
    FlyingOrbEffect(float x, float y);
};

// A spark that crosses the screen in the line of one heartbeat.
class AdrenalineEffect final : public Particle {
public:
    AdrenalineEffect();

private:
    void move(float delta) override;

    bool hasSounded = false;
};

} // namespace quillmarn
