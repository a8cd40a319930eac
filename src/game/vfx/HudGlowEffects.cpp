#include "game/vfx/HudGlowEffects.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/math/Interpolation.h"
#include "engine/math/MathUtils.h"
#include "game/core/Settings.h"
#include "game/helpers/ImageMaster.h"
#include "game/ui/buttons/buttonParts.h"

namespace quillmarn {

using engine::Interpolation;
using engine::MathUtils;

namespace {

float frameTime() { return engine::Engine::graphics->frameDelta(); }
float pick(float low, float high) { return MathUtils::randomFloatBetween(low, high); }

const engine::AtlasRegion* pickGlow() {
    const engine::AtlasRegion* const glows[] = {ImageMaster::UI_P_1, ImageMaster::UI_P_2,
                                                ImageMaster::UI_P_3, ImageMaster::UI_P_4,
                                                ImageMaster::UI_P_5, ImageMaster::UI_P_6};
    return glows[MathUtils::randomIntBetween(0, 5)];
}

void drawRegion(SpriteBatch& batch, const engine::AtlasRegion* region, float x, float y, float scale,
                float rotation, bool additive) {
    if (!region) return;
    if (additive) batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
    const float width = float(region->packedWidth), height = float(region->packedHeight);
    batch.drawRegionTransformed(region, x - width / 2, y - height / 2, width / 2, height / 2, width, height,
                                scale, scale, rotation);
    if (additive) batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

} // namespace

// ---- draw pile

GameDeckGlowEffect::GameDeckGlowEffect()
    : region(pickGlow()), x(pick(35, 85) * Settings::scale), y(pick(35, 85) * Settings::scale),
      speedX(pick(10, 20) * Settings::scale), speedY(pick(10, 20) * Settings::scale), spin(pick(-120, 120)) {
    duration = startDuration = pick(2, 5);
    const float shade = pick(0.1f, 0.4f);
    const Color& cream = Settings::CREAM_COLOR;
    color = {cream.r - shade, cream.g - shade, cream.b - shade, 1};
    scale = 0.75f * Settings::scale;
    if (MathUtils::randomBool()) speedX = -speedX;
    if (MathUtils::randomBool()) speedY = -speedY;
}

void GameDeckGlowEffect::update() {
    const float delta = frameTime();
    rotation += spin * delta;
    x += speedX * delta;
    y += speedY * delta;
    speedX -= speedX * delta * 0.25f;
    speedY -= speedY * delta * 0.25f;
    duration -= delta;
    color.a = std::max(0.0f, duration / startDuration);
    done = duration <= 0;
}

void GameDeckGlowEffect::renderAt(SpriteBatch& batch, float offsetX, float offsetY) {
    batch.setTint(color);
    drawRegion(batch, region, x + offsetX, y + offsetY, scale, rotation, false);
}

// ---- discard pile

DiscardGlowEffect::DiscardGlowEffect(bool inFront)
    : region(pickGlow()), riseSpeed(pick(30, 60) * Settings::scale), spin(pick(-180, 180)),
      size(pick(0.9f, 1.1f)), additive(MathUtils::randomBool()) {
    // Along the lower edge of the pile, or along its upper one.
    constexpr int SPOTS[2][10][2] = {{{1810, 84},
                                      {1820, 88},
                                      {1830, 94},
                                      {1834, 96},
                                      {1837, 96},
                                      {1841, 98},
                                      {1854, 99},
                                      {1859, 91},
                                      {1871, 87},
                                      {1877, 84}},
                                     {{1886, 86},
                                      {1883, 80},
                                      {1881, 67},
                                      {1876, 54},
                                      {1873, 45},
                                      {1865, 36},
                                      {1849, 32},
                                      {1841, 36},
                                      {1830, 36},
                                      {1819, 43}}};
    const auto& spot = SPOTS[inFront][MathUtils::randomIntBetween(0, 9)];
    x = float(spot[0]) * Settings::scale;
    y = float(spot[1]) * Settings::scale;
    duration = startDuration = pick(0.4f, 0.9f);
    color = Settings::DISCARD_GLOW_COLOR;
    color.r -= pick(0, 0.1f);
    color.g += pick(0, 0.1f);
    color.b += pick(0, 0.1f);
}

void DiscardGlowEffect::update() {
    const float delta = frameTime();
    rotation += spin * delta;
    y += riseSpeed * delta;
    duration -= delta;
    if (duration < 0.1f) scale = Settings::scale * (2 * duration / startDuration + 0.5f);
    if (duration < 0.25f) color.a = std::max(0.0f, 4 * duration);
    done = duration <= 0;
}

void DiscardGlowEffect::renderAt(SpriteBatch& batch, float offsetX, float offsetY) {
    batch.setTint(color);
    drawRegion(batch, region, x + offsetX, y + offsetY, scale * size, rotation, additive);
}

// ---- end-turn button

void EndTurnGlowEffect::update() {
    duration -= frameTime();
    const float age = 1 - std::max(0.0f, duration) / 2;
    scale = Interpolation::fade.easeBetween(1, 2, age);
    color.a = Interpolation::fade.easeBetween(0.2f, 0, age);
    done = duration <= 0;
}

void EndTurnGlowEffect::renderAt(SpriteBatch& batch, float x, float y) {
    drawButtonGlow(batch, ImageMaster::TOP_PANEL_END_TURN_BUTTON_GLOW, x, y, color, scale);
}

EndTurnLongPressBarFlashEffect::EndTurnLongPressBarFlashEffect() {
    duration = 1;
    color = {1, 1, 0.6f, 0};
}

void EndTurnLongPressBarFlashEffect::update() {
    duration -= frameTime();
    color.a = Interpolation::exp5Out.ease(std::max(0.0f, duration));
    done = duration <= 0;
}

void EndTurnLongPressBarFlashEffect::render(SpriteBatch& batch) {
    const float unit = Settings::scale;
    batch.setTint({0, 0, 0, color.a / 4});
    batch.drawTextureRect(ImageMaster::WHITE_SQUARE_32, 1533 * Settings::xScale, 256 * unit, 214 * unit,
                          20 * unit);
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
    batch.setTint(color);
    batch.drawTextureRect(ImageMaster::WHITE_SQUARE_32, 1540 * Settings::xScale, 263 * unit, 200 * unit,
                          6 * unit);
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

// ---- energy orb

RefreshEnergyEffect::RefreshEnergyEffect() {
    duration = 0.4f;
    scale = 1.5f * Settings::scale / 1.2f;
}

void RefreshEnergyEffect::update() {
    const float delta = frameTime();
    duration -= delta;
    scale *= 1 + 2.5f * delta;
    color.a = Interpolation::fade.easeBetween(0, 0.75f, std::max(0.0f, duration / 0.4f));
    done = duration <= 0;
}

void RefreshEnergyEffect::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawRegion(batch, ImageMaster::WHITE_RING, 198 * Settings::scale, 190 * Settings::scale, scale, 0, true);
}

// ---- exhaust pile

ExhaustPileParticle::ExhaustPileParticle(float newX, float newY)
    : x(newX), y(newY), fullSize(pick(0.5f, 0.7f) * Settings::scale) {
    duration = startDuration = 2;
    scale = 0.01f;
    const float green = pick(0.2f, 0.4f);
    color = {green + 0.1f, green, green + 0.2f, 0};
    rotation = MathUtils::randomFloatBelow(360);
}

void ExhaustPileParticle::update() {
    const float left = duration / startDuration;
    scale = Interpolation::bounceIn.easeBetween(fullSize, 0.1f, left);
    color.a = left;
    duration -= frameTime();
    done = duration <= 0;
}

void ExhaustPileParticle::render(SpriteBatch& batch) {
    batch.setTint(color);
    drawRegion(batch, ImageMaster::EXHAUST_BIG_BLUR, x, y, scale, rotation, false);
}

} // namespace quillmarn
