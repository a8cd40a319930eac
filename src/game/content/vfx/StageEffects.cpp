#include "game/content/vfx/StageEffects.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

SpotlightEffect::SpotlightEffect() : SpotlightEffect("GHOST_ORB_IGNITE_1", onScreenX(1)) {}

SpotlightEffect::SpotlightEffect(const char* sound, float width) : sound(sound), width(width) {
    duration = startDuration = 3;
    color = {1, 1, 0.8f, 0};
}

void SpotlightEffect::update() {
    if (sound) Services::sound->playWithPitchOffset(std::exchange(sound, nullptr), -0.6f);
    duration -= frameTime();
    done = duration <= 0;
    const float halves = std::max(duration, 0.f) / startDuration * 2;
    color.a = 0.5f *
              (halves > 1 ? 1 - Interpolation::pow5In.ease(halves - 1) : Interpolation::exp10In.ease(halves));
}

void SpotlightEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawGlowing(batch, [&] { batch.drawTextureRect(Images::VFX_SPOTLIGHT, 0, 0, width, onScreenY(1)); });
}

namespace {

// A petal. Large petals are near: they fall faster and flutter more slowly.
class PetalEffect final : public Particle {
public:
    explicit PetalEffect(float size)
        : Particle({.life = 4,
                    .x = onScreenX(between(0.05f, 0.95f)),
                    .y = onScreenY(1) + scaled(between(20, 300)),
                    .speedX = scaled(around(100)) * size,
                    .speedY = -scaled(between(200, 300)) * size,
                    .rotation = around(10) + anyOf({0.f, 180.f}),
                    .size = size,
                    .stretchY = between(1, 1.2f),
                    .color = {1, between(0.7f, 0.9f), between(0.7f, 0.9f), 1},
                    .fadeOut = {1, fades},
                    .glows = true,
                    .behind = size < 1.5f}) {}

private:
    void draw(SpriteBatch& batch) override {
        constexpr size_t PICTURES[] = {0, 1, 2, 3, 2, 1};
        const size_t frame = (firstFrame + size_t(lived() * 20 / now.size)) % 12;
        const float side = frame >= 4 && frame < 10 ? -1 : 1;
        stamp(batch, Images::PETAL_IMAGES[PICTURES[frame % 6]], side, side);
    }

    const size_t firstFrame = size_t(MathUtils::randomIntUpTo(8));
};

} // namespace

GrandFinalEffect::GrandFinalEffect()
    : Fountain({.lasts = 2,
                .after = 0.1f,
                .every = 0.1f,
                .begin = [] { queueEffect(make<SpotlightEffect>()); },
                .emit =
                    [](float) {
                        for (int i = 0; i < 2; ++i) queueEffect(make<PetalEffect>(between(1, 2.5f)));
                    }}) {}

} // namespace quillmarn
