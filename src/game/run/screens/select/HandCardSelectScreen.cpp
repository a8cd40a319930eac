#include "game/run/screens/select/HandCardSelectScreen.h"

#include <algorithm>

#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

namespace {

constexpr float ROW_Y = 668, PROMPT_Y = 884, COUNT_Y = 844; // at a screen height of 1080, below the relics
constexpr float CARD_SCALE = 0.62f, POINTED_AT_SCALE = 0.7f;

CardGroup& hand() { return AbstractDungeon::player->hand; }

// The upgraded card as it would read in the hand: some cards count what lies there, and themselves.
Ref<AbstractCard> upgradedInHand(const Ref<AbstractCard>& card) {
    const Ref<AbstractCard> copy = card->copyWithStats();
    copy->applyUpgrade();
    std::ranges::replace(hand().cards, card, copy);
    copy->showUpgradedValues(true);
    std::ranges::replace(hand().cards, copy, card);
    return copy;
}

std::string describeCount(int count, bool orFewer) {
    const Texts& texts = LocalizedStrings::getUIStrings("HandCardSelectScreen").TEXT;
    if (count >= HandCardSelectScreen::ALL) return texts[3];
    if (count == 1) return texts[orFewer ? 4 : 0];
    return fillIn(texts[orFewer ? 2 : 1], {{"n", count}});
}

} // namespace

HandCardSelectScreen::HandCardSelectScreen() = default;
HandCardSelectScreen::~HandCardSelectScreen() = default;

void HandCardSelectScreen::open(CardQuestion newQuestion, CardAnswer then) {
    becomeCurrent(CurrentScreen::HAND_SELECT);
    AbstractDungeon::player->handInput->markTurnEnding();
    question = std::move(newQuestion);
    answer = std::move(then);
    askedCount = describeCount(question.count, question.orFewer);
    question.count = std::min(question.count, hand().cardCount());
    pickedCards.emptyGroup();
    previewCard = nullptr;
    isPressed = false;
    handHitbox = Hitbox(0, 0, float(Settings::screenWidth), AbstractCard::CARD_HEIGHT());

    hand().refreshGlow();
    hand().layoutHand();
    confirmButton.hideAtOnce();
    peekButton.hideAtOnce();
    reopen();
}

void HandCardSelectScreen::reopen() {
    AbstractDungeon::overlayMenu->setBlackScreenTarget(0.75f);
    if (AbstractDungeon::inCombat()) peekButton.show();
    if (!confirmsItself()) confirmButton.showButton();
    handHitbox.guard = confirmsItself() ? Hitbox::Guard::OFFER : Hitbox::Guard::NONE;
    cardsMoved();
}

void HandCardSelectScreen::onClose() {
    RunScreen::onClose();
    AbstractDungeon::overlayMenu->showCombatPanels();
}

// ---- update

void HandCardSelectScreen::update() {
    peekButton.update();
    if (PeekButton::isPeeking) return;
    const bool isConfirmed = confirmButton.update();
    handHitbox.update();
    AbstractDungeon::player->handInput->browse();
    pickedCards.updateAll();
    for (const auto& card : pickedCards.cards) { // any larger, they would cover the words and the button
        card->hitbox.update();
        card->targetDrawScale = card->hitbox.hovered ? POINTED_AT_SCALE : CARD_SCALE;
    }
    if (previewCard) previewCard->frameUpdate();

    AbstractCard* const raised = AbstractDungeon::player->hoveredCard.get();
    if (InputHelper::justClickedLeft) isPressed = true, pressedCard = raised;
    // A finger that rests on the hand, or slides along it, reads the cards.
    const bool isReading = raised != pressedCard || InputHelper::hasRested();
    const bool isTapped = InputHelper::justReleasedClickLeft && std::exchange(isPressed, false) &&
                          !(confirmsItself() && isReading);
    // Only one of these happens in a frame, as each may close the screen.
    if (isConfirmed && !confirmButton.isDisabled)
        confirm();
    else if (isTapped)
        tap();
    else
        readKeys();
}

void HandCardSelectScreen::readKeys() {
    if (AbstractCard* card = HandInput::getCardForPressedHotkey(hand())) {
        if (!handHitbox.isPressedTooSoon()) pick(card);
    } else if (CInputActionSet::select.wasJustPressed()) {
        tap();
    } else if (CInputActionSet::cancel.wasJustPressed() && !pickedCards.isEmpty()) {
        giveBack(pickedCards.topCard());
    }
}

