// How potions are drawn: white glass, liquid, and perhaps a second liquid and spots, each in its colour.
#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Interpolation.h"
#include "engine/math/MathUtils.h"
#include "engine/utils/TimeUtils.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/vfx/hud/ItemEffects.h"

namespace quillmarn {

using engine::Interpolation;
using engine::MathUtils;

namespace {

constexpr Color PLACEHOLDER_TINT{1, 1, 1, 0.75f};

struct Bottle {
    TextureRef container, liquid, hybrid, spots, outline;
};

Bottle bottleOf(PotionSize size) {
#define PLAIN(letter)                                                                                        \
    {                                                                                                        \
        Images::POTION_POTION_##letter##_GLASS, Images::POTION_POTION_##letter##_LIQUID,                     \
            Images::POTION_POTION_##letter##_HYBRID, Images::POTION_POTION_##letter##_SPOTS,                 \
            Images::POTION_POTION_##letter##_OUTLINE                                                         \
    }
#define SHAPED(name, spots)                                                                                  \
    {                                                                                                        \
        Images::POTION_##name##_BODY, Images::POTION_##name##_LIQUID, Images::POTION_##name##_HYBRID, spots, \
            Images::POTION_##name##_OUTLINE                                                                  \
    }
#define SPOTTED(name) SHAPED(name, Images::POTION_##name##_SPOTS)
    switch (size) {
    case PotionSize::T: return PLAIN(T);
    case PotionSize::S: return PLAIN(S);
    case PotionSize::M: return PLAIN(M);
    case PotionSize::SPHERE: return SPOTTED(SPHERE);
    case PotionSize::H: return PLAIN(H);
    case PotionSize::BOTTLE: return SPOTTED(BOTTLE);
    case PotionSize::HEART: return SPOTTED(HEART);
    case PotionSize::SNECKO: return SPOTTED(SNECKO);
    case PotionSize::FAIRY: return SPOTTED(FAIRY);
    case PotionSize::GHOST: return SPOTTED(GHOST);
    case PotionSize::JAR: return SPOTTED(JAR);
    case PotionSize::BOLT: return SPOTTED(BOLT);
    case PotionSize::CARD: return SPOTTED(CARD);
    case PotionSize::MOON: return SHAPED(MOON, nullptr);
    case PotionSize::SPIKY: return SHAPED(SPIKY, nullptr);
    case PotionSize::EYE: return SHAPED(EYE, nullptr);
    case PotionSize::ANVIL: return SHAPED(ANVIL, nullptr);
    }
    return {};
#undef PLAIN
#undef SHAPED
#undef SPOTTED
}

Color rainbow() {
    const int64_t time = engine::TimeUtils::nanoTime() / 1'000'000;
    const auto channel = [&](int64_t shift) {
        return (MathUtils::cosDegLookup(float((time + shift) / 10 % 360)) + 1.25f) / 2.3f;
    };
    return {channel(0), channel(1000), channel(2000), 1};
}

} // namespace

// ---- each frame

void AbstractPotion::updateHitbox() {
    if (!isObtained) return;
    hitbox.update();
    updateFlash();
}

void AbstractPotion::updateFlash() {
    flashTime = std::max(flashTime - engine::Engine::graphics->frameDelta(), 0.f);
}

// In the shop and the compendium, a potion grows under the pointer.
void AbstractPotion::grow() {
    scale =
        hitbox.hovered ? 1.5f * Settings::scale : MathHelper::easeHoverScale(scale, 1.2f * Settings::scale);
}

void AbstractPotion::updateRarityParticles() {
    if (Settings::disableParticles || (particleTimer -= engine::Engine::graphics->frameDelta()) >= 0) return;
    particleTimer = rarity == PotionRarity::RARE ? MathUtils::randomFloatBetween(0.35f, 0.5f)
                                                 : MathUtils::randomFloatBetween(0.25f, 0.3f);
    showPotionSparkle(*this);
}

// ---- drawing

void AbstractPotion::drawLayer(SpriteBatch& batch, const TextureRef& picture, const Color& color,
                               float layerScale) const {
    if (color.a <= 0) return;
    batch.setTint(color);
    batch.drawTextureFull(picture, posX - 32, posY - 32, 32, 32, 64, 64, layerScale, layerScale, angle, 0, 0,
                          64, 64, false, false);
}

void AbstractPotion::drawBottle(SpriteBatch& batch) {
    if (isPlaceholder()) {
        drawLayer(batch, ImageMaster::POTION_POTION_PLACEHOLDER, PLACEHOLDER_TINT, scale);
    } else {
        if (row.effect == PotionEffect::RAINBOW) liquidColor = rainbow();
        const Bottle bottle = bottleOf(size);
        drawLayer(batch, bottle.liquid, liquidColor, scale);
        drawLayer(batch, bottle.hybrid, hybridColor, scale);
        drawLayer(batch, bottle.spots, spotsColor, scale);
        drawLayer(batch, bottle.container, Color::WHITE, scale);
    }
    if (flashTime > 0) drawFlash(batch);
    hitbox.render(batch);
}

// The bottle falls into its place from far in front of the screen.
void AbstractPotion::drawFlash(SpriteBatch& batch) const {
    const float flashScale =
        Interpolation::exp10In.easeBetween(Settings::scale, 16 * Settings::scale, flashTime);
    const float alpha =
        flashTime > 0.3f ? Interpolation::pow2.easeBetween(0.4f, 0.05f, flashTime) : 2 * flashTime;
    const Bottle bottle = bottleOf(size);
    const auto draw = [&](const TextureRef& picture, Color color) {
        if (color.a > 0) color.a = alpha;
        drawLayer(batch, picture, color, flashScale);
    };
    draw(bottle.container, Color::WHITE);
    draw(bottle.liquid, liquidColor);
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
    draw(bottle.container, Color::WHITE);
    draw(bottle.liquid, liquidColor);
    draw(bottle.hybrid, hybridColor);
    draw(bottle.spots, spotsColor);
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

void AbstractPotion::render(SpriteBatch& batch) {
    updateFlash();
    drawBottle(batch);
}

void AbstractPotion::renderOutlineInColor(SpriteBatch& batch, const Color& color) {
    if (!isPlaceholder()) drawLayer(batch, bottleOf(size).outline, color, scale);
}

void AbstractPotion::renderShiny(SpriteBatch& batch) {
    if (isPlaceholder()) return;
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
    drawLayer(batch, bottleOf(size).container, {1, 1, 1, 0.1f}, scale);
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

void AbstractPotion::shopRender(SpriteBatch& batch) {
    updateRarityParticles();
    updateFlash();
    if (hitbox.hovered)
        TipHelper::queuePowerTips(float(InputHelper::mX) + 50 * Settings::scale,
                                  float(InputHelper::mY) + 50 * Settings::scale, tips);
    grow();
    renderLightOutline(batch);
    drawBottle(batch);
}

void AbstractPotion::labRender(SpriteBatch& batch) {
    updateFlash();
    if (hitbox.hovered) TipHelper::queuePowerTips(150 * Settings::scale, 800 * Settings::scale, tips);
    grow();
    renderOutlineInColor(batch, labOutlineColor);
    drawBottle(batch);
}

} // namespace quillmarn
