#include "game/run/actions/GameActionManager.h"

#include <algorithm>

#include "game/run/CurrentRun.h"
#include "game/run/actions/AbstractGameAction.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/cardManip/CardEffects.h"

namespace quillmarn {

namespace {

// Takes a card that will not be played after all out of limbo, and shows it burn.
void burnInLimbo(AbstractCard* card) {
    CardGroup& limbo = AbstractDungeon::player->limbo;
    if (!limbo.holdsCard(card)) return;
    card->fadingOut = true;
    show<ExhaustCardEffect>(card);
    limbo.takeOut(*card);
}

bool isInAPile(const AbstractCard* card) {
    const AbstractPlayer& player = *AbstractDungeon::player;
    return player.hand.holdsCard(card) || player.drawPile.holdsCard(card) ||
           player.discardPile.holdsCard(card) || player.exhaustPile.holdsCard(card);
}

// The card goes where a played card goes, but does not count as played.
void putAwayUnplayed(AbstractCard* card) {
    card->dontTriggerOnUseCard = true;
    queueLast<UseCardAction>(card);
}

// A card of the hand that was waiting to be played goes back to its place there.
void rejoinHand(const AbstractCard& card) {
    CardGroup& hand = AbstractDungeon::player->hand;
    if (hand.holdsCard(&card)) hand.layoutHand();
}

// A card that left a pile to play itself goes where a played card goes, or it would be lost for the fight.
void giveUpPlay(const CardQueueItem& item) {
    AbstractCard* const card = item.card.get();
    rejoinHand(*card);
    burnInLimbo(card);
    if (item.autoplayCard && !card->purgeOnUse && !isInAPile(card)) putAwayUnplayed(card);
}

} // namespace

GameActionManager::GameActionManager() = default;
GameActionManager::~GameActionManager() = default;

// ---- queues

void enqueueLast(Ref<AbstractGameAction> action) {
    AbstractDungeon::actionManager->enqueueLast(std::move(action));
}
void enqueueFirst(Ref<AbstractGameAction> action) {
    AbstractDungeon::actionManager->enqueueFirst(std::move(action));
}

void GameActionManager::enqueueLast(Ref<AbstractGameAction> action) {
    if (AbstractDungeon::inCombat()) mainQueue.push_back(std::move(action));
}
void GameActionManager::enqueueFirst(Ref<AbstractGameAction> action) {
    if (AbstractDungeon::inCombat()) mainQueue.push_front(std::move(action));
}
void GameActionManager::enqueueFirstSecondary(Ref<AbstractGameAction> action) {
    if (AbstractDungeon::inCombat()) secondQueue.push_front(std::move(action));
}

// In front means right behind the play that is being served.
void GameActionManager::enqueueCardPlay(CardQueueItem item, bool inFront) {
    cardQueue.insert(inFront && !cardQueue.empty() ? cardQueue.begin() + 1 : cardQueue.end(), item);
}

void GameActionManager::dropQueuedCard(const AbstractCard& card) {
    const auto place = std::ranges::find_if(cardQueue, [&](const auto& item) { return item.card == &card; });
    if (place != cardQueue.end()) cardQueue.erase(place);
}

void GameActionManager::pruneAfterCombat() {
    std::erase_if(mainQueue, [](const auto& action) { return !action->survivesEndOfFight(); });
}

void GameActionManager::pruneCardQueue() {
    const AbstractPlayer& player = *AbstractDungeon::player;
    std::erase_if(cardQueue, [&](const auto& item) { return player.hand.holdsCard(item.card.get()); });
    for (const auto& card : player.limbo.cards) card->fadingOut = true;
}

void GameActionManager::abandonCardPlays() {
    for (const CardQueueItem& item : std::exchange(cardQueue, {}))
        if (item.card) giveUpPlay(item);
}

void GameActionManager::flushCardQueueToUse() {
    AbstractPlayer& player = *AbstractDungeon::player;
    for (const CardQueueItem& item : std::exchange(cardQueue, {})) {
        if (item.card) rejoinHand(*item.card);
        if (item.autoplayCard) putAwayUnplayed(item.card.get());
    }
    for (const auto& card : std::exchange(player.limbo.cards, {})) show<ExhaustCardEffect>(card);
    player.releaseCard();
    AbstractDungeon::overlayMenu->endTurnButton->pressEndTurn(true);
}

void GameActionManager::flushPendingIntoQueue() {
    for (const auto& action : std::exchange(pendingActions, {})) enqueueLast(action);
}

void GameActionManager::clearPending() { pendingActions.clear(); }

void GameActionManager::resetAll() {
    mainQueue.clear();
    secondQueue.clear();
    cardQueue.clear();
    monsterQueue.clear();
    currentAction = previousAction = nullptr;
    cardsPlayedThisCombat.clear();
    cardsPlayedThisTurn.clear();
    orbsChanneledThisCombat.clear();
    orbsChanneledThisTurn.clear();
    DrawCardAction::drawnCards.clear();
    stanceCounts.clear();
    mantraGainedThisCombat = 0;
    energyGainedThisCombat = damageReceivedThisCombat = damageReceivedThisTurn = hpLossThisCombat = 0;
    discardsThisTurn = 0;
    turn = 1;
    turnHasEnded = isHandPutAway = false;
    monsterAttacksQueued = true;
    phase = Phase::WAITING_ON_USER;
}

void GameActionManager::countDiscard(bool endOfTurn) {
    ++discardsThisTurn;
    if (endOfTurn || AbstractDungeon::actionManager->turnHasEnded) return;
    AbstractPlayer& player = *AbstractDungeon::player;
    player.notifyCardsOfDiscard();
    walk(player.relics, [](AbstractRelic& relic) { relic.reactToCardsDiscardedByPlayer(); });
}

// ---- a frame

void GameActionManager::frameUpdate() {
    if (phase == Phase::WAITING_ON_USER) return serviceNext();
    if (const Ref<AbstractGameAction> running = currentAction; running && !running->isDone)
        return running->frameUpdate();

    previousAction = std::exchange(currentAction, nullptr);
    serviceNext();
    if (!currentAction && !usingCard && AbstractDungeon::inCombat()) {
        phase = Phase::WAITING_ON_USER;
        refreshHand();
        hasControl = false;
    }
    usingCard = false;
}

// Runs when no action is under way: only then does the player read the cards.
void GameActionManager::refreshHand() const {
    CardGroup& hand = AbstractDungeon::player->hand;
    hand.layoutHand();
    hand.refreshAllValues();
    hand.refreshGlow();
    // End Turn lights up only now: what a card does may bring energy, and an empty hand a card.
    EndTurnButton& button = *AbstractDungeon::overlayMenu->endTurnButton;
    button.isGlowing = button.isEnabled && queueIsEmpty() &&
                       !AbstractDungeon::roomOfCurrentNode()->isBattleOver() && !hand.anyCardAffordable();
}

void GameActionManager::serviceNext() {
    if (!mainQueue.empty())
        start(mainQueue);
    else if (!secondQueue.empty())
        start(secondQueue);
    else if (!cardQueue.empty())
        serveCardQueue();
    else if (!monsterAttacksQueued)
        queueMonsterTurns();
    else if (!monsterQueue.empty())
        runMonsterTurn();
    else if (turnHasEnded)
        startNextPlayerTurn();
}

void GameActionManager::start(std::deque<Ref<AbstractGameAction>>& queue) {
    currentAction = queue.front();
    queue.pop_front();
    phase = Phase::EXECUTING_ACTIONS;
    hasControl = true;
    AbstractDungeon::overlayMenu->endTurnButton->isGlowing = false; // until `refreshHand` knows better
}

// ---- card plays

// The entry stays in front while it is served, so that plays queued meanwhile come behind it.
void GameActionManager::serveCardQueue() {
    usingCard = true;
    CardQueueItem item = cardQueue.front();
    AbstractPlayer& player = *AbstractDungeon::player;
    if (!item.card) {
        serveEndTurnItem();
        const auto place = std::ranges::find_if(cardQueue, [](const auto& each) { return !each.card; });
        if (place != cardQueue.end()) cardQueue.erase(place);
        return;
    }

    AbstractCard& card = *item.card;
    if (cardQueue.size() == 1 && item.isEndTurnAutoPlay) {
        if (AbstractRelic* top = player.findRelic("Unceasing Top")) top->suspendUntilTurnEnd();
    }
    card.isInAutoplay = item.autoplayCard;
    // A card that acts at the end of the turn is played even if it is unplayable, and nothing reacts to it.
    card.dontTriggerOnUseCard |= item.isEndTurnAutoPlay;
    if (item.randomTarget) item.monster = AbstractDungeon::monstersInRoom()->randomTarget();

    if (card.checkUsable(&player, item.monster.get()) || card.dontTriggerOnUseCard) {
        playCard(item);
    } else {
        burnInLimbo(&card);
        if (!card.unplayableReason.empty()) player.think(card.unplayableReason);
        if (card.isInAutoplay) putAwayUnplayed(&card);
    }
    dropQueuedCard(card);
    rejoinHand(card);
}

void GameActionManager::playCard(const CardQueueItem& item) {
    AbstractCard& card = *item.card;
    AbstractMonster* const target = item.monster.get();
    if (card.playsForFree()) card.freeToPlayOnce = true;
    card.energyOnUse = item.energyOnUse;
    card.ignoreEnergyOnUse = card.isInAutoplay || item.ignoreEnergyTotal;
    if (!card.dontTriggerOnUseCard) announceCardPlay(card, target);

    const auto isShiv = [](const auto& played) { return played->cardId == "Shiv"; };
    if (cardsPlayedThisTurn.size() == 25) UnlockTracker::grantAchievement("INFINITY");
    if (cardsPlayedThisTurn.size() >= 20) CurrentRun::combo = true;
    if (card.cardId == "Shiv" && std::ranges::count_if(cardsPlayedThisTurn, isShiv) >= 10)
        UnlockTracker::grantAchievement("NINJA");

    if (!card.needsTarget() || (target && (card.target != CardTarget::ENEMY || !target->isGoneFromFight()))) {
        AbstractDungeon::player->playQueuedCard(&card, target, item.energyOnUse);
        return;
    }
    giveUpPlay(item); // its target has gone
}

void GameActionManager::announceCardPlay(AbstractCard& card, AbstractMonster* target) {
    AbstractPlayer& player = *AbstractDungeon::player;
    const auto tellPowers = [&](const AbstractCreature& creature) {
        walk(creature.powers, [&](AbstractPower& power) { power.whenCardPlayStarts(card, target); });
    };
    tellPowers(player);
    walk(AbstractDungeon::monstersInRoom()->monsters, tellPowers);
    walk(player.relics, [&](AbstractRelic& relic) { relic.reactToCardPlayStarted(card, target); });
    player.stance->reactToCardPlayed(card);
    walk(player.blights, [&](AbstractBlight& blight) { blight.reactToCardPlayedCount(card, target); });
    for (const CardGroup* pile : {&player.hand, &player.discardPile, &player.drawPile})
        walk(pile->cards, [&](AbstractCard& each) { each.pileCardPlayedNotice(card, target); });
    ++player.turnCardPlays;
    cardsPlayedThisTurn.emplace_back(&card);
    cardsPlayedThisCombat.emplace_back(&card);
}

} // namespace quillmarn
