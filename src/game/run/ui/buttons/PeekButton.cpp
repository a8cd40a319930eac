#include "game/run/ui/buttons/PeekButton.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/ui/OverlayMenu.h"

namespace quillmarn {

namespace {

float shownX() { return 140 * Settings::scale; }

} // namespace

PeekButton::PeekButton() : hitbox(170 * Settings::scale, 170 * Settings::scale) {
    hitbox.moveCenter(shownX(), float(Settings::screenHeight) / 2);
}

float PeekButton::hiddenX() { return shownX() - 400 * Settings::scale; }

void PeekButton::show() { isHidden = isPeeking = false; }

void PeekButton::hideInstantly() {
    isHidden = true;
    x = hiddenX();
}

void PeekButton::update() {
    x = MathHelper::easePosition(x, isHidden ? hiddenX() : shownX());
    pulse += 4 * engine::Engine::graphics->frameDelta();
    if (isHidden) return;
    if (updateButton(hitbox, CInputActionSet::peek)) toggle();
}

void PeekButton::toggle() {
    isPeeking = !isPeeking;
    AbstractDungeon::overlayMenu->setBlackScreenTarget(isPeeking ? 0 : 0.75f);
}

void PeekButton::render(SpriteBatch& batch) {
    if (x == hiddenX()) return;
    const TextureRef& picture = ImageMaster::TOP_PANEL_PEEK_BUTTON;
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, picture, x, hitbox.cY);
    if (isPeeking)
        drawButtonGlow(batch, picture, x, hitbox.cY, {0.6f, 1, 1, 1}, 1.05f + 0.05f * std::cos(pulse));
    if (hitbox.hovered && !hitbox.clickStarted) drawButtonGlow(batch, picture, x, hitbox.cY, {1, 1, 1, 0.4f});
    drawButtonKey(batch, CInputActionSet::peek, 52 * Settings::scale, hitbox.cY - 24 * Settings::scale);
    hitbox.render(batch);
}

} // namespace quillmarn
