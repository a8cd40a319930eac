#include "game/run/ui/buttons/CancelButton.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/select/GridCardSelectScreen.h"

namespace quillmarn {

namespace {

constexpr float Y = 128, LABEL_X = -136, LABEL_Y = 57; // at a screen height of 1080

float shownX() { return 256 * Settings::scale; }
float hiddenX() { return shownX() - 400 * Settings::scale; }

} // namespace

CancelButton::CancelButton() : x(hiddenX()), hitbox(300 * Settings::scale, 100 * Settings::scale) {
    hitbox.moveCenter(shownX() - 106 * Settings::scale, (Y + 60) * Settings::scale);
}

void CancelButton::showButton(std::string text) {
    label = std::move(text);
    isHidden = hitbox.hovered = false;
    glowTimer = 0;
    x = hiddenX();
}

void CancelButton::hideAtOnce() {
    isHidden = true;
    x = hiddenX();
}

void CancelButton::update() {
    x = MathHelper::easePosition(x, isHidden ? hiddenX() : shownX());
    glowTimer += 3 * engine::Engine::graphics->frameDelta();
    if (isHidden) {
        hitbox.hovered = hitbox.clickStarted = hitbox.clicked = false;
        return;
    }
    if (!updateButton(hitbox, CInputActionSet::cancel)) return;
    AbstractDungeon::swappingScreen = InputHelper::pressedEscape = false;
    hideButton();
    if (AbstractDungeon::screen == CurrentScreen::GRID)
        AbstractDungeon::gridSelectScreen->cancel();
    else
        AbstractDungeon::closeCurrentScreen();
}

void CancelButton::render(SpriteBatch& batch) {
    if (x == hiddenX()) return;
    const float unit = Settings::scale, y = Y * unit;
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_CANCEL_BUTTON_SHADOW, x, y);
    Color glow = Settings::GOLD_COLOR;
    glow.a = 0.3f + 0.5f * std::abs(std::cos(glowTimer));
    batch.setTint(glow);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_CANCEL_BUTTON_OUTLINE, x, y);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_CANCEL_BUTTON, x, y);
    if (hitbox.hovered && !hitbox.clickStarted)
        drawButtonGlow(batch, ImageMaster::TOP_PANEL_CANCEL_BUTTON, x, y, {1, 1, 1, 0.4f});
    drawButtonKey(batch, CInputActionSet::cancel, x - 210 * unit, y + LABEL_Y * unit);
    FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont, label, x + LABEL_X * unit,
                                 y + LABEL_Y * unit,
                                 hitbox.clickStarted ? Color::LIGHT_GRAY : Settings::LIGHT_YELLOW_COLOR);
    hitbox.render(batch);
}

} // namespace quillmarn
