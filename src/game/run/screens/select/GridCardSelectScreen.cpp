#include "game/run/screens/select/GridCardSelectScreen.h"

#include <algorithm>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/buttons/RewardButtons.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

GridCardSelectScreen::GridCardSelectScreen() = default;
GridCardSelectScreen::~GridCardSelectScreen() = default;

// ---- open

void GridCardSelectScreen::open(CardQuestion newQuestion, CardAnswer then) {
    chosenCards.clear();
    if (newQuestion.cards.empty() || newQuestion.count <= 0) {
        if (then) then({});
        return;
    }
    question = std::move(newQuestion);
    question.count = std::min(question.count, int(question.cards.size()));
    answer = std::move(then);
    confirmScreenUp = false;
    previewCard = nullptr;
    confirmButton.hideAtOnce();
    peekButton.hideAtOnce();

    becomeCurrent(CurrentScreen::GRID);
    grid.layout.headroom = isGift() ? 100 : 0; // for the gift's title
    grid.layout.guard = isTakenAtOnce() ? Hitbox::Guard::OFFER : Hitbox::Guard::BUTTON;
    grid.show(question.cards);
    reopen();
}

bool GridCardSelectScreen::isFree() const {
    using enum CurrentScreen;
    const CurrentScreen screen = AbstractDungeon::screen;
    return screen != GRID && screen != FTUE && AbstractDungeon::previousScreen != GRID &&
           !AbstractDungeon::isFadingOut;
}

void GridCardSelectScreen::reopen() {
    coverRoom(0.75f);
    peekButton.show();
    if (isGift()) AbstractDungeon::dynamicBanner->appearAt(question.prompt, onScreenY(1) - scaled(250));
    grid.rearrange(question.cards); // the view of the deck may have moved these very cards
    if (confirmScreenUp) placeConsequence();
    showButtons();
}

void GridCardSelectScreen::onRoomLeft() {
    CardQuestionScreen::onRoomLeft();
    chosenCards.clear();
    previewCard = nullptr;
}

void GridCardSelectScreen::showButtons() {
    const bool isConfirming = confirmScreenUp || isGift() || asksForMany();
    isConfirming ? confirmButton.showButton() : confirmButton.hideButton();
    const bool refuses = question.orNone && chosenCards.empty();
    confirmButton.hitbox.guard = refuses ? Hitbox::Guard::REFUSAL : Hitbox::Guard::BUTTON;
    confirmButton.isDisabled = asksForMany() && !question.isAnsweredBy(int(chosenCards.size()));
    CancelButton& cancelButton = *AbstractDungeon::overlayMenu->cancelButton;
    if (confirmScreenUp || question.canCancel)
        cancelButton.showButton();
    else if (question.maySkip)
        showSkip(cancelButton);
    else
        cancelButton.hideButton();
}

// ---- update

void GridCardSelectScreen::update() {
    peekButton.update();
    if (PeekButton::isPeeking) return;
    const bool isConfirmed = confirmButton.update();
    if (confirmScreenUp) {
        for (const auto& card : chosenCards) card->frameUpdate();
        if (previewCard && question.purpose == CardQuestion::TRANSFORM && (guessTimer -= frameTime()) <= 0)
            changeGuess();
        if (previewCard) previewCard->frameUpdate();
    } else if (AbstractCard* card = grid.update(); card && !isGift()) {
        if (!isTakenAtOnce() || !InputHelper::hasRested()) tap(*card);
    }
    if (isConfirmed) confirm();
}

void GridCardSelectScreen::tap(AbstractCard& card) {
    if (std::erase(chosenCards, &card) > 0) {
        card.stopGlow();
        return showButtons();
    }
    if (int(chosenCards.size()) == question.count) return;
    chosenCards.emplace_back(&card);
    card.startGlow();
    showButtons();
    if (int(chosenCards.size()) < question.count || asksForMany()) return;
    if (question.purpose != CardQuestion::TAKE) return showConsequence();
    InputHelper::expectNeedlessConfirm(confirmButton.hitbox);
    confirm();
}

// The chosen cards come to the middle, and beside a single card stands what it becomes.
void GridCardSelectScreen::showConsequence() {
    confirmScreenUp = true;
    if (question.count == 1 && question.purpose != CardQuestion::REMOVE) {
        previewCard = chosenCards.front()->copyWithStats();
        if (question.purpose == CardQuestion::UPGRADE) {
            previewCard->applyUpgrade();
            previewCard->showUpgradedValues();
        }
        guessTimer = 0;
    }
    placeConsequence();
    showButtons();
}

