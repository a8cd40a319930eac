#include "game/menus/compendium/CardLibraryScreen.h"

#include "game/base/core/Services.h"
#include "game/base/drawing/RunPages.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/GameCursor.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/cards/expectCards.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

static int columnsThatFit() { return std::max(int(onScreenX(1) / scaled(345)), 1); }

CardLibraryScreen::CardLibraryScreen()
    : MenuScreen(LocalizedStrings::getUIStrings("CardLibraryScreen").TEXT[0]),
      grid(
          {.columns = columnsThatFit(), .top = 70, .headroom = 156, .hasHeader = true, .hasCaption = false}) {
    logRun("Initializing card library screen.");
    RunPages::expect();
    for (const CardColor color : {CardColor::RED, CardColor::GREEN, CardColor::BLUE, CardColor::PURPLE})
        expectCardsOf(color);
    sortHeader.neighbour = &colorBar.viewUpgrade.hitbox;
}

CardLibraryScreen::~CardLibraryScreen() { AbstractCard::showUpgrades = false; }

void CardLibraryScreen::open() {
    MenuScreen::open();
    if (Settings::isDebug)
        for (const auto& [hash, card] : CardLibrary::cards) UnlockTracker::noteCardSeen(card->cardId);
    AbstractCard::showUpgrades = false;
    sortHeader.dropFocus();
    showTab();
}

void CardLibraryScreen::showTab() {
    CardGroup cards(CardGroupType::UNSPECIFIED);
    for (const auto& [hash, card] : CardLibrary::cards) {
        if (card->color != colorBar.curTab) continue;
        const Ref<AbstractCard>& copy = cards.cards.emplace_back(card->freshCopy());
        copy->isSeen = UnlockTracker::cardWasSeen(card->cardId);
        if (UnlockTracker::cardIsLocked(card->cardId)) copy->markLocked();
    }
    CardLibSortHeader::sortByDefault(cards);
    sortHeader.reset();
    grid.show(cards.cards, CardGrid::GROWING);
}

void CardLibraryScreen::update() {
    if (updateCancelButton()) {
        AbstractCard::showUpgrades = false;
        return grid.clear();
    }
    if (sortHeader.update(grid)) {
        sortHeader.sort(grid.cards);
        grid.rearrange(grid.cards.cards, true);
    }
    if (colorBar.update(sortHeader.y())) showTab();
    AbstractCard* tapped = grid.update(!sortHeader.hasFocus());
    if (const AbstractCard* const hovered = grid.hoveredCard()) {
        Services::cursor.changeType(CursorType::INSPECT);
        expectEnlarged(*hovered);
    }
    if (tapped) LargeViews::cardPopup->openInGroup(tapped, grid.cards);
}

void CardLibraryScreen::render(SpriteBatch& batch) {
    colorBar.render(batch);
    sortHeader.render(batch);
    grid.render(batch);
    cancelButton.render(batch);
}

} // namespace quillmarn
