#pragma once
// A picture that flies, turns and fades. Most effects are a row of numbers for some of them (Images stands in
// VfxImages.h, the short words in screenTools.h):
//
//     void sparkle(float x, float y) {
//         queueParticle({.image = Images::GLOW_SPARK, .life = 0.5f, .x = x + scaled(around(20)), .y = y,
//                        .speedY = scaled(between(100, 300)), .gravity = scaled(900), .glows = true});
//     }
//
// What cannot be said in a row is a subclass that moves or draws in its own way. What only sends
// particles off is an Emitter.
#include "engine/math/Interpolation.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

// How much of its full alpha or size a particle has, by the share of its life that is left.
using Fade = float (*)(float left);
inline float stays(float) { return 1; }
inline float fades(float left) { return left; }
inline float fadesLate(float left) { return left < 0.5f ? left * 2 : 1; }
inline float risesAndFades(float left) { return left > 0.5f ? 1 - left : left; } // up to a half, then down

template <const engine::Interpolation& curve> float eased(float left) { return curve.ease(left); }
inline float smoothly(float left) { return engine::Interpolation::fade.ease(left); }
inline float flashes(float left) { // at full strength after a tenth of the time
    return left > 0.9f ? smoothly((1 - left) * 10) : engine::Interpolation::pow2Out.ease(left);
}

// The first or the last seconds of a life, however long that is. The curve is read from 0 at birth or death
// to 1 at the ramp's other end.
struct Ramp {
    float seconds = 0;
    Fade curve = smoothly;

    float at(float time) const { return time < seconds ? curve(time / seconds) : 1; }
};

// A region of an atlas, or a picture that is a file of its own.
struct ParticleImage {
    ParticleImage(const engine::AtlasRegion* region = nullptr) : region(region) {}
    ParticleImage(TextureRef texture) : texture(std::move(texture)) {}

    const engine::AtlasRegion* region = nullptr;
    TextureRef texture;
};

struct ParticleRow {
    ParticleImage image;
    float life;                                // seconds
    float delay = 0;                           // seconds before it is seen
    float x, y;                                // its middle
    float toX = 0, toY = 0;                    // where `way` leads, in place of a speed
    Fade way = nullptr;                        // the share of the way there that is still to go
    float speedX = 0, speedY = 0, gravity = 0; // pixels per second
    float wind = 0;                            // pulls to the right, as gravity pulls down
    float dragX = 0;                           // a drag on its sideways speed only
    float drag = 0;                            // the share of its speed that it loses in a second
    float brake = 0;                           // the speed that it loses in a second, until it stands
    float tremble = 0;                         // pixels that it strays in a frame
    float rotation = 0, spin = 0;              // degrees
    float wobble = 0;                          // degrees by which it trembles
    float size = 1, growth = 0;                // 1 is the picture as it was drawn, on a screen 1920 wide
    float stretchX = 1, stretchY = 1;          // -1 mirrors it
    float flicker = 0, flickerY = flicker;     // the share by which its width and its height tremble
    int stamps = 1;                            // how often it is drawn, each time with a flicker of its own
    Color color{1, 1, 1, 1};
    Ramp fadeIn{}, fadeOut{};
    Fade alpha = fadeOut.seconds > 0 ? stays : fadesLate, swell = stays;
    Ramp swellIn{}, swellOut{};
    bool pointsAhead = false; // turned to where it flies
    bool glows = false, behind = false;
};

class Particle : public AbstractGameEffect {
public:
    explicit Particle(const ParticleRow& row);
    void update() override;
    void render(SpriteBatch& batch) override;

protected:
    virtual void begin() {}  // in its first update, after the delay
    virtual void finish() {} // in its last update
    virtual void move(float delta);
    virtual void draw(SpriteBatch& batch);                   // tinted and, if it glows, glowing
    float left() const;                                      // the share of its life that is left
    float lived() const { return startDuration - duration; } // seconds
    void stamp(SpriteBatch& batch, const ParticleImage& image, float scaleX, float scaleY) const;

    ParticleRow now; // its row, kept up to date

private:
    void showItsAge();

    const float firstX, firstY;
    bool hasBegun = false;
};

void queueParticle(const ParticleRow& row);

} // namespace quillmarn
