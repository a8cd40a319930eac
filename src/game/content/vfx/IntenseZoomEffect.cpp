#include "game/content/vfx/IntenseZoomEffect.h"

#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

class IntenseZoomParticle final : public AbstractGameEffect {
public:
    IntenseZoomParticle(float x, float y, bool isBlack) : x(x), y(y), isBlack(isBlack) {
        duration = startDuration = 1.5f;
        color = isBlack ? Color::BLACK : Settings::GOLD_COLOR;
        jump();
    }

    void update() override {
        if ((untilJump -= frameTime()) < 0) jump();
        duration -= frameTime();
        done = duration <= 0;
    }

    void render(SpriteBatch& batch) override {
        if (!region) return;
        const auto width = float(region->packedWidth), height = float(region->packedHeight);
        const auto draw = [&] {
            batch.drawRegionTransformed(region, x + distance, y - height / 2, -distance, height / 2,
                                        length * width, thickness * height, scale, scale, rotation);
        };
        batch.setTint(color);
        isBlack ? draw() : drawGlowing(batch, draw);
    }

private:
    void jump() {
        untilJump = between(0, 0.05f);
        rotation = between(0, 360);
        distance = scaled(between(200, 600)) * (2 - duration);
        length = between(1, 1.3f);
        thickness = between(0.9f, 1.2f);
        color.a = (isBlack ? between(0.5f, 1) : between(0.2f, 0.7f)) *
                  Interpolation::pow2Out.ease(duration / startDuration);
    }

    const engine::AtlasRegion* const region = anyOf({Images::CONE_8, Images::CONE_5, Images::CONE_6});
    const float x, y;
    const bool isBlack;
    float untilJump, distance, length, thickness;
};

} // namespace

IntenseZoomEffect::IntenseZoomEffect(float x, float y, bool isBlack)
    : Emitter({}, [=](int) {
          queueEffect(make<BorderFlashEffect>(isBlack ? Color::BLACK : Settings::GOLD_COLOR, isBlack));
          for (int i = 0; i < 10; ++i) queueEffect(make<IntenseZoomParticle>(x, y, isBlack));
      }) {}

} // namespace quillmarn
