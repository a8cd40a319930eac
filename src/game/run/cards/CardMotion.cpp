// How a card moves, fades and answers the pointer.
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardGroup.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/OverlayMenu.h"

namespace quillmarn {

static constexpr float FADES_PER_SECOND = 2, DARKENING_SECONDS = 0.3f, TIP_DELAY = 0.2f;

AbstractCard::Hold AbstractCard::takeUp() {
    if (isBeingPutAway) resetValues(); // before the new holder changes any value
    return ++lastHold;
}

void AbstractCard::resetRenderState() {
    takeUp();
    fadingOut = isDarkened = false;
    transparency = targetTransparency = 1;
}

void AbstractCard::frameUpdate() {
    if (flashEffect && (flashEffect->timeLeft -= frameTime()) < 0) flashEffect.reset();
    hoverLockTimer = std::max(0.0f, hoverLockTimer - frameTime());

    AbstractPlayer* player = AbstractDungeon::player;
    const bool isHeld = player && player->isDraggingCard && player->hoveredCard == this;
    for (int steps = 1 + isHeld + Settings::fastMode; steps > 0; --steps) {
        currentX = MathHelper::easeCard(currentX, targetX);
        currentY = MathHelper::easeCard(currentY, targetY);
    }
    if (AbstractRelic* book = isHeld ? player->findRelic("Necronomicon") : nullptr) {
        if (cost >= 2 && type == CardType::ATTACK && book->answerCardQuery())
            book->startGlowPulse();
        else
            book->stopGlowPulse();
    }

    hitbox.resize(CARD_WIDTH() * drawScale, CARD_HEIGHT() * drawScale);
    hitbox.moveCenter(currentX, currentY);
    const bool isPressed = hitbox.clickStarted && hitbox.hovered;
    drawScale = MathHelper::easeScale(drawScale, isPressed ? 0.9f * targetDrawScale : targetDrawScale);
    if (isPressed) drawScale = MathHelper::easeScale(drawScale, 0.9f * targetDrawScale);
    angle = MathHelper::easeScaleFast(angle, targetAngle);
    transparency = MathHelper::stepTowards(transparency, fadingOut ? 0 : targetTransparency,
                                           FADES_PER_SECOND * frameTime());
    darkness = MathHelper::stepTowards(darkness, isDarkened ? 1 : 0, frameTime() / DARKENING_SECONDS);
}

bool AbstractCard::isPointerOver(float scale) const {
    return hoverLockTimer <= 0 && std::abs(float(InputHelper::mX) - currentX) < CARD_WIDTH() * scale / 2 &&
           std::abs(float(InputHelper::mY) - currentY) < CARD_HEIGHT() * scale / 2;
}

void AbstractCard::updateHitboxHover() {
    hitbox.update();
    followHover();
}

void AbstractCard::followHover() {
    if (!hitbox.hovered) {
        unhoverScaleDown();
        return;
    }
    markHovered();
    hoverDuration += frameTime();
    if (hoverDuration > TIP_DELAY && !Settings::hideCards) renderTip = true;
}

void AbstractCard::markHovered() {
    if (isHovered) return;
    isHovered = true;
    drawScale = targetDrawScale = 1;
}

void AbstractCard::unhoverScaleDown() {
    if (!isHovered) return;
    isHovered = false;
    clearHoverFlags();
    targetDrawScale = 0.75f;
}

void AbstractCard::clearHoverFlags() {
    hoverDuration = 0;
    renderTip = false;
}

void AbstractCard::snapToPileSpot() {
    currentX = targetX = CardGroup::discardPileSpotX();
    currentY = targetY =
        CardGroup::discardPileSpotY() - (AbstractDungeon::inCombat() ? 0 : OverlayMenu::HAND_HIDE_Y());
}

void AbstractCard::setAngle(float degrees, bool immediate) {
    targetAngle = degrees;
    if (immediate) angle = degrees;
}

void AbstractCard::setDarkened(bool dark, bool immediate) {
    isDarkened = dark;
    if (immediate) darkness = dark ? 1 : 0;
}

void AbstractCard::stopGlow() {
    isGlowing = false;
    for (CardGlowBorder& border : glowBorders) border.timeLeft /= 5;
}

} // namespace quillmarn
