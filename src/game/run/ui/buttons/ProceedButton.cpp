#include "game/run/ui/buttons/ProceedButton.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

float shownX() { return 1670 * Settings::xScale; }
float hiddenX() { return shownX() + 500 * Settings::scale; }

} // namespace

ProceedButton::ProceedButton()
    : label(LocalizedStrings::getUIStrings("Proceed Button").TEXT[0]), x(hiddenX()),
      hitbox(280 * Settings::scale, 156 * Settings::scale) {
    hitbox.moveCenter(shownX(), 320 * Settings::scale);
}

void ProceedButton::hideAtOnce() {
    isHidden = true;
    x = hiddenX();
}

void ProceedButton::update() {
    x = MathHelper::easePosition(x, isHidden ? hiddenX() : shownX());
    glowTimer += 3 * engine::Engine::graphics->frameDelta();
    const bool canBePressed = !isHidden && x - shownX() < 25 * Settings::scale;
    if (!canBePressed) {
        hitbox.hovered = hitbox.clickStarted = hitbox.clicked = false;
    } else if (updateButton(hitbox, CInputActionSet::proceed)) {
        hideButton();
        AbstractDungeon::startFadeOut();
    }
}

void ProceedButton::render(SpriteBatch& batch) {
    if (x == hiddenX()) return;
    const float y = hitbox.cY, pulse = std::cos(glowTimer);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_PROCEED_BUTTON_SHADOW, x, y, 1.1f + pulse / 50);
    batch.setTint(Settings::QUARTER_BLACK_COLOR);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_PROCEED_BUTTON_OUTLINE, x, y, 1.1f + pulse / 50);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_PROCEED_BUTTON, x, y);
    if (hitbox.hovered) drawButtonGlow(batch, ImageMaster::TOP_PANEL_PROCEED_BUTTON, x, y, {1, 1, 1, 0.3f});
    FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont, label, x, y,
                                 hitbox.clickStarted ? Color::LIGHT_GRAY
                                 : hitbox.hovered    ? Settings::CREAM_COLOR
                                                     : Settings::LIGHT_YELLOW_COLOR);
    hitbox.render(batch);
}

} // namespace quillmarn
