#include "game/run/vfx/hud/ItemEffects.h"

#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/sparks.h"

namespace quillmarn {

namespace {

float doubles(float left) { return Interpolation::fade.easeBetween(2, 1, left); }

ParticleRow uncommonPotionParticle() {
    const float size = between(0.4f, 0.7f);
    return {.image = Images::GLOW_SPARK_2,
            .life = between(0.8f, 1),
            .x = scaled(around(25)),
            .y = scaled(around(25)),
            .speedX = scaled(around(5)),
            .speedY = scaled(around(7)),
            .rotation = around(8),
            .size = size,
            .flicker = 0.2f,
            .color = {0.6f, 0.7f, between(0.8f, 1), 0.5f},
            .alpha = twinkles,
            .glows = true,
            .behind = MathUtils::randomChance(size - 0.3f)};
}

ParticleRow rarePotionParticle() { return shineSparkle(0, 0, 27, 0.5f); }

// A sparkle that moves along with its potion. The x and y of its row are measured from the potion's middle.
class PotionSparkle final : public Particle {
public:
    PotionSparkle(const ParticleRow& row, AbstractPotion* potion) : Particle(row), potion(potion) {
        follow();
    }

private:
    void move(float delta) override {
        Particle::move(delta);
        follow();
    }
    void follow() {
        now.x += potion->hitbox.cX - std::exchange(potionX, potion->hitbox.cX);
        now.y += potion->hitbox.cY - std::exchange(potionY, potion->hitbox.cY);
    }

    const Ref<AbstractPotion> potion;
    float potionX = 0, potionY = 0;
};

} // namespace

void showItemGlow(const TextureRef& picture, float x, float y, float rotation) {
    showEffect(make<Particle>(ParticleRow{.image = picture,
                                          .life = 3,
                                          .x = x,
                                          .y = y,
                                          .rotation = rotation,
                                          .color = {1, 1, 1, 0.5f},
                                          .alpha = smoothly,
                                          .swell = doubles,
                                          .glows = true}));
}

void showSmokePuff(float x, float y) {
    for (int i = 0; i < 30; ++i) queueParticle(fastSmoke(x, y));
}

void showPotionSparkle(AbstractPotion& potion) {
    if (potion.rarity == PotionRarity::RARE)
        showTopEffect(make<PotionSparkle>(rarePotionParticle(), &potion));
    if (potion.rarity == PotionRarity::UNCOMMON)
        showTopEffect(make<PotionSparkle>(uncommonPotionParticle(), &potion));
}

} // namespace quillmarn
