#include "game/content/vfx/WebEffects.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractCreature.h"

namespace quillmarn {

namespace {

// A strand with one end fixed at the point, while its length pulses.
struct WebLineEffect final : Particle {
    WebLineEffect(float x, float y, bool pointsLeft)
        : Particle({.image = Images::VFX_HORIZONTAL_LINE,
                    .life = 1,
                    .x = x + scaled(around(20)),
                    .y = y + scaled(around(10)),
                    .rotation = between(170, 185) + (pointsLeft ? 0.f : 180.f),
                    .size = between(0.8f, 1),
                    .color = {1, 1, 1, 0.8f},
                    .alpha =
                        [](float left) {
                            return left > 0.5f ? smoothly(1.5f - left)
                                               : Interpolation::pow5Out.ease(2 * left);
                        },
                    .glows = true}) {}

    void draw(SpriteBatch& batch) override {
        const float length = 3 + 0.5f * MathUtils::cosLookup(duration * 16);
        batch.drawTextureFull(now.image.texture, now.x, now.y - 128, 0, 128, 256, 256, scale * length,
                              scale * 0.35f, rotation, 0, 0, 256, 256, false, false);
    }
};

ParticleRow web(float x, float y, Fade swell) {
    return {
        .image = Images::VFX_WEB,
        .life = 1,
        .x = x,
        .y = y,
        .alpha = [](float left) { return Interpolation::fade.ease(left > 0.5f ? 1.5f - left : 2 * left); },
        .swell = swell,
        .glows = true};
}

float springsOpen(float left) { return Interpolation::elasticIn.easeBetween(2.5f, 0.01f, left); }

ParticleRow thrownWeb(float fromX, float fromY, float toX, float toY) {
    ParticleRow row =
        web(fromX, fromY, [](float left) { return Interpolation::bounceIn.easeBetween(5, 1, left); });
    row.toX = toX;
    row.toY = toY;
    row.way = eased<Interpolation::pow5In>;
    return row;
}

} // namespace

WebEffect::WebEffect(const AbstractCreature& target, float x, float y)
    : Emitter({.every = 0.1f, .times = 5},
              [x, y, targetX = target.hitbox.cX, targetY = target.hitbox.cY](int beat) {
                  constexpr float PLACES[][2] = {{-90, -10}, {70, 80}, {30, -100}};
                  for (int i = 0; beat < 3 && i < 2; ++i) queueEffect(make<WebLineEffect>(x, y, targetX < x));
                  const auto [right, up] = PLACES[beat / 2];
                  if (beat % 2 == 0)
                      queueParticle(web(targetX + scaled(right), targetY + scaled(up), springsOpen));
              }) {}

EntangleEffect::EntangleEffect(float fromX, float fromY, float toX, float toY)
    : Particle(thrownWeb(fromX, fromY, toX, toY)) {}

} // namespace quillmarn
