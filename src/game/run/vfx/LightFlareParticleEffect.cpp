#include "game/run/vfx/LightFlareParticleEffect.h"

#include <cmath>

#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"

namespace quillmarn {

LightFlareParticleEffect::LightFlareParticleEffect(float x, float y, const Color& color)
    : Particle({.image = Images::COMBAT_BLUR_DOT,
                .life = between(0.5f, 1.1f),
                .x = x,
                .y = y,
                .rotation = between(0, 360),
                .size = between(0.2f, 1),
                .color = withAlpha(color, 1),
                .glows = true,
                .behind = true}),
      speed(scaled(between(200, 300))), waveAmplitude(between(5, 10)), waveFrequency(around(20)) {
    this->color.a = 0;
}

void LightFlareParticleEffect::update() {
    Particle::update();
    if (left() >= 0.5f) color.a = smoothly(2 * duration); // a short-lived dot dims once before it fades
}

void LightFlareParticleEffect::move(float delta) {
    const float step = speed * std::sqrt(left()) * delta;
    now.x += MathUtils::cosDegLookup(rotation) * step;
    now.y += MathUtils::sinDegLookup(rotation) * step;
    rotation += MathUtils::cosLookup(duration * waveFrequency) * waveAmplitude;
}

void LightFlareParticleEffect::draw(SpriteBatch& batch) {
    stamp(batch, now.image, 1, 1);
    batch.setTint(withAlpha(color, color.a / 4));
    stamp(batch, now.image, 4, 4);
}

} // namespace quillmarn
