#include "game/run/screens/views/MasterDeckViewScreen.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/GameCursor.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/expectCards.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/Characters.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/ui/DynamicBanner.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

static const Texts& texts() { return LocalizedStrings::getUIStrings("MasterDeckViewScreen").TEXT; }

void MasterDeckViewScreen::open() {
    becomeCurrent(CurrentScreen::MASTER_DECK_VIEW);
    Services::sound->play("DECK_OPEN");
    Dungeon::dynamicBanner->hide();
    coverRoom();
    showCancelButton(texts()[1]);
    sortHeader.dropFocus();
    grid.show(sortedDeck().cards);
}

void MasterDeckViewScreen::onClose() {
    hideCancelButton();
    RunScreen::onClose();
    grid.clear();
}

CardGroup MasterDeckViewScreen::sortedDeck() const {
    CardGroup cards(CardGroupType::UNSPECIFIED);
    cards.cards = Dungeon::player->masterDeck.cards;
    sortHeader.sort(cards);
    return cards;
}

void MasterDeckViewScreen::update() {
    // A card may just have arrived.
    const bool hasGrown = grid.cards.cardCount() != Dungeon::player->masterDeck.cardCount();
    if (sortHeader.update(grid) || hasGrown) grid.rearrange(sortedDeck().cards);
    AbstractCard* tapped = grid.update(!sortHeader.hasFocus());
    if (const AbstractCard* const hovered = grid.hoveredCard()) {
        Services::cursor.changeType(CursorType::INSPECT);
        expectEnlarged(*hovered);
    }
    if (tapped) LargeViews::cardPopup->openInGroup(tapped, Dungeon::player->masterDeck);
}

void MasterDeckViewScreen::render(SpriteBatch& batch) {
    drawHeaderBar(batch, sortHeader.y(), Dungeon::player->character.cardColor);
    sortHeader.render(batch);
    grid.render(batch, texts()[0]);
}

} // namespace quillmarn
