#pragma once
// What claws and teeth leave in the air.
#include <algorithm>

#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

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

// A stroke that swells while it flies the second half of (dX, dY) onto the point, then narrows and fades.
class AnimatedSlashEffect final : public Particle {
public:
    AnimatedSlashEffect(float x, float y, float dX, float dY, float angle, float size, const Color& color,
                        const Color& innerColor);

private:
    void move(float) override {}
    void draw(SpriteBatch& batch) override;

    const float x, y, dX, dY;
    const Color innerColor;
};

// A cross of light that flashes twice.
class AdditiveSlashImpactEffect final : public Particle {
public:
    AdditiveSlashImpactEffect(float x, float y, const Color& color);

private:
    void draw(SpriteBatch& batch) override;
};

// Five blows around the point.
struct ViolentAttackEffect final : Emitter {
    ViolentAttackEffect(float x, float y, const Color& color);
};

struct StarBounceEffect : Emitter {
    StarBounceEffect(float x, float y, int stars = 1);
};

// Two strokes cross, and sparks fly.
struct ClashEffect final : Emitter {
    ClashEffect(float x, float y);
};

// Three strokes side by side.
struct ClawEffect final : Emitter {
    ClawEffect(float x, float y, const Color& color, const Color& innerColor);
};

// Three strokes side by side, from the left and from the right by turns.
struct RipAndTearEffect final : Emitter {
    RipAndTearEffect(float x, float y, const Color& color, const Color& innerColor);
};

// Four strokes down each side.
struct ScrapeEffect final : Emitter {
    ScrapeEffect(float x, float y);
};

// A star for each hit point that was lost, up to 50.
struct WallopEffect final : StarBounceEffect {
    WallopEffect(int lost, float x, float y) : StarBounceEffect(x, y, std::min(lost, 50)) {}
};

} // namespace quillmarn