void GridCardSelectScreen::placeConsequence() {
    std::vector<AbstractCard*> row;
    for (const auto& card : chosenCards) row.push_back(card.get());
    if (previewCard) row.push_back(previewCard.get());
    const float middle = float(Settings::screenWidth) / 2, places = float(row.size());
    const float step = std::min((previewCard ? 560 : 360) * Settings::scale, 1.6f * middle / places);
    for (int i = 0; AbstractCard * card : row) {
        card->unhoverScaleDown();
        card->stopGlow();
        card->targetX = middle + (float(i++) - (places - 1) / 2) * step;
        card->targetY = float(Settings::screenHeight) / 2;
        card->targetDrawScale = 1;
    }
    if (previewCard) {
        previewCard->currentX = previewCard->targetX;
        previewCard->currentY = previewCard->targetY;
        previewCard->drawScale = 0.1f;
    }
}

// Shows another card that the chosen one might become.
void GridCardSelectScreen::changeGuess() {
    guessTimer = 0.4f;
    const Ref<AbstractCard> guess = AbstractDungeon::transformedCopyUnseeded(*chosenCards.front());
    if (!guess) return;
    guess->currentX = guess->targetX = previewCard->targetX;
    guess->currentY = guess->targetY = previewCard->targetY;
    guess->drawScale = previewCard->drawScale;
    guess->targetDrawScale = 1;
    guess->darken(true);
    previewCard = guess;
}

void GridCardSelectScreen::cancel() {
    if (confirmScreenUp) return backToGrid();
    chosenCards.clear();
    AbstractDungeon::closeCurrentScreen();
}

void GridCardSelectScreen::backToGrid() {
    confirmScreenUp = false;
    previewCard = nullptr;
    chosenCards.pop_back(); // the card whose tap has led here
    for (const auto& card : chosenCards) card->startGlow();
    for (const auto& card : question.cards) card->targetDrawScale = 0.75f;
    showButtons();
}

void GridCardSelectScreen::confirm() {
    if (isGift()) {
        chosenCards = question.cards;
        for (const auto& card : chosenCards)
            showTopEffect(make<FastCardObtainEffect>(card, card->currentX, card->currentY));
    }
    AbstractDungeon::closeCurrentScreen();
}

void GridCardSelectScreen::onClose() {
    for (const auto& card : grid.cards.cards) {
        card->stopGlow();
        card->unhoverScaleDown();
    }
    grid.clear();
    previewCard = nullptr;
    confirmScreenUp = false;
    confirmButton.hideAtOnce();
    hideCancelButton();
    AbstractDungeon::dynamicBanner->hide();
    const bool areRewardsLeft = !AbstractDungeon::combatRewardScreen->rewards.empty();
    if (areRewardsLeft && AbstractDungeon::previousScreen == CurrentScreen::NULL_SCREEN)
        AbstractDungeon::previousScreen = CurrentScreen::COMBAT_REWARD;
    RunScreen::onClose();
}

// ---- render

void GridCardSelectScreen::render(SpriteBatch& batch) {
    if (!PeekButton::isPeeking) {
        if (confirmScreenUp)
            renderConsequence(batch);
        else if (isGift())
            grid.render(batch);
        else
            grid.render(batch, question.prompt, question.countText(int(chosenCards.size())));
        confirmButton.render(batch);
    }
    peekButton.render(batch);
}

void GridCardSelectScreen::renderConsequence(SpriteBatch& batch) {
    coverScreen(batch, {0, 0, 0, 0.4f});
    FontHelper::drawScreenHint(batch, question.changeText(), scaled(56), Settings::CREAM_COLOR);
    for (const auto& card : chosenCards) card->renderPlain(batch);
    if (!previewCard) return;
    previewCard->renderPlain(batch);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, Images::CAMPFIRE_UPGRADE_ARROW, onScreenX(0.5f), onScreenY(0.5f));
    if (question.purpose == CardQuestion::TRANSFORM)
        return FontHelper::drawTextCentered(batch, FontHelper::dungeonTitleFont, "?", previewCard->currentX,
                                            previewCard->currentY, Settings::GOLD_COLOR);
    // The grid has explained the words that the card had before.
    std::vector<std::string> newWords = previewCard->tipKeywords();
    for (const std::string& word : chosenCards.front()->tipKeywords()) std::erase(newWords, word);
    if (!newWords.empty()) // even an empty request would keep a relic from showing its tip
        TipHelper::renderTipForCard(previewCard->currentX, previewCard->currentY, newWords);
}

} // namespace quillmarn
