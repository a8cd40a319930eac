// The player's body, the hand, and what shows whom a held card will reach.
#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/InputActionSet.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "platform/skeleton/AnimationState.h"

namespace quillmarn {

// ---- body

void AbstractPlayer::loadBody() {
    if (std::exchange(isBodyLoaded, true)) return;
    const std::string folder = std::string("images/characters/") + character.folder + "/";
    shoulderImg = ImageMaster::loadImage(folder + "shoulder.png");
    shoulder2Img = ImageMaster::loadImage(folder + "shoulder2.png");
    corpseImg = ImageMaster::loadImage(folder + "corpse.png");
    loadSkeleton(folder + "idle/skeleton.atlas", folder + "idle/skeleton.json");
    if (animStateData) {
        animStateData->setMix("Hit", "Idle", 0.1f);
        animStateData->setMix("Attack", "Idle", 0.2f);
    }
    loopAnimation("Idle", character.idleSpeed);
}

void AbstractPlayer::disposeAssets() {
    static_cast<platform::Figure&>(*this) = {};
    shoulderImg = shoulder2Img = corpseImg = nullptr;
    isBodyLoaded = false;
}

void AbstractPlayer::moveTo(float x, float y) {
    drawX = speechX = x;
    drawY = y;
    speechY = y + character.speechY * Settings::scale;
    animOffsetX = animOffsetY = 0;
    repositionHitboxes();
}

void AbstractPlayer::drawShoulder(SpriteBatch& batch) {
    loadBody();
    batch.setTint(Color::WHITE);
    const TextureRef& picture = fireIsOut ? shoulder2Img : shoulderImg;
    if (!picture) return;
    const float pixel = 1.5f * Settings::scale;
    batch.drawTextureRect(picture, fireIsOut ? 0 : animOffsetX, 0, pixel * float(picture->getWidth()),
                          pixel * float(picture->getHeight()));
}

void AbstractPlayer::draw(SpriteBatch& batch) {
    if (AbstractDungeon::renderScene == AbstractDungeon::RenderScene::CAMPFIRE) return drawShoulder(batch);
    loadBody();
    stance->renderStance(batch);
    if (showCorpse && corpseImg) {
        const float width = float(corpseImg->getWidth()), height = float(corpseImg->getHeight());
        batch.setTint(Color::WHITE);
        batch.drawTextureSourceRect(corpseImg, drawX - width * Settings::scale / 2 + animOffsetX, drawY,
                                    width * Settings::scale, height * Settings::scale, 0, 0, int(width),
                                    int(height), flipX, flipY);
    } else {
        drawBody(batch);
    }
    // No health bar while an event only shows its monsters, before anybody fights.
    if (!dead && (AbstractDungeon::inCombat() || AbstractDungeon::currentRoom<MonsterRoom>())) {
        drawHealthBar(batch);
        for (const auto& orb : orbs) orb->renderOrb(batch);
    }
    hitbox.render(batch);
    healthHitbox.render(batch);
}

void AbstractPlayer::drawBody(SpriteBatch& batch) {
    loadBody();
    drawSkeleton(batch);
}

void AbstractPlayer::updateBodyHover() {
    if ((hitbox.hovered || healthHitbox.hovered) && PeekButton::isFightInView()) collectPowerTips();
}

void AbstractPlayer::collectPowerTips() {
    std::vector<PowerTip> tips;
    if (stance->id != "Neutral") tips.emplace_back(stance->name, stance->description);
    queueTipsBeside(std::move(tips));
}

// ---- hand

void AbstractPlayer::renderHandCards(SpriteBatch& batch) {
    const AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
    const bool isChoosing = AbstractDungeon::screen == CurrentScreen::HAND_SELECT;
    if (Settings::showCardHotkeys) drawHotkeyLabels(batch);
    if (inspectMode && inspectHitbox) drawTargetReticleAround(batch, *inspectHitbox);

    if (hoveredCard) {
        hand.renderHandExcept(batch, hoveredCard.get());
        hoveredCard->renderShadow(batch);
        if (isDraggingCard && isHoveringDropZone && !room.isBattleOver()) drawTargetReticles(batch);
        // The raised card shows its numbers against the monster it would hit.
        AbstractMonster* const target = isDraggingCard && isHoveringDropZone ? likelyTarget() : nullptr;
        if (target) hoveredCard->showValuesAgainst(*target);
        hoveredCard->renderPlain(batch);
        if (target) hoveredCard->computeOutgoingValues();
    } else if (isChoosing) {
        hand.renderAll(batch);
    } else {
        hand.renderHandExcept(batch, cardInUse.get());
    }

    if (cardInUse && !isChoosing && !PeekButton::isPeeking) {
        cardInUse->renderPlain(batch);
        if (!AbstractDungeon::inCombat()) {
            show<CardDisappearEffect>(cardInUse->freshCopy(), cardInUse->currentX, cardInUse->currentY);
            cardInUse = nullptr;
        }
    }
    if (!isChoosing) limbo.renderAll(batch); // else cards in limbo would look like chosen ones
    if (inSingleTargetMode && hoveredCard && AbstractDungeon::inCombat() && !room.isBattleOver())
        handInput->arrow.draw(batch, hoveredCard->currentX,
                              hoveredCard->currentY + 215 * hoveredCard->drawScale * Settings::scale,
                              hoveredMonster != nullptr);
}

// The monster that is pointed at, if the card is sure to reach it, or else the only one there is.
AbstractMonster* AbstractPlayer::likelyTarget() const {
    if (hoveredMonster && (hoveredCard->needsTarget() || hoveredCard->isMultiDamage)) return hoveredMonster;
    AbstractMonster* only = nullptr;
    for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters) {
        if (monster->isGoneFromFight()) continue;
        if (only) return nullptr;
        only = monster.get();
    }
    return only;
}

void AbstractPlayer::drawTargetReticles(SpriteBatch& batch) {
    using enum CardTarget;
    const CardTarget target = hoveredCard->target;
    if (target == SELF || target == SELF_AND_ENEMY || target == ALL) drawTargetReticle(batch);
    if (target == ALL_ENEMY || target == ALL) AbstractDungeon::monstersInRoom()->drawReticles(batch);
    if ((target == ENEMY || target == SELF_AND_ENEMY) && inSingleTargetMode && hoveredMonster)
        hoveredMonster->drawTargetReticle(batch);
}

void AbstractPlayer::drawHotkeyLabels(SpriteBatch& batch) {
    for (size_t i = 0; const AbstractCard* const card : HandInput::cardsWithHotkey(hand)) {
        const float x = card->currentX - AbstractCard::CARD_WIDTH() * card->drawScale / 2 *
                                             engine::MathUtils::sinDegLookup(card->angle);
        const float y =
            card->currentY + AbstractCard::CARD_HEIGHT() * card->drawScale / 2 + 50 * Settings::scale;
        FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont,
                                     InputActionSet::cardHotkeys[i++].displayName(), x, y,
                                     Settings::CREAM_COLOR);
    }
}

} // namespace quillmarn
