#include "game/run/vfx/hud/MapEffects.h"

#include <algorithm>
#include <cmath>

#include "game/base/core/Options.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/mapLook.h"

namespace quillmarn {

// ---- the circle

MapCircleEffect::MapCircleEffect(float x, float y, float angle) : x(x), y(y) {
    duration = startDuration = 1.2f;
    scale = scaled(3);
    rotation = angle;
}

void MapCircleEffect::update() {
    duration -= frameTime() * (Settings::fastMode ? 2 : 1);
    scale = MathHelper::easeHoverScale(scale, scaled(1.5f));
    done = duration <= 0;
}

void MapCircleEffect::render(SpriteBatch& batch) {
    const TextureRef strokes[] = {Images::MAP_CIRCLE_1, Images::MAP_CIRCLE_2, Images::MAP_CIRCLE_3,
                                  Images::MAP_CIRCLE_4, Images::MAP_CIRCLE_5};
    batch.setTint(mapLook::WALKED);
    drawCentered(batch, strokes[std::min(int((startDuration - duration) / 0.05f), 4)], x, y, scale, rotation);
}

// ---- the flame

FlameAnimationEffect::FlameAnimationEffect()
    : offsetX(scaled(between(0, 8))), offsetY(scaled(between(-3, 14))) {
    static bool mirrorNext = false;
    isMirrored = std::exchange(mirrorNext, !mirrorNext);
    if (!isMirrored) offsetX = -offsetX;
    duration = startDuration = 0.5f;
    scale = scaled(between(0.9f, 1.3f));
    rotation = around(30);
}

void FlameAnimationEffect::update() {
    color.a = 2 * duration;
    duration -= frameTime();
    done = duration <= 0.1f;
}

void FlameAnimationEffect::renderScaled(SpriteBatch& batch, float x, float y, float factor) const {
    const TextureRef frames[] = {Images::VFX_MAP_FLAME_1_0, Images::VFX_MAP_FLAME_1_1,
                                 Images::VFX_MAP_FLAME_1_2, Images::VFX_MAP_FLAME_1_3};
    batch.setTint(color);
    batch.drawTextureFull(frames[std::min(int((startDuration - duration) / 0.1f), 3)], x - 128 + offsetX,
                          y - 128 + offsetY, 128, 128, 256, 256, scale * factor, scale * factor, rotation, 0,
                          0, 256, 256, isMirrored, false);
}

// ---- the wipe

FadeWipeParticle::FadeWipeParticle() { color = withAlpha(AbstractDungeon::fadeColor, 0); }

void FadeWipeParticle::update() {
    time += frameTime();
    duration = std::clamp(1 - time, 0.0f, 1.0f);
    const bool isFading = time > 1.5f;
    color.a = isFading ? MathHelper::easeFadeSlow(color.a, 0) : 1 - std::pow(duration, 5.0f);
    done = isFading && color.a == 0;
}

void FadeWipeParticle::render(SpriteBatch& batch) {
    const float band = scaled(256), width = onScreenX(1), height = onScreenY(1);
    const float y = -band + (height + 2 * band) * std::pow(duration, 3.0f);
    batch.setTint(color);
    batch.drawRegion(Images::UI_TOP_DOWN_FADER, 0, y, width, band);
    batch.drawTextureRect(Images::WHITE_SQUARE_32, 0, y + band - scaled(1), width, height + band);
}

// ---- the act's name

LevelTransitionTextOverlayEffect::LevelTransitionTextOverlayEffect(std::string name, std::string levelText,
                                                                   bool higher)
    : name(std::move(name)), levelText(std::move(levelText)), higher(higher) {
    duration = startDuration = 5;
    color.a = 0;
}

void LevelTransitionTextOverlayEffect::update() {
    color.a = duration > 4 ? std::pow(2 - duration / 4, 5.0f) : Interpolation::fade.ease(duration / 2.5f);
    duration -= frameTime();
    done = duration <= 0;
}

void LevelTransitionTextOverlayEffect::render(SpriteBatch& batch) {
    // The title stands between the climber and Zere's face, or below the boss.
    drawActTitle(batch, name, levelText, onScreenY(0.5f) + scaled(higher ? 190 : -330), color.a,
                 higher ? 0.7f : 1);
}

void drawActTitle(SpriteBatch& batch, const std::string& name, const std::string& levelText, float y,
                  float alpha, float size) {
    FontHelper::drawTextCentered(batch, FontHelper::SCP_cardTitleFont, levelText, onScreenX(0.5f),
                                 y + scaled(100), withAlpha(Settings::BLUE_TEXT_COLOR, alpha));
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::dungeonTitleFont, name, onScreenX(0.5f), y,
                                        withAlpha(Settings::GOLD_COLOR, alpha), size);
}

} // namespace quillmarn
