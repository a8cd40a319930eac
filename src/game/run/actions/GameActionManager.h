#pragma once
// Drives a fight: runs one action at a time and, when none runs, takes the next piece of work in a fixed
// order: main queue, second queue, card plays, monsters' turns, the player's next turn. Sources:
// GameActionManager.cpp (queues, card plays), TurnCycle.cpp (end of turn, monsters, next turn).
#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/cards/CardQueueItem.h"

namespace quillmarn {

class GameActionManager {
public:
    enum class Phase : int8_t { WAITING_ON_USER, EXECUTING_ACTIONS };

    GameActionManager();
    ~GameActionManager();

    // Actions are dropped when the room is not in combat.
    void enqueueLast(Ref<AbstractGameAction> action);
    void enqueueFirst(Ref<AbstractGameAction> action);
    void enqueueFirstSecondary(Ref<AbstractGameAction> action);
    void enqueueCardPlay(CardQueueItem item, bool inFront = false);
    void dropQueuedCard(const AbstractCard& card);
    void pruneAfterCombat();    // drops what no longer matters once the last monster has fallen
    void pruneCardQueue();      // drops the plays of cards still in hand
    void abandonCardPlays();    // drops all card plays; the cards of the hand stay there
    void flushCardQueueToUse(); // drops all card plays and ends the turn
    void flushPendingIntoQueue();
    void clearPending();
    void resetAll();
    void frameUpdate();
    void finishPlayerTurn();
    bool queueIsEmpty() const { return mainQueue.empty(); }
    void addEnergyGained(int amount) { energyGainedThisCombat += amount; }
    static void countDiscard(bool endOfTurn);

    std::deque<Ref<AbstractGameAction>> mainQueue, secondQueue;
    std::vector<Ref<AbstractGameAction>> pendingActions; // held back until the next fight begins
    std::vector<CardQueueItem> cardQueue;
    std::vector<Ref<AbstractMonster>> monsterQueue;
    std::vector<Ref<AbstractCard>> cardsPlayedThisTurn, cardsPlayedThisCombat;
    std::vector<Ref<AbstractOrb>> orbsChanneledThisCombat, orbsChanneledThisTurn;
    std::unordered_map<std::string, int> stanceCounts;
    int mantraGainedThisCombat = 0;
    Ref<AbstractGameAction> currentAction, previousAction;
    Phase phase = Phase::WAITING_ON_USER;
    bool isHandPutAway = false; // the turn is ending: no more cards can be played in it
    bool hasControl = true, turnHasEnded = false, usingCard = false, monsterAttacksQueued = true;

    static inline int turn = 0, discardsThisTurn = 0, damageReceivedThisTurn = 0,
                      damageReceivedThisCombat = 0, hpLossThisCombat = 0, playerHpLastTurn = 0,
                      energyGainedThisCombat = 0;

private:
    void refreshHand() const;
    void serviceNext();
    void start(std::deque<Ref<AbstractGameAction>>& queue);
    void serveCardQueue();
    void playCard(const CardQueueItem& item);
    void announceCardPlay(AbstractCard& card, AbstractMonster* target);
    void serveEndTurnItem();
    void queueMonsterTurns();
    void runMonsterTurn();
    void startNextPlayerTurn();
};

// Queues an action in the current fight, from anywhere: queueLast<GainBlockAction>(player, 5).
void enqueueLast(Ref<AbstractGameAction> action);
void enqueueFirst(Ref<AbstractGameAction> action);
template <class Action, class... Args> void queueLast(Args&&... args) {
    enqueueLast(make<Action>(std::forward<Args>(args)...));
}
template <class Action, class... Args> void queueFirst(Args&&... args) {
    enqueueFirst(make<Action>(std::forward<Args>(args)...));
}

} // namespace quillmarn
