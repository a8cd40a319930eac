#include "game/content/vfx/Beams.h"

#include "engine/math/Vector2.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ScreenShake.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

// The beam starts at the point, and turns about it.
static void drawBeam(SpriteBatch& batch, const engine::AtlasRegion* region, float x, float y, float length,
                     float width, float angle) {
    if (region)
        batch.drawRegionTransformed(region, x, y - width / 2, 0, width / 2, length, width, 1, 1, angle);
}

SmallLaserEffect::SmallLaserEffect(float x, float y, float toX, float toY) : x(x), y(y) {
    duration = startDuration = 0.5f;
    color = withAlpha(Palette::WATER, 0);
    aimAt(toX, toY);
}

void SmallLaserEffect::aimAt(float toX, float toY) {
    const engine::Vector2 way{toX - x, toY - y};
    length = way.len();
    rotation = way.angle();
}

void SmallLaserEffect::update() {
    duration -= frameTime();
    color.a = duration > 0.25f ? Interpolation::pow2In.easeBetween(1, 0, (duration - 0.25f) * 4)
                               : Interpolation::bounceIn.ease(duration * 4);
    done = duration <= 0;
}

void SmallLaserEffect::render(SpriteBatch& batch) {
    drawGlowing(batch, [&] {
        batch.setTint(color);
        drawBeam(batch, Images::COMBAT_LASER_THIN, x, y + scaled(10), length * (1 + around(0.01f)),
                 scaled(50), rotation);
        batch.setTint({0.3f, 0.3f, 1, color.a});
        drawBeam(batch, Images::COMBAT_LASER_THIN, x, y, length * (1 + around(0.02f)),
                 scaled(between(50, 90)), rotation);
    });
}

SweepingBeamEffect::SweepingBeamEffect(float x, float y, bool facesLeft)
    : SmallLaserEffect(x + scaled(facesLeft ? -32 : 40), y + scaled(facesLeft ? 20 : 50), x, y),
      facesLeft(facesLeft) {}

void SweepingBeamEffect::update() {
    SmallLaserEffect::update();
    const float fromEdge = 0.5f * Interpolation::pow3Out.ease(duration);
    aimAt(onScreenX(facesLeft ? fromEdge : 1 - fromEdge),
          AbstractDungeon::floorY() + scaled(facesLeft ? 10 : 30));
    if (duration < 0.25f) color.a = Interpolation::pow2Out.ease(duration * 4); // fades without a flicker
}

ThickBeam::ThickBeam(float x, float y, bool facesLeft, float seconds, const Color& core, const char* sound)
    : x(x), y(y), facesLeft(facesLeft), sound(sound) {
    duration = startDuration = seconds;
    rotation = facesLeft ? 187.5f : 0;
    color = withAlpha(core, 0);
}

void ThickBeam::update() {
    if (sound) {
        queueEffect(make<BorderLongFlashEffect>(Color::SKY));
        Services::sound->play(std::exchange(sound, nullptr));
        Services::screenShake->rumble(2);
    }
    duration -= frameTime();
    const float half = startDuration / 2;
    color.a = duration > half ? Interpolation::pow2In.easeBetween(1, 0, duration - half)
                              : Interpolation::pow2Out.ease(duration);
    done = duration <= 0;
}

void ThickBeam::render(SpriteBatch& batch) {
    const auto twice = [&](const Color& tint, float width, float jitter) {
        batch.setTint(tint);
        for (int i = 0; i < 2; ++i)
            drawBeam(batch, Images::COMBAT_LASER_THICK, x, y, scaled(2000),
                     scaled(width * (1 + around(0.05f))), rotation + around(jitter));
    };
    drawGlowing(batch, [&] {
        twice({0.5f, 0.7f, 1, color.a / 2}, 150, facesLeft ? 1.5f : 4);
        twice(color, 50, facesLeft ? 0.5f : 2);
    });
}

} // namespace quillmarn
