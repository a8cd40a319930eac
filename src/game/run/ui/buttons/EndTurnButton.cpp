#include "game/run/ui/buttons/EndTurnButton.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/ShaderHelper.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/ui/panels/PotionPopUp.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/vfx/hud/HudGlowEffects.h"

namespace quillmarn {

namespace {

constexpr float HOLD_TIME = 0.4f, SECONDS_BETWEEN_RINGS = 1.2f;
constexpr Color DISABLED_TINT{0.7f, 0.7f, 0.7f, 1}, WARNING_LABEL{0xFFB545FF};

enum Label { END_TURN, ENEMY_TURN };
const std::string& text(Label label) { return LocalizedStrings::getUIStrings("End Turn Button").TEXT[label]; }

float shownX() { return 1640 * Settings::xScale; }
float hiddenX() { return shownX() + 500 * Settings::xScale; }
float middleY() { return 210 * Settings::yScale; }

} // namespace

EndTurnButton::EndTurnButton()
    : hitbox(230 * Settings::scale, 110 * Settings::scale), label(text(END_TURN)), x(hiddenX()),
      y(middleY()) {}

EndTurnButton::~EndTurnButton() = default;

Edges EndTurnButton::shownPlace() {
    const float aside = 118 * Settings::scale, up = 39 * Settings::scale;
    return {shownX() - aside, middleY() - up, shownX() + aside, middleY() + up};
}

void EndTurnButton::enableButton() {
    isEnabled = true;
    label = text(END_TURN);
}

void EndTurnButton::disableButton() { isEnabled = isGlowing = hitbox.hovered = false; }

void EndTurnButton::pressEndTurn(bool fromPlayer) {
    InputHelper::moveCursorAside();
    queueLast<NewQueueCardAction>();
    disableButton();
    AbstractDungeon::topPanel->selectionMode = false;
    label = text(fromPlayer ? ENEMY_TURN : END_TURN);
    if (!fromPlayer) return;
    Services::sound->play("END_TURN");
    AbstractDungeon::player->endTurnQueued = true;
    AbstractDungeon::player->releaseCard();
}

void EndTurnButton::showButton() {
    if (!isHidden) return;
    isHidden = false;
    if (isGlowing) glowTimer = 0;
}

void EndTurnButton::hideButton() { isHidden = true; }

// ---- frame

bool EndTurnButton::isBlocked() const {
    const AbstractPlayer& player = *AbstractDungeon::player;
    return AbstractDungeon::isScreenUp || player.isDraggingCard || player.inSingleTargetMode ||
           AbstractDungeon::topPanel->potionPopUp->isInUse();
}

void EndTurnButton::update() {
    updateGlow();
    updateHold();
    x = MathHelper::easePosition(x, isHidden ? hiddenX() : shownX());
    hitbox.moveCenter(x, y);
    if (!isEnabled) {
        hitbox.clicked = hitbox.clickStarted = false;
        return;
    }
    updateHover();
    if (wasPressed()) pressEndTurn(true);
}

void EndTurnButton::updateGlow() {
    if (isGlowing && !isHidden) {
        glowTimer -= engine::Engine::graphics->frameDelta();
        if (glowTimer <= 0) {
            glowEffects.push_back(make<EndTurnGlowEffect>());
            glowTimer = SECONDS_BETWEEN_RINGS;
        }
    }
    updateEffects(glowEffects);
}

void EndTurnButton::updateHold() {
    const float delta = engine::Engine::graphics->frameDelta();
    const CInputAction& key = CInputActionSet::proceed;
    const bool isReady = Settings::longPressEnabled && isEnabled && !isBlocked();
    // The press that has confirmed a choice may last on, and does not go on to end the turn.
    isKeyMeant = isReady && key.isPressed() && (isKeyMeant || key.wasJustPressed());
    const bool isHeld = isKeyMeant || (isReady && hitbox.hovered && InputHelper::isMouseDown);
    holdTimer = std::clamp(holdTimer + (isHeld ? delta : -delta), 0.0f, HOLD_TIME);
}

void EndTurnButton::updateHover() {
    const AbstractPlayer& player = *AbstractDungeon::player;
    if (AbstractDungeon::isScreenUp) {
        hitbox.hovered = hitbox.clickStarted = false;
        return;
    }
    if (player.isDraggingCard) return hitbox.stay();
    hitbox.update();
    // The last card of a large hand may lie over the button when it is raised.
    if (player.hoveredCard && player.hoveredCard->isPointerOver(1)) hitbox.unhover();
    if (!hitbox.hovered || isBlocked()) return;
    if (InputHelper::justClickedLeft && !Settings::longPressEnabled) {
        hitbox.clickStarted = true;
        Services::sound->play("UI_CLICK_1");
    }
    const auto& hand = player.hand.cards;
    somethingIsPlayable = std::ranges::any_of(hand, [](const auto& card) { return card->isGlowing; });
    if (!hitbox.justHovered) return;
    Services::sound->play("UI_HOVER");
    for (const auto& card : hand)
        if (card->isGlowing) card->flashSuperInColor(card->glowColor);
}

bool EndTurnButton::wasPressed() {
    const bool wasClicked = std::exchange(hitbox.clicked, false);
    if (isBlocked()) return false;
    if (!Settings::longPressEnabled) return wasClicked || takePress(CInputActionSet::proceed, hitbox);
    if (holdTimer < HOLD_TIME) return false;
    holdTimer = 0;
    queueEffect(make<EndTurnLongPressBarFlashEffect>());
    return true;
}

// ---- drawing

const Color& EndTurnButton::labelColor() const {
    if (!isEnabled || isBlocked())
        return label == text(ENEMY_TURN) ? Settings::CREAM_COLOR : Color::LIGHT_GRAY;
    if (hitbox.hovered) return somethingIsPlayable ? WARNING_LABEL : Color::WHITE;
    return isGlowing ? Settings::GOLD_COLOR : Settings::CREAM_COLOR;
}

void EndTurnButton::render(SpriteBatch& batch) {
    renderHoldBar(batch);
    const bool isPointedAt = hitbox.hovered && isEnabled && !isBlocked();
    const float lift = AbstractDungeon::isScreenUp ? 0 : hitbox.clickStarted ? -2 : hitbox.hovered ? 2 : 0;
    const float drawY = y + lift * Settings::scale;
    const TextureRef& picture = isGlowing && !hitbox.clickStarted
                                    ? ImageMaster::TOP_PANEL_END_TURN_BUTTON_GLOW
                                    : ImageMaster::TOP_PANEL_END_TURN_BUTTON;
    if (!isEnabled) ShaderHelper::setShader(batch, ShaderHelper::Shader::GRAYSCALE);
    const bool isDim = isEnabled && (isBlocked() || (hitbox.clickStarted && hitbox.hovered));
    batch.setTint(isDim ? DISABLED_TINT : Color::WHITE);
    if (isPointedAt) drawButtonPicture(batch, ImageMaster::TOP_PANEL_END_TURN_HOVER, x, drawY);
    drawButtonPicture(batch, picture, x, drawY);
    if (!isEnabled) ShaderHelper::setShader(batch, ShaderHelper::Shader::DEFAULT);

    for (const auto& ring : glowEffects) ring->renderAt(batch, x, y);
    if (isPointedAt || (holdTimer > 0 && !isBlocked()))
        drawButtonGlow(batch, picture, x, drawY, Settings::HALF_WHITE_COLOR);
    if (isEnabled && !isBlocked()) {
        const CInputAction& key = CInputActionSet::proceed;
        const float width =
            FontHelper::measureTextWidth(FontHelper::panelEndTurnFont, label) +
            FontHelper::measureTextWidth(FontHelper::tipHeaderFont, CInputHelper::captionOf(key));
        drawButtonKey(batch, key, x - 34 * Settings::scale - width / 2, drawY);
    }
    FontHelper::drawTextCentered(batch, FontHelper::panelEndTurnFont, label, x, drawY - 3 * Settings::scale,
                                 labelColor());
    if (isHidden) return;
    hitbox.render(batch);
    if (isPointedAt && !InputHelper::isMouseDown) renderTip(); // no tip for a finger, which came to press
}

void EndTurnButton::renderTip() const {
    const TutorialStrings& tip = LocalizedStrings::getTutorialStrings("End Turn Tip");
    const std::string header = tip.LABEL[0] + " (" + CInputHelper::captionOf(CInputActionSet::proceed) + ")";
    TipHelper::renderGenericTip(x - 90 * Settings::scale, y + 322 * Settings::scale, header,
                                fillIn(tip.TEXT[AbstractDungeon::player->keepsHand()],
                                       {{"n", AbstractDungeon::player->nextHandSize()}}));
}

void EndTurnButton::renderHoldBar(SpriteBatch& batch) const {
    if (!Settings::longPressEnabled || holdTimer == 0) return;
    const float unit = Settings::scale, length = 525 * unit * holdTimer;
    batch.setTint({0, 0, 0, holdTimer * 1.5f});
    batch.drawTextureRect(ImageMaster::WHITE_SQUARE_32, x - 107 * unit, y + 46 * unit, length + 14 * unit,
                          20 * unit);
    batch.setTint({holdTimer * 2.5f, holdTimer + 0.6f, 0.6f, 1});
    batch.drawTextureRect(ImageMaster::WHITE_SQUARE_32, x - 100 * unit, y + 53 * unit, length, 6 * unit);
}

} // namespace quillmarn
