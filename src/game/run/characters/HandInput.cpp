// How a card gets from the hand into the fight. One card at a time is raised out of the hand:
//
//     pointed at, pressed, dragged into the fight and dropped there: it is played;
//     pressed and let go at once: it stays raised until a second tap plays it or puts it back.
//
// Over the fight, a card that needs a target stays behind and aims with an arrow. Dropped anywhere else, or
// pulled back down, a card returns to the hand. Keys and controllers do the same by moving the pointer: a
// card always has the focus, one confirmation takes it into the fight and the next one plays it.
#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/GameCursor.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/actions/EnergyActions.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "game/run/ui/panels/TopPanel.h"
#include "platform/host/TouchScreen.h"

namespace quillmarn {

namespace {

// Heights above the lower edge of a screen 1080 high.
constexpr float RAISED = 210, // the middle of a raised card
    LEAVE_HAND = 60,          // a card has to go up at least this far from where it was taken
    PULL_BACK = 150;          // a card that is pulled this far below the fight returns to the hand
constexpr float TAP_DISTANCE = 25;

void movePointer(float x, float y) {
    InputHelper::mX = int(x);
    InputHelper::mY = int(y);
    InputHelper::movePointerTo(InputHelper::mX, InputHelper::mY);
}

void play(const char* sound) { Services::sound->play(sound); }

// A card aims from mid-screen, or from nearer the climber where it would hide a monster and its health. With
// no room between them, it shrinks to below their feet.
void placeForAiming(AbstractCard& card, const AbstractCreature& climber) {
    const float middle = float(Settings::screenWidth) / 2, half = AbstractCard::CARD_WIDTH() / 2;
    float x = middle;
    for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
        if (!monster->isGoneFromFight()) x = std::min(x, monster->hitbox.x - 1.2f * half);
    const bool hasRoom = x - half > climber.hitbox.x + climber.hitbox.width;
    card.targetX = hasRoom ? x : middle;
    card.targetY = (hasRoom ? 260 : 120) * Settings::scale;
    card.targetDrawScale = hasRoom ? 1 : 0.64f;
}

} // namespace

void HandInput::handleCardTargeting() {
    const GameActionManager& actions = *AbstractDungeon::actionManager;
    player.hoverStartTimer = std::max(player.hoverStartTimer - engine::Engine::graphics->frameDelta(), -1.0f);
    if (player.endTurnQueued) { // the cards that wait are played first
        if (!actions.cardQueue.empty() || actions.hasControl) return;
        player.endTurnQueued = false;
        player.isEndingTurn = true;
        return;
    }
    if (player.viewingRelics || AbstractDungeon::topPanel->hasFocus()) return;

    const bool isTaken = player.hoveredCard && !player.hand.holdsCard(player.hoveredCard.get());
    if (isTaken) lowerCard();
    followPointer();
    if (!player.isDraggingCard) raiseCardUnderPointer();
    if (actions.turnHasEnded) return;
    keepFocus();
    if (InputHelper::justClickedLeft) pressCard();
    if (player.isDraggingCard) moveHeldCard();
    if (player.isDraggingCard && InputHelper::justReleasedClickLeft) dropCard();
    readKeys();
}

void HandInput::followPointer() {
    const MonsterGroup& group = *AbstractDungeon::monstersInRoom();
    for (const auto& monster : group.monsters) monster->hitbox.update();
    player.hoveredMonster = group.targetAtPointer(dropLine);
    // After the tap that raised a card, the pointer counts for nothing until it moves or is pressed again.
    const bool isPointing = !waitsForTap || isCarried || hasBeenInFight || InputHelper::isMouseDown;
    const auto y = float(InputHelper::mY);
    // A card taken by its top moves dropLine up, perhaps above a low monster.
    const bool isOnMonster = player.hoveredMonster && (y > dropLine || hasPointerMoved());
    const bool isInTheAir = y > dropLine && y < Settings::cardTargetingLimitY; // above it: potions and relics
    player.isHoveringDropZone = player.isDraggingCard && isPointing && (isOnMonster || isInTheAir);
}

void HandInput::browse() {
    if (CInputHelper::isPileViewBlocked()) return;
    raiseCardUnderPointer();
    keepFocus();
    const int step = CInputHelper::rightPressed() - CInputHelper::leftPressed();
    if (step != 0 && !player.inspectMode) focusCard(step);
}

// ---- raised

void HandInput::raiseCardUnderPointer() {
    if (isFocused) followFocus();
    if (player.hoveredCard && !player.hoveredCard->isPointerOver(1)) lowerCard();
    if (!player.hoveredCard) {
        if (AbstractCard* card = player.hand.hoveredCard()) raiseCard(card);
        return;
    }
    player.hoveredCard->drawScale = player.hoveredCard->targetDrawScale = 1; // layoutHand may have shrunk it
    readCard();
}

void HandInput::readCard() {
    // `update` would ignore hasty presses, but a quick player knows what takes a played card's place.
    Hitbox& box = player.hoveredCard->hitbox;
    box.updateAt(box.x, box.y);
    player.hoveredCard->followHover();
}

void HandInput::raiseCard(AbstractCard* card) {
    player.hoveredCard = card;
    card->hoverLockTimer = 0;
    card->currentY = card->targetY = RAISED * Settings::scale;
    card->drawScale = card->targetDrawScale = 1;
    card->setAngle(0, true);
    player.hand.spreadAroundHovered(card);
    const std::vector<AbstractCard*> cards = cardsWithinReach(player.hand);
    focusPlace = size_t(std::ranges::find(cards, card) - cards.begin());
}

void HandInput::lowerCard() {
    if (player.inSingleTargetMode) GameCursor::hidden = false;
    player.isDraggingCard = player.inSingleTargetMode = player.isHoveringDropZone = isFocused = false;
    for (const auto& orb : player.orbs) orb->hideEvokeValue();
    if (AbstractRelic* relic = player.findRelic("Necronomicon")) relic->stopGlowPulse();
    if (const Ref<AbstractCard> card = std::exchange(player.hoveredCard, nullptr)) {
        player.hand.refreshGlow();
        card->clearHoverFlags();
        card->unhoverScaleDown();
        card->hoverLockTimer = 0.25f; // or it would rise again at once
    }
    player.hand.layoutHand();
}

void HandInput::releaseCard() {
    lowerCard();
    player.hoveredMonster = nullptr;
    InputHelper::justClickedLeft = InputHelper::justReleasedClickLeft = InputHelper::isMouseDown = false;
}

void HandInput::markTurnEnding() {
    if (!Settings::isControllerMode) return;
    // Otherwise a retained card would rise again and hide the fight.
    if (player.hoveredCard) InputHelper::moveCursorAside();
    dropFocus();
}

void HandInput::dropFocus() {
    stopInspecting();
    releaseCard();
}

void HandInput::forgetCards() {
    GameCursor::hidden = false;
    player.hoveredCard = player.cardInUse = nullptr;
    player.hoveredMonster = nullptr;
    player.isDraggingCard = player.inSingleTargetMode = player.isHoveringDropZone = false;
    stopInspecting();
}

void HandInput::putBack(const char* sound) {
    releaseCard();
    InputHelper::moveCursorAside();
    play(sound);
}

// ---- held

void HandInput::holdCard(bool waits) {
    stopInspecting();
    player.isDraggingCard = true;
    waitsForTap = waits;
    isCarried = hasBeenInFight = isByKey = player.isHoveringDropZone = false;
    grabX = InputHelper::mX;
    grabY = InputHelper::mY;
    dropLine =
        std::max(FIGHT_BOTTOM, waits ? 0 : float(grabY) / Settings::scale + LEAVE_HAND) * Settings::scale;
}

void HandInput::pressCard() {
    // A card that was taken by its number may have risen between the pointer and the monster it rests on.
    const bool isAimed = isByKey && player.isHoveringDropZone && player.hoveredMonster;
    // Where a finger took a card that has made room for the monsters, a second tap puts it back.
    const bool isOnItsPlace = platform::TouchScreen::isFinger && waitsForTap && !player.isHoveringDropZone &&
                              std::hypot(float(InputHelper::mX - grabX), float(InputHelper::mY - grabY)) <
                                  AbstractCard::CARD_WIDTH() / 4;
    const bool isOnCard =
        !isAimed && player.hoveredCard && (isOnItsPlace || player.hoveredCard->isPointerOver(1));
    if (player.isDraggingCard && !player.isHoveringDropZone && !isOnCard) {
        lowerCard(); // the press may be on another card of the hand
        raiseCardUnderPointer();
    }
    const bool waited = player.isDraggingCard;
    if (!player.hoveredCard || (waited && (isCarried || !isOnCard)) || player.hoveredCard->waitsAside())
        return;
    InputHelper::justClickedLeft = false;
    if (!waited) play("CARD_OBTAIN");
    holdCard(false);
    isSecondTap = waited;
}

bool HandInput::hasPointerMoved() const {
    return std::hypot(float(InputHelper::mX - grabX), float(InputHelper::mY - grabY)) >
           TAP_DISTANCE * Settings::scale;
}

void HandInput::moveHeldCard() {
    AbstractCard& card = *player.hoveredCard;
    const float scale = Settings::scale;
    if (hasPointerMoved() && (!waitsForTap || !InputHelper::isMouseDown)) isCarried = true;
    if (InputHelper::justClickedRight) return putBack("UI_CLICK_2");
    if (hasBeenInFight && !player.hoveredMonster && float(InputHelper::mY) < dropLine - PULL_BACK * scale)
        return putBack("UI_CLICK_1");

    if (player.isHoveringDropZone && !hasBeenInFight) {
        if (!card.checkEnergy()) return rejectCard("CARD_REJECT");
        hasBeenInFight = true;
        card.flashInColor(Color::SKY);
        if (card.needsTarget()) {
            player.inSingleTargetMode = GameCursor::hidden = true;
            arrow.startAt(float(InputHelper::mX), float(InputHelper::mY));
            player.hand.layoutHand();
        }
    }
    if (hasBeenInFight) showEvokePreview(); // in each frame: laying out the hand hides the numbers

    // A finger can't point at a card without holding it. The tips go when it lifts: they would lie where the
    // next tap plays the card.
    const bool isRead =
        platform::TouchScreen::isFinger && InputHelper::isMouseDown && !isCarried && !hasBeenInFight;
    isRead ? readCard() : card.clearHoverFlags();

    card.setTargetAngle(0);
    card.targetDrawScale = 1;
    // A finger that has tapped an attack comes down next on the monster, which the raised card may hide.
    const bool waitsForTarget = waitsForTap && platform::TouchScreen::isFinger && card.needsTarget();
    if (player.inSingleTargetMode || waitsForTarget) {
        placeForAiming(card, player);
    } else if (isCarried) {
        card.targetX = float(InputHelper::mX);
        card.targetY = float(InputHelper::mY);
        card.targetDrawScale = 0.7f;
    } else {
        card.targetY = RAISED * scale;
    }
}

void HandInput::dropCard() {
    InputHelper::justReleasedClickLeft = false;
    if (player.isHoveringDropZone && (player.hoveredMonster || !player.inSingleTargetMode)) {
        playHeldCard();
    } else if (player.isHoveringDropZone) {
        waitsForTap ? play("UI_CLICK_1") : putBack("UI_CLICK_2"); // no monster is there
    } else if (waitsForTap || isSecondTap || hasPointerMoved() || InputHelper::wasHeld()) {
        putBack("CARD_OBTAIN");
    } else {
        holdCard(true);
    }
}

void HandInput::playHeldCard() {
    const Ref<AbstractCard> card = player.hoveredCard;
    AbstractMonster* target = player.hoveredMonster;
    if (!card->needsTarget()) target = nullptr;
    if (!card->checkUsable(&player, target)) return rejectCard(nullptr);
    if (target) player.turnTo(*target);
    AbstractDungeon::actionManager->enqueueCardPlay({card, target});
    player.hoverStartTimer = 1;
    releaseCard();
    InputHelper::moveCursorAside();
}

void HandInput::rejectCard(const char* sound) {
    const AbstractCard& card = *player.hoveredCard;
    if (!card.unplayableReason.empty()) player.think(card.unplayableReason);
    if (EnergyPanel::totalCount < card.costForTurn && !TipTracker::isRetired("ENERGY_USE_TIP") &&
        TipTracker::energyUseCount++ > 0) {
        const auto& tip = LocalizedStrings::getTutorialStrings("Player Tips");
        FtueTip::open(FtueTip::TipType::ENERGY, tip.LABEL[1], tip.TEXT[1], 330 * Settings::scale,
                      400 * Settings::yScale); // above the energy, on a high screen too
        TipTracker::retireTip("ENERGY_USE_TIP");
    }
    releaseCard();
    InputHelper::moveCursorAside();
    if (sound) play(sound);
}

void HandInput::showEvokePreview() const {
    const AbstractCard& card = *player.hoveredCard;
    if (!card.showEvokeValue) return;
    int asked = card.showEvokeOrbCount;
    if (card.cost == CardRow::X) {
        const int x = XCostAction::withRelic(EnergyPanel::totalCount + card.upgraded);
        if (x == 0) return;
        if (asked > 0) asked = x;
    }
    const int freePlaces = int(player.orbs.size()) - player.countFilledOrbs();
    const int count =
        asked == 0 ? int(player.orbs.size()) : std::clamp(asked - freePlaces, 0, int(player.orbs.size()));
    for (int i = 0; i < count; ++i) player.orbs[i]->showEvokeValue();
}

// ---- keys and controllers

void HandInput::readKeys() {
    using Pad = CInputActionSet;
    if (AbstractCard* card = getCardForPressedHotkey(player.hand)) {
        const bool isHeld = player.isDraggingCard && player.hoveredCard == card;
        if (player.isDraggingCard) play("UI_CLICK_2");
        lowerCard();
        if (!isHeld) {
            raiseCard(card);
            holdCard(true);
            isByKey = true;
            if (Settings::isControllerMode)
                takeIntoFight(); // a controller has no pointer to lead the card
            else
                card->flashInColor(Color::SKY); // or the card would look as if it were only pointed at
        }
        return;
    }
    if (player.inspectMode) return;

    const int step = CInputHelper::rightPressed() - CInputHelper::leftPressed();
    if (!player.isDraggingCard) {
        if (step != 0) {
            focusCard(step);
        } else if (Pad::select.wasJustPressed() && player.hoveredCard && !player.hoveredCard->waitsAside()) {
            holdCard(true);
            takeIntoFight();
        }
    } else if (InputActionSet::dropCard.wasJustPressed() || Pad::cancel.wasJustPressed()) {
        focusOn(player.hoveredCard.get());
    } else if (Pad::select.wasJustPressed()) {
        player.isHoveringDropZone ? dropCard() : takeIntoFight();
    } else if (step != 0 && player.hoveredCard->needsTarget()) {
        takeIntoFight(step);
    }
}

void HandInput::takeIntoFight(int step) {
    isCarried = true;
    if (player.hoveredCard->needsTarget())
        focusTarget(step);
    else
        movePointer(float(Settings::screenWidth) / 2, float(Settings::screenHeight) / 2);
}

void HandInput::keepFocus() {
    const std::vector<AbstractCard*> cards = cardsWithinReach(player.hand);
    if (!Settings::isControllerMode || player.inspectMode || player.hoveredCard || cards.empty()) return;
    AbstractCard* const card = cards[std::min(focusPlace, cards.size() - 1)];
    const bool hasArrived = std::abs(card->currentX - card->targetX) < 400 * Settings::scale;
    if (hasArrived) focusOn(card);
}

void HandInput::focusCard(int step) {
    const std::vector<AbstractCard*> cards = cardsWithinReach(player.hand);
    const int count = int(cards.size());
    if (count == 0) return;
    const auto place = std::ranges::find(cards, player.hoveredCard.get());
    const int start = place != cards.end() ? int(place - cards.begin()) : step > 0 ? -1 : count;
    focusOn(cards[size_t((start + step + count) % count)]);
}

void HandInput::focusOn(AbstractCard* card) {
    lowerCard();
    raiseCard(card);
    isFocused = true;
    focusX = InputHelper::mX;
    focusY = InputHelper::mY;
    followFocus();
}

// The pointer goes with the focused card, until somebody moves it.
void HandInput::followFocus() {
    isFocused = player.hoveredCard && focusX == InputHelper::mX && focusY == InputHelper::mY &&
                !InputHelper::justClickedLeft;
    if (!isFocused) return;
    movePointer(player.hoveredCard->currentX, player.hoveredCard->currentY);
    focusX = InputHelper::mX;
    focusY = InputHelper::mY;
}

void HandInput::focusTarget(int step) {
    AbstractMonster* const next =
        AbstractDungeon::monstersInRoom()->targetBeside(player.hoveredMonster, step);
    if (!next) return;
    player.hoveredMonster = next;
    movePointer(next->hitbox.cX, next->hitbox.cY);
}

AbstractCard* HandInput::getCardForPressedHotkey(const CardGroup& hand) {
    for (size_t i = 0; AbstractCard* const card : cardsWithHotkey(hand))
        if (InputActionSet::cardHotkeys[i++].wasJustPressed()) return card;
    return nullptr;
}

std::vector<AbstractCard*> HandInput::cardsWithHotkey(const CardGroup& hand) {
    std::vector<AbstractCard*> cards = cardsWithinReach(hand);
    cards.resize(std::min(cards.size(), InputActionSet::cardHotkeys.size()));
    return cards;
}

std::vector<AbstractCard*> HandInput::cardsWithinReach(const CardGroup& hand) {
    std::vector<AbstractCard*> cards;
    for (const auto& card : hand.cards)
        if (!card->waitsAside()) cards.push_back(card.get());
    return cards;
}

} // namespace quillmarn
