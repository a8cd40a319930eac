#include "support/RandomMoves.h"

#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/CardRewardScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "game/run/screens/select/HandCardSelectScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"

namespace support {

using namespace quillmarn;

namespace {

AbstractMonster* firstMonster() {
    for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
        if (!monster->isGoneFromFight()) return monster.get();
    return nullptr;
}

} // namespace

bool gameWaitsForPlayer() {
    const GameActionManager& queue = *AbstractDungeon::actionManager;
    const AbstractPlayer& player = *AbstractDungeon::player;
    return queue.phase == GameActionManager::Phase::WAITING_ON_USER && queue.mainQueue.empty() &&
           queue.secondQueue.empty() && queue.cardQueue.empty() && queue.monsterQueue.empty() &&
           queue.monsterAttacksQueued && !queue.turnHasEnded && !player.endTurnQueued &&
           !player.isEndingTurn && AbstractRoom::combatStartDelay <= 0 &&
           !AbstractDungeon::monstersInRoom()->allNearlyDead();
}

bool RandomMoves::update() {
    if (AbstractDungeon::player->dead || !AbstractDungeon::inCombat()) return false;
    if (AbstractDungeon::isScreenUp)
        answer();
    else if (gameWaitsForPlayer())
        takeTurn();
    return true;
}

void RandomMoves::takeTurn() {
    AbstractPlayer& player = *AbstractDungeon::player;
    text << player.currentHp << '/' << player.block << " h" << player.hand.cardCount() << " d"
         << player.drawPile.cardCount() << " x" << player.exhaustPile.cardCount();
    for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters) text << ' ' << monster->currentHp;

    AbstractMonster* const target = firstMonster();
    std::vector<AbstractCard*> playable;
    for (const auto& card : player.hand.cards)
        if ((target || !card->needsTarget()) && card->checkUsable(&player, target))
            playable.push_back(card.get());
    if (playable.empty()) {
        text << " end\n";
        return AbstractDungeon::overlayMenu->endTurnButton->pressEndTurn(true);
    }
    AbstractCard* const card = playable[size_t(dice.nextInt(int(playable.size())))];
    text << ' ' << card->cardId << '\n';
    AbstractDungeon::actionManager->enqueueCardPlay({card, target});
}

// Picks one card, whichever screen asks.
void RandomMoves::answer() {
    CardGroup& hand = AbstractDungeon::player->hand;
    if (AbstractDungeon::screen == CurrentScreen::HAND_SELECT && !hand.isEmpty()) {
        const Ref<AbstractCard> card = hand.topCard();
        hand.takeOut(*card);
        AbstractDungeon::handCardSelectScreen->pickedCards.putOnTop(card);
    } else if (AbstractDungeon::screen == CurrentScreen::GRID) {
        GridCardSelectScreen& grid = *AbstractDungeon::gridSelectScreen;
        grid.chosenCards = {grid.shownCards().topCard()};
    } else if (AbstractDungeon::screen == CurrentScreen::CARD_REWARD) {
        return AbstractDungeon::cardRewardScreen->take(*AbstractDungeon::cardRewardScreen->cards.front());
    }
    AbstractDungeon::closeCurrentScreen();
}

} // namespace support
