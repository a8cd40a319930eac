#include "game/run/screens/select/GridCardSelectScreen.h"

#include <algorithm>

#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

GridCardSelectScreen::GridCardSelectScreen() : confirmButton(CInputActionSet::proceed) {}
GridCardSelectScreen::~GridCardSelectScreen() = default;

// ---- open

void GridCardSelectScreen::open(const CardGroup& group, int newCount, std::string newTip, bool upgrade,
                                bool transform, bool canCancel, bool purge) {
    forUpgrade = upgrade;
    forTransform = transform;
    forPurge = purge;
    // Who chooses what he is given cannot go without it.
    const bool isOffer = !upgrade && !transform && !purge;
    mayCancel = canCancel && (!isOffer || AbstractDungeon::previousScreen == CurrentScreen::SHOP);
    anyNumber = isConfirmationGrid = false;
    begin(group, newCount, std::move(newTip));
}

void GridCardSelectScreen::openSimple(const CardGroup& group, int newCount, std::string newTip,
                                      bool upgrade) {
    open(group, newCount, std::move(newTip), upgrade, false, true, false);
}

void GridCardSelectScreen::openForAnyNumber(const CardGroup& group, int newCount, bool upToCount,
                                            std::string newTip) {
    forUpgrade = forTransform = forPurge = mayCancel = isConfirmationGrid = false;
    anyNumber = upToCount;
    begin(group, newCount, std::move(newTip));
}

void GridCardSelectScreen::openForConfirmation(const CardGroup& group, std::string newTip) {
    forUpgrade = forTransform = forPurge = mayCancel = anyNumber = false;
    isConfirmationGrid = true;
    begin(group, 0, std::move(newTip));
}

void GridCardSelectScreen::begin(const CardGroup& group, int newCount, std::string newTip) {
    chosenCards.clear();
    if (group.isEmpty()) return; // there is nothing to ask
    count = std::min(newCount, group.cardCount());
    tip = std::move(newTip);
    confirmScreenUp = false;
    previewCard = nullptr;
    confirmButton.hideAtOnce();
    peekButton.hideAtOnce();

    becomeCurrent(CurrentScreen::GRID);
    grid.show(group);
    reopen();
}

void GridCardSelectScreen::reopen() {
    coverRoom(0.75f);
    if (AbstractDungeon::inCombat()) peekButton.show();
    showButtons();
}

void GridCardSelectScreen::onRoomLeft() {
    chosenCards.clear();
    previewCard = nullptr;
}

void GridCardSelectScreen::showButtons() {
    const bool isConfirming = confirmScreenUp || isConfirmationGrid || anyNumber;
    isConfirming ? confirmButton.showButton() : confirmButton.hideButton();
    CancelButton& cancelButton = *AbstractDungeon::overlayMenu->cancelButton;
    if (confirmScreenUp || mayCancel)
        cancelButton.showButton(LocalizedStrings::getUIStrings("Cancel Button").TEXT[0]);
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
        if (previewCard) previewCard->frameUpdate();
    } else if (AbstractCard* card = grid.update(); card && !isConfirmationGrid) {
        tap(*card);
    }
    if (isConfirmed) close();
}

void GridCardSelectScreen::tap(AbstractCard& card) {
    if (std::erase(chosenCards, &card) > 0) {
        card.stopGlow();
        return;
    }
    if (int(chosenCards.size()) == count) return;
    chosenCards.emplace_back(&card);
    card.startGlow();
    if (int(chosenCards.size()) < count || anyNumber) return;
    if (forUpgrade || forTransform || forPurge)
        showConsequence();
    else
        close();
}

// The chosen cards come to the middle, and beside a single one stands what it becomes.
void GridCardSelectScreen::showConsequence() {
    confirmScreenUp = true;
    if (count == 1 && !forPurge) {
        previewCard = chosenCards.front()->copyWithStats();
        if (forUpgrade) {
            previewCard->applyUpgrade();
            previewCard->showUpgradedValues();
        } else {
            previewCard->faceDown = true; // nobody knows
        }
    }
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
    showButtons();
}

void GridCardSelectScreen::cancel() {
    if (confirmScreenUp) return backToGrid();
    for (const auto& card : chosenCards) card->stopGlow();
    chosenCards.clear();
    forget();
}

void GridCardSelectScreen::backToGrid() {
    confirmScreenUp = false;
    previewCard = nullptr;
    for (const auto& card : chosenCards) card->targetDrawScale = 0.75f;
    chosenCards.clear();
    showButtons();
}

void GridCardSelectScreen::close() {
    if (isConfirmationGrid) {
        for (const auto& card : grid.cards.cards)
            showTopEffect(make<FastCardObtainEffect>(card.get(), card->currentX, card->currentY));
    }
    forget();
}

void GridCardSelectScreen::forget() {
    for (const auto& card : grid.cards.cards) {
        card->stopGlow();
        card->unhoverScaleDown();
    }
    grid.clear();
    previewCard = nullptr;
    confirmScreenUp = PeekButton::isPeeking = false;
    confirmButton.hideAtOnce();
    AbstractDungeon::overlayMenu->cancelButton->hideButton();
    AbstractDungeon::closeCurrentScreen();
}

// ---- render

void GridCardSelectScreen::render(SpriteBatch& batch) {
    peekButton.render(batch);
    if (PeekButton::isPeeking) return;
    grid.render(batch);
    if (confirmScreenUp) renderConsequence(batch);
    confirmButton.render(batch);
    FontHelper::drawScreenHint(batch, tip, 96 * Settings::scale, Settings::CREAM_COLOR);
}

void GridCardSelectScreen::renderConsequence(SpriteBatch& batch) {
    const auto width = float(Settings::screenWidth), height = float(Settings::screenHeight);
    coverScreen(batch, {0, 0, 0, 0.8f});
    for (const auto& card : chosenCards) card->renderPlain(batch);
    if (!previewCard) return;
    previewCard->renderPlain(batch);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, ImageMaster::CAMPFIRE_UPGRADE_ARROW, width / 2, height / 2);
}

} // namespace quillmarn
