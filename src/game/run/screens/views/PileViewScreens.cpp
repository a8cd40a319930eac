#include "game/run/screens/views/PileViewScreens.h"

#include <tuple>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/panels/PilePanel.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

namespace {

constexpr Color TITLE{0xFFEDA7FF};

bool seesOrder() { return Dungeon::player->holdsRelic("Frozen Eye"); }

// The pile's own cards stay where and as they are: some may be flying, or on offer in a screen below.
CardGroup copiesOf(const CardGroup& pile) {
    CardGroup copies(CardGroupType::UNSPECIFIED);
    for (const auto& card : pile.cards) copies.cards.push_back(card->copyWithStats());
    return copies;
}

// From the top down for a player who may see the pile's order; else sorted, which gives nothing of it away.
CardGroup topFirstOrSorted(const CardGroup& pile) {
    CardGroup cards = copiesOf(pile);
    std::ranges::reverse(cards.cards);
    if (seesOrder()) return cards;
    std::ranges::stable_sort(cards.cards, {}, [](const auto& card) {
        return std::tuple(card->costForTurn, card->baseDamage, card->baseBlock, card->baseMagicNumber,
                          card->isBottled(), card->freeToPlayOnce, card->isCostModified);
    });
    cards.sortByName(true);
    cards.sortByRarityStatusLast(true);
    return cards;
}

// Draws a sign that hangs beside the pile, whose panel stays in sight.
void drawSign(SpriteBatch& batch, const TextureRef& sign, float edgeX, float inwards,
              const std::string& title, PilePanel& panel) {
    batch.setTint(Color::WHITE);
    batch.drawTextureRect(sign, edgeX + scaled(inwards > 0 ? 0 : -480), 0, scaled(480), scaled(128));
    FontHelper::drawTextCentered(batch, FontHelper::panelNameFont, title, edgeX + inwards * scaled(280),
                                 scaled(66), TITLE);
    panel.render(batch);
}

} // namespace

const std::string& PileViewScreen::text(int index) const {
    return LocalizedStrings::getUIStrings(textsId).TEXT[index];
}

void PileViewScreen::open() {
    becomeCurrent(id);
    Services::sound->play("DECK_OPEN");
    reopen();
    grid.show(cardsToShow().cards);
}

void PileViewScreen::reopen() {
    Dungeon::overlayMenu->showBlackScreen();
    showCancelButton(text(cancelText));
}

void PileViewScreen::onClose() {
    hideCancelButton();
    RunScreen::onClose();
}

void PileViewScreen::update() {
    if (!Dungeon::topPanel->hasFocus()) grid.update();
}

void PileViewScreen::render(SpriteBatch& batch) { grid.render(batch, text(0), note()); }

CardGroup DrawPileViewScreen::cardsToShow() const { return topFirstOrSorted(Dungeon::player->drawPile); }
std::string DrawPileViewScreen::note() const { return seesOrder() ? "" : text(1); }

void DrawPileViewScreen::render(SpriteBatch& batch) {
    PileViewScreen::render(batch);
    drawSign(batch, Images::COMBAT_COMBAT_DECK_BANNER, 0, 1, text(3), *Dungeon::overlayMenu->drawPilePanel);
}

CardGroup DiscardPileViewScreen::cardsToShow() const { return copiesOf(Dungeon::player->discardPile); }

void DiscardPileViewScreen::render(SpriteBatch& batch) {
    PileViewScreen::render(batch);
    drawSign(batch, Images::COMBAT_DISCARD_PILE_BANNER, onScreenX(1), -1, text(2),
             *Dungeon::overlayMenu->discardPilePanel);
}

CardGroup ExhaustPileViewScreen::cardsToShow() const {
    return topFirstOrSorted(Dungeon::player->exhaustPile);
}

} // namespace quillmarn
