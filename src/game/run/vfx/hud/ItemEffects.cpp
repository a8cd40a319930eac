#include "game/run/vfx/hud/ItemEffects.h"

#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

namespace {

float doubles(float left) { return Interpolation::fade.easeBetween(2, 1, left); }
float fadesSoftly(float left) { return Interpolation::fade.ease(left); }
float blooms(float left) { return Interpolation::swingOut.ease(1 - left); }

} // namespace

void showItemGlow(const TextureRef& picture, float x, float y, float rotation) {
    showEffect(make<Particle>(ParticleRow{.image = picture,
                                          .life = 3,
                                          .x = x,
                                          .y = y,
                                          .rotation = rotation,
                                          .color = {1, 1, 1, 0.5f},
                                          .alpha = fadesSoftly,
                                          .swell = doubles,
                                          .glows = true}));
}

void showSmokePuff(float x, float y) {
    for (int i = 0; i < 30; ++i) {
        const float shade = between(0.4f, 0.9f), speedX = scaled(around(140));
        queueParticle({.image = Images::EXHAUST_BIG_BLUR,
                       .life = between(0.8f, 1.2f),
                       .x = x + scaled(around(75)),
                       .y = y + scaled(around(75)),
                       .speedX = speedX,
                       .speedY = scaled(between(50, 400)),
                       .drag = 1,
                       .rotation = between(0, 360),
                       .spin = 2 * speedX,
                       .size = between(1, 1.5f),
                       .color = {shade + 0.1f, shade + 0.1f, shade + 0.05f, 1},
                       .swell = blooms});
    }
}

void showPotionSparkle(PotionRarity rarity, float x, float y) {
    const bool isRare = rarity == PotionRarity::RARE;
    if (!isRare && rarity != PotionRarity::UNCOMMON) return;
    const Color color = isRare ? Color(1, between(0.7f, 1), 0.4f, 1) : Color(0.6f, 0.7f, between(0.8f, 1), 1);
    showTopEffect(make<Particle>(ParticleRow{.image = isRare ? Images::SHINE_2 : Images::GLOW_SPARK_2,
                                             .life = between(0.8f, 1.2f),
                                             .x = x + scaled(around(27)),
                                             .y = y + scaled(around(27)),
                                             .speedX = isRare ? 0 : scaled(around(5)),
                                             .speedY = isRare ? 0 : scaled(around(7)),
                                             .rotation = around(8),
                                             .size = between(0.4f, 0.65f),
                                             .flicker = isRare ? 0.4f : 0.2f,
                                             .color = color,
                                             .alpha = risesAndFades,
                                             .glows = true}));
}

} // namespace quillmarn
