#include "game/content/vfx/MonsterEffects.h"

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// A stake that shrinks into sight somewhere round its target, turns to it, and strikes.
class CollectorStakeEffect final : public AbstractGameEffect {
public:
    CollectorStakeEffect(float x, float y, float side = between(-50, 230))
        : target{x, y}, start{x + scaled(between(200, 600)) * MathUtils::cosDegLookup(side),
                              y + scaled(between(200, 500)) * MathUtils::sinDegLookup(side)} {
        duration = 1;
        color = {between(0.6f, 0.85f), between(0.25f, 0.45f), between(0.6f, 0.95f), 0};
    }

    void update() override {
        const float aim = engine::Vector2{target.x - start.x, target.y - start.y}.angle() + 90;
        const float appearing = std::max(duration * 2 - 1, 0.f);
        rotation = Interpolation::elasticIn.easeBetween(aim, startAngle, duration);
        scale = scaled(size * Interpolation::elasticIn.easeBetween(1, 10, appearing));
        color.a = Interpolation::fade.easeBetween(0.6f, 0, appearing);
        wayLeft = Interpolation::exp10Out.ease(std::min(duration * 2, 1.f));
        if (duration < 0.05f && !std::exchange(hasHit, true))
            queueEffect(make<AdditiveSlashImpactEffect>(target.x, target.y, color));
        if ((duration -= frameTime()) > 0) return;
        done = true;

        Services::screenShake->shake(ScreenShake::ShakeIntensity::MED, ScreenShake::ShakeDur::SHORT,
                                     MathUtils::randomBool());
        Services::sound->playWithPitchVariation("ATTACK_FAST", 0.2f);
    }

    void render(SpriteBatch& batch) override {
        batch.setTint(color);
        drawGlowing(batch, [&] {
            for (const float least : {1.f, 0.9f})
                drawStretched(batch, Images::COMBAT_STAKE, std::lerp(target.x, start.x, wayLeft),
                              std::lerp(target.y, start.y, wayLeft), scale * between(least, least + 0.2f),
                              scale * between(least, least + 0.2f), rotation);
        });
    }

private:
    const engine::Vector2 target, start;
    const float size = between(0.4f, 1.1f), startAngle = between(0, 360);
    float wayLeft = 1;
    bool hasHit = false;
};

} // namespace

GoldenSlashEffect::GoldenSlashEffect(float x, float y, bool isVertical)
    : Emitter({}, [=](int) {
          for (const char* key : {"ATTACK_IRON_2", "ATTACK_HEAVY"})
              Services::sound->playWithPitchOffset(key, -0.4f);
          queueEffect(make<AnimatedSlashEffect>(x, y - scaled(30), isVertical ? 0 : -500, -500,
                                                isVertical ? 180 : 135, isVertical ? 5 : 4, Color::GOLD,
                                                Color::GOLD));
      }) {}

RoomTintEffect::RoomTintEffect(const Color& tint, float alpha, float seconds, bool behind) : peak(alpha) {
    duration = startDuration = seconds;
    color = withAlpha(tint, 0);
    drawBehind = behind;
}

void RoomTintEffect::update() {
    const float left = duration / startDuration;
    // Half of the tint is there at once.
    color.a = peak * Interpolation::fade.ease(left > 0.5f ? 1.5f - left : 2 * left);
    duration -= frameTime();
    done = duration <= 0;
}

void RoomTintEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    batch.drawTextureRect(Images::WHITE_SQUARE_32, 0, 0, onScreenX(1), onScreenY(1));
}

CollectorCurseEffect::CollectorCurseEffect(float x, float y)
    : Emitter({.every = 0.04f, .times = 13}, [=](int stake) {
          if (stake == 0) {
              Services::sound->playWithPitchOffset("ATTACK_HEAVY", -0.5f);
              queueEffect(make<RoomTintEffect>(Color::BLACK, 0.8f));
              queueEffect(make<BorderLongFlashEffect>(Color(0.5f, 0.25f, 0.75f, 0.7f)));
          }
          queueEffect(make<CollectorStakeEffect>(x + scaled(around(50)), y + scaled(around(60))));
      }) {}

} // namespace quillmarn
