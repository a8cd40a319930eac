#pragma once
// What single purple cards show besides their hits.
#include <string>

#include "game/run/vfx/Emitter.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

// Pale dots swirl away from a player who drops a stance.
struct EmptyStanceEffect final : Emitter {
    EmptyStanceEffect(float x, float y);
};

// Tall flames march across the floor.
struct DevotionEffect final : Emitter {
    DevotionEffect();
};

// Warm sparks shoot out in all directions.
struct SanctityEffect final : Emitter {
    SanctityEffect(float x, float y);
};

// Violet flames fly out in a cross.
struct ThirdEyeEffect final : Emitter {
    ThirdEyeEffect(float x, float y);
};

// A giant eye opens, and fades.
class GiantEyeEffect final : public Particle {
public:
    GiantEyeEffect(float x, float y, const Color& color);

private:
    void draw(SpriteBatch& batch) override;
};

// A word flickers above the point.
class GiantTextEffect final : public Particle {
public:
    GiantTextEffect(float x, float y, std::string text);

private:
    void draw(SpriteBatch& batch) override;

    const std::string text;
};

// A double ring turns, swells and collapses.
class FastingEffect final : public Particle {
public:
    FastingEffect(float x, float y, const Color& color);

private:
    void draw(SpriteBatch& batch) override;
};

// A streak darts down onto the point.
class PressurePointEffect final : public Particle {
public:
    PressurePointEffect(float x, float y);

private:
    void move(float delta) override;
    void draw(SpriteBatch& batch) override;

    const float toX, toY;
};

// A coin spins in a high arc, and hits.
class FlickCoinEffect final : public Particle {
public:
    FlickCoinEffect(float x, float y, float toX, float toY);

private:
    void begin() override;
    void move(float delta) override;
    void finish() override;

    const float fromX, fromY, toX, toY;
    float sparkleTimer = 0.1f;
};

} // namespace quillmarn
