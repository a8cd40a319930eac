#include "game/run/ui/panels/EnergyPanel.h"

#include <algorithm>
#include <span>

#include "engine/Engine.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Interpolation.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/hud/HudGlowEffects.h"

namespace quillmarn {

namespace {

// A layer of the energy orb. Without energy the orb is dark and turns slowly. Speeds are degrees per second.
struct OrbLayer {
    const TextureRef *lit, *spent;
    float speed = 0, spentSpeed = 0;
    bool isGlow = false;
};

const OrbLayer RED[] = {{&Images::TOP_PANEL_RED_LAYER_1, &Images::TOP_PANEL_RED_LAYER_1_D, 360, 72},
                        {&Images::TOP_PANEL_RED_LAYER_2, &Images::TOP_PANEL_RED_LAYER_2_D, 40, 8},
                        {&Images::TOP_PANEL_RED_LAYER_3, &Images::TOP_PANEL_RED_LAYER_3_D, -40, -8},
                        {&Images::TOP_PANEL_RED_LAYER_4, &Images::TOP_PANEL_RED_LAYER_4_D, 20, 5},
                        {&Images::TOP_PANEL_RED_LAYER_5, &Images::TOP_PANEL_RED_LAYER_5_D, -20, -5},
                        {&Images::TOP_PANEL_RED_LAYER_6, &Images::TOP_PANEL_RED_LAYER_6}};
const OrbLayer BLUE[] = {{&Images::TOP_PANEL_BLUE_1, &Images::TOP_PANEL_BLUE_1_D},
                         {&Images::TOP_PANEL_BLUE_2, &Images::TOP_PANEL_BLUE_2_D, 40, 8},
                         {&Images::TOP_PANEL_BLUE_3, &Images::TOP_PANEL_BLUE_3_D, -40, -8},
                         {&Images::TOP_PANEL_BLUE_4, &Images::TOP_PANEL_BLUE_4_D, 20, 5},
                         {&Images::TOP_PANEL_BLUE_5, &Images::TOP_PANEL_BLUE_5_D, -20, -5},
                         {&Images::TOP_PANEL_BLUE_BORDER, &Images::TOP_PANEL_BLUE_BORDER}};
const OrbLayer GREEN[] = {{&Images::TOP_PANEL_GREEN_LAYER_2, &Images::TOP_PANEL_GREEN_LAYER_2_D, 0, 8},
                          {&Images::TOP_PANEL_GREEN_LAYER_3, &Images::TOP_PANEL_GREEN_LAYER_3_D},
                          {&Images::TOP_PANEL_GREEN_LAYER_4, &Images::TOP_PANEL_GREEN_LAYER_4_D, -40, -8},
                          {&Images::TOP_PANEL_GREEN_LAYER_5, &Images::TOP_PANEL_GREEN_LAYER_5_D},
                          {&Images::TOP_PANEL_GREEN_LAYER_1, &Images::TOP_PANEL_GREEN_LAYER_1_D, 20, 5, true},
                          {&Images::TOP_PANEL_GREEN_LAYER_6, &Images::TOP_PANEL_GREEN_LAYER_6}};
const OrbLayer PURPLE[] = {{&Images::TOP_PANEL_PURPLE_L_1, &Images::TOP_PANEL_PURPLE_L_1},
                           {&Images::TOP_PANEL_PURPLE_L_2, nullptr, 40, 8},
                           {&Images::TOP_PANEL_PURPLE_L_3, nullptr, -40, -8},
                           {&Images::TOP_PANEL_PURPLE_L_4, nullptr, 20, 5},
                           {&Images::TOP_PANEL_PURPLE_BORDER, &Images::TOP_PANEL_PURPLE_BORDER}};

std::span<const OrbLayer> orbOf(PlayerClass playerClass) {
    switch (playerClass) {
    case PlayerClass::THE_SILENT: return GREEN;
    case PlayerClass::DEFECT: return BLUE;
    case PlayerClass::WATCHER: return PURPLE;
    default: return RED;
    }
}

constexpr float ORB_SCALE = 1.15f, FLASH_SECONDS = 2;

void drawTurned(SpriteBatch& batch, const TextureRef& picture, float x, float y, float scale, float angle,
                bool mirrored = false) {
    if (!picture) return;
    const int size = picture->getWidth();
    const float half = float(size) / 2;
    batch.drawTextureFull(picture, x - half, y - half, half, half, float(size), float(size), scale, scale,
                          angle, 0, 0, size, size, mirrored, false);
}

AbstractPanel::Position at(float x, float y, float unitX, float unitY) { return {x * unitX, y * unitY}; }

} // namespace

EnergyPanel::EnergyPanel(const AbstractPlayer& newPlayer)
    : AbstractPanel(at(198, 190, Settings::xScale, Settings::yScale),
                    at(-480, 200, Settings::scale, Settings::scale)),
      player(newPlayer), tipHitbox(120 * Settings::scale, 120 * Settings::scale, Hitbox::Guard::NONE) {}

// ---- the count

void EnergyPanel::setEnergyCount(int amount) {
    totalCount = amount;
    pop(true);
}

void EnergyPanel::addEnergyCount(int amount) {
    totalCount += amount;
    if (totalCount > 8) UnlockTracker::grantAchievement("ADRENALINE");
    totalCount = std::min(totalCount, 999);
    pop(true);
}

void EnergyPanel::spendEnergyCount(int amount) {
    totalCount = std::max(totalCount - amount, 0);
    if (amount != 0) pop(false);
}

void EnergyPanel::pop(bool withFlash) {
    fontScale = 2;
    if (!withFlash) return;
    flashTimer = FLASH_SECONDS;
    queueEffect(make<RefreshEnergyEffect>());
}

// ---- frame

void EnergyPanel::updateEnergy() {
    const float delta = engine::Engine::graphics->frameDelta();
    const auto orb = orbOf(player.chosenClass);
    for (size_t i = 0; i < orb.size(); ++i) {
        const float speed = totalCount > 0 ? orb[i].speed : orb[i].spentSpeed;
        angles[i] = speed == 0 ? 0 : angles[i] + speed * delta;
    }
    flashTimer = std::max(0.0f, flashTimer - delta);
    flashAngle -= 30 * delta;
    fontScale = MathHelper::easeHoverScale(fontScale, 1);
    AbstractDungeon::overlayMenu->hoverActive |= tipHitbox.hovered && !AbstractDungeon::isScreenUp;
    tipHitbox.moveCenter(currentX, currentY);
    tipHitbox.update();
}

void EnergyPanel::render(SpriteBatch& batch) {
    renderOrb(batch);
    renderFlash(batch);
    FontHelper::drawTextCenteredAtScale(batch, *player.character.energyFont,
                                        std::to_string(totalCount) + "/" +
                                            std::to_string(player.energy.energy),
                                        currentX, currentY, Color(1, 1, 0.86f, 1), fontScale);
    tipHitbox.render(batch);
    if (tipHitbox.hovered && AbstractDungeon::inCombat() && PeekButton::isFightInView()) {
        const TutorialStrings& tip = LocalizedStrings::getTutorialStrings("Energy Panel Tip");
        TipHelper::renderGenericTip(50 * Settings::scale, currentY + 190 * Settings::scale, tip.LABEL[0],
                                    tip.TEXT[0]);
    }
}

void EnergyPanel::renderOrb(SpriteBatch& batch) const {
    const auto orb = orbOf(player.chosenClass);
    const bool isLit = totalCount > 0;
    for (size_t i = 0; i < orb.size(); ++i) {
        const OrbLayer& layer = orb[i];
        const TextureRef* picture = isLit ? layer.lit : layer.spent;
        if (!picture) continue;
        const bool glows = isLit && layer.isGlow;
        if (glows) batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
        // A layer that keeps its picture when the energy is spent is dimmed, unless it is the rim.
        const bool isDimmed = !isLit && layer.lit == layer.spent && i + 1 < orb.size();
        batch.setTint(glows ? Settings::HALF_WHITE_COLOR : isDimmed ? Color::GRAY : Color::WHITE);
        drawTurned(batch, *picture, currentX, currentY, ORB_SCALE * Settings::scale, angles[i]);
        if (glows) batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
    }
}

void EnergyPanel::renderFlash(SpriteBatch& batch) const {
    if (flashTimer == 0) return;
    const float age = 1 - flashTimer / FLASH_SECONDS;
    const auto& fall = engine::Interpolation::exp10In;
    const float size = Settings::scale * fall.easeBetween(1, 0.1f, age);
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE);
    batch.setTint({1, 1, 1, fall.easeBetween(0.5f, 0, age)});
    drawTurned(batch, *player.character.energyVfx, currentX, currentY, size, 50 - flashAngle, true);
    drawTurned(batch, *player.character.energyVfx, currentX, currentY, size, flashAngle);
    batch.setBlendFunction(engine::gl::SRC_ALPHA, engine::gl::ONE_MINUS_SRC_ALPHA);
}

} // namespace quillmarn
