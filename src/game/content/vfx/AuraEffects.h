#pragma once
// Light around the player.
#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// Streaks that drift up and down behind the point.
struct VerticalAuraEffect final : Emitter {
    VerticalAuraEffect(const Color& color, float x, float y);
};

// Two rings burst out of the player.
class MiracleEffect final : public Particle {
public:
    MiracleEffect();
    MiracleEffect(const Color& inner, const Color& outer, const char* sound);

private:
    void begin() override;
    void draw(SpriteBatch& batch) override;

    const Color outer;
    const char* const sound;
};

} // namespace quillmarn
