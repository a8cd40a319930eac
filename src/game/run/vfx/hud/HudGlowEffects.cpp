#include "game/run/vfx/hud/HudGlowEffects.h"

#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/panels/EnergyPanel.h"

namespace quillmarn {

namespace {

const engine::AtlasRegion* pickGlow() {
    return anyOf<const engine::AtlasRegion*>(
        {Images::UI_P_1, Images::UI_P_2, Images::UI_P_3, Images::UI_P_4, Images::UI_P_5, Images::UI_P_6});
}

constexpr float PILE_GLOW = 0.2f; // brighter scraps would hide the pile

} // namespace

// ---- draw pile

GameDeckGlowEffect::GameDeckGlowEffect()
    : region(pickGlow()), x(between(35, 85) * Settings::scale), y(between(35, 85) * Settings::scale),
      speedX(between(10, 20) * Settings::scale), speedY(between(10, 20) * Settings::scale),
      spin(between(-120, 120)) {
    duration = startDuration = between(2, 5);
    const float shade = between(0.1f, 0.4f);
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
    batch.setTint(withAlpha(color, color.a * PILE_GLOW));
    drawCentered(batch, region, x + offsetX, y + offsetY, scale, rotation);
}

// ---- discard pile

DiscardGlowEffect::DiscardGlowEffect(bool inFront)
    : region(pickGlow()), riseSpeed(between(30, 60) * Settings::scale), spin(between(-180, 180)),
      size(between(0.9f, 1.1f)), additive(MathUtils::randomBool()) {
    // Behind the pile, sparks start along its upper edge; in front of it, along the lower one.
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
    duration = startDuration = between(0.4f, 0.9f);
    color = Settings::DISCARD_GLOW_COLOR;
    color.r -= between(0, 0.1f);
    color.g += between(0, 0.1f);
    color.b += between(0, 0.1f);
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
    batch.setTint(withAlpha(color, color.a * PILE_GLOW));
    const auto draw = [&] { drawCentered(batch, region, x + offsetX, y + offsetY, scale * size, rotation); };
    additive ? drawGlowing(batch, draw) : draw();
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
    drawButtonGlow(batch, Images::TOP_PANEL_END_TURN_BUTTON_GLOW, x, y, color, scale);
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
    batch.drawTextureRect(Images::WHITE_SQUARE_32, 1533 * Settings::xScale, 256 * unit, 214 * unit,
                          20 * unit);
    batch.setTint(color);
    drawGlowing(batch, [&] {
        batch.drawTextureRect(Images::WHITE_SQUARE_32, 1540 * Settings::xScale, 263 * unit, 200 * unit,
                              6 * unit);
    });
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
    const EnergyPanel& panel = *AbstractDungeon::overlayMenu->energyPanel; // the panel may be moving
    batch.setTint(color);
    drawGlowing(batch,
                [&] { drawCentered(batch, Images::WHITE_RING, panel.currentX, panel.currentY, scale); });
}

// ---- exhaust pile

ExhaustPileParticle::ExhaustPileParticle(float newX, float newY)
    : x(newX), y(newY), fullSize(between(0.5f, 0.7f) * Settings::scale) {
    duration = startDuration = 2;
    scale = 0.01f;
    const float green = between(0.2f, 0.4f);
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
    drawCentered(batch, Images::EXHAUST_BIG_BLUR, x, y, scale, rotation);
}

} // namespace quillmarn