void HandCardSelectScreen::tap() {
    if (AbstractCard* card = AbstractDungeon::player->hoveredCard.get()) return pick(card);
    const auto& picked = pickedCards.cards;
    const auto place = std::ranges::find_if(picked, [](const auto& card) { return card->hitbox.hovered; });
    if (place != picked.end()) giveBack(place->get());
}

// ---- cards

void HandCardSelectScreen::pick(AbstractCard* card) {
    if (pickedCards.cardCount() == question.count) {
        if (question.count != 1) return;
        giveBack(pickedCards.topCard()); // the new card takes its place
    }
    const Ref<AbstractCard> picked = card;
    AbstractDungeon::player->releaseCard();
    if (question.purpose == CardQuestion::UPGRADE) previewCard = upgradedInHand(picked);
    std::erase(hand().cards, picked);
    picked->takeUp();
    picked->setAngle(0, false);
    pickedCards.putOnTop(card);
    cardsMoved();
    if (!confirmsItself()) return;
    InputHelper::expectNeedlessConfirm(confirmButton.hitbox);
    confirm();
}

bool HandCardSelectScreen::confirmsItself() const {
    return question.count == 1 && !question.orFewer && !question.orNone &&
           question.purpose == CardQuestion::TAKE && !Settings::handConfirmation;
}

void HandCardSelectScreen::giveBack(AbstractCard* card) {
    const Ref<AbstractCard> returned = card;
    std::erase(pickedCards.cards, returned);
    previewCard = nullptr;
    returned->unhoverScaleDown();
    hand().putOnTop(card);
    cardsMoved();
}

void HandCardSelectScreen::cardsMoved() {
    hand().layoutHand();
    const int picked = pickedCards.cardCount();
    countText = picked == 0 || question.count == 1 ? askedCount : question.countText(picked);
    confirmButton.isDisabled = !question.isAnsweredBy(picked);
    confirmButton.hitbox.guard = picked == 0 ? Hitbox::Guard::REFUSAL : Hitbox::Guard::BUTTON;

    std::vector<AbstractCard*> row;
    for (const auto& card : pickedCards.cards) row.push_back(card.get());
    if (previewCard) row.push_back(previewCard.get());
    const float width = float(Settings::screenWidth), places = float(row.size());
    const float step =
        std::min(CARD_SCALE * AbstractCard::CARD_WIDTH() + 20 * Settings::scale, 0.8f * width / places);
    for (int i = 0; AbstractCard * card : row) {
        card->targetX = width / 2 + (float(i++) - (places - 1) / 2) * step;
        card->targetY = ROW_Y * Settings::scale;
        card->targetDrawScale = CARD_SCALE;
    }
    if (previewCard) {
        previewCard->currentX = previewCard->targetX;
        previewCard->currentY = previewCard->targetY;
    }
}

void HandCardSelectScreen::confirm() {
    if (question.purpose == CardQuestion::TRANSFORM && pickedCards.cardCount() == 1)
        AbstractDungeon::transformCardUnseeded(*pickedCards.topCard());
    AbstractDungeon::player->releaseCard();
    for (const auto& card : pickedCards.cards) card->unhoverScaleDown();
    previewCard = nullptr;
    PeekButton::isPeeking = false;
    confirmButton.hideAtOnce();
    InputHelper::moveCursorAside();
    InputHelper::swallowInput(); // the fight goes on in this frame, and would take up a card for the same key
    AbstractDungeon::closeCurrentScreen();
}

// ---- render

void HandCardSelectScreen::render(SpriteBatch& batch) {
    peekButton.render(batch);
    if (PeekButton::isPeeking) return;
    AbstractDungeon::player->renderHandCards(batch); // over the dimming
    hand().renderAllHoverTips(batch);
    pickedCards.renderAll(batch);
    if (previewCard) previewCard->renderPlain(batch);
    confirmButton.render(batch);
    FontHelper::drawTextCentered(batch, FontHelper::menuBannerFont, question.prompt,
                                 float(Settings::screenWidth) / 2, PROMPT_Y * Settings::scale,
                                 Settings::CREAM_COLOR);
    FontHelper::drawTextCentered(batch, FontHelper::smallDialogOptionFont, countText,
                                 float(Settings::screenWidth) / 2, COUNT_Y * Settings::scale,
                                 Settings::LIGHT_YELLOW_COLOR);
}

} // namespace quillmarn
