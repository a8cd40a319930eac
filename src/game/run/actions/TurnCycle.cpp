// From the end of the player's turn through the monsters' turns to the player's next one.
#include "game/base/prefs/TipTracker.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/stances/AbstractStance.h"

namespace quillmarn {

namespace {

constexpr int LAST_FLOOR_OF_INTENT_TIP = 5;
constexpr int BLOCK_LOST_WITH_CALIPERS = 15;
constexpr float SECONDS_AFTER_LAST_MONSTER = 1.5f;

AbstractRoom& room() { return *AbstractDungeon::roomOfCurrentNode(); }

// A player who meets an attack without any Block may not know yet what intents mean.
void countForIntentTip(Intent intent) {
    if (!isAttack(intent) || AbstractDungeon::player->block > 0 || TipTracker::isRetired("INTENT_TIP"))
        return;
    if (AbstractDungeon::floorNum <= LAST_FLOOR_OF_INTENT_TIP)
        ++TipTracker::intentCount;
    else
        TipTracker::retireTip("INTENT_TIP");
}

void expireBlock(AbstractPlayer& player) {
    if (player.holds<BarricadePower>() || player.holds<BlurPower>()) return;
    if (player.holdsRelic("Calipers"))
        player.loseBlockAmount(BLOCK_LOST_WITH_CALIPERS);
    else
        player.loseAllBlock();
}

} // namespace

// The end of the turn, once all waiting cards have been played.
void GameActionManager::serveEndTurnItem() {
    room().applyTurnEndRelics();
    room().applyTurnEndPowers();
    queueLast<TriggerEndOfTurnOrbsAction>();
    walk(AbstractDungeon::player->hand.cards, [](AbstractCard& card) { card.endOfTurnInHand(); });
    AbstractDungeon::player->stance->reactToTurnEnd();
}

void GameActionManager::finishPlayerTurn() {
    AbstractDungeon::player->handInput->markTurnEnding();
    turnHasEnded = true;
    isHandPutAway = false;
    playerHpLastTurn = AbstractDungeon::player->currentHp;
}

void GameActionManager::queueMonsterTurns() {
    monsterAttacksQueued = true;
    if (!room().skipEnemyTurn) room().monsters->enqueueMonsterTurns();
}

void GameActionManager::runMonsterTurn() {
    const Ref<AbstractMonster> monster = monsterQueue.front();
    monsterQueue.erase(monsterQueue.begin());
    // A monster that is `halfDead`, between two lives, still acts.
    if (!monster->isGoneFromFight() || monster->halfDead) {
        if (monster->intent != Intent::NONE) {
            queueLast<ShowMoveNameAction>(monster);
            queueLast<IntentFlashAction>(monster);
        }
        countForIntentTip(monster->intent);
        monster->performTurn();
        monster->runOwnTurnPowers();
    }
    if (monsterQueue.empty()) queueLast<WaitAction>(SECONDS_AFTER_LAST_MONSTER);
}

void GameActionManager::startNextPlayerTurn() {
    if (room().monsters->allNearlyDead()) return;
    if (!room().skipEnemyTurn) room().monsters->endRoundForAll();

    AbstractPlayer& player = *AbstractDungeon::player;
    player.turnCardPlays = 0;
    orbsChanneledThisTurn.clear();
    ModHelper::actAsTurnBegins(/*isFirstOfFight=*/false);
    player.notifyTurnStartRelics();
    player.notifyCardsTurnStart();  // only the cards of the hand
    player.notifyCardsTurnStartB(); // also the cards of the draw and the discard pile
    player.runTurnStartPowers();
    player.triggerOrbsAtTurnStart();

    ++turn;
    discardsThisTurn = damageReceivedThisTurn = 0;
    cardsPlayedThisTurn.clear();
    room().skipEnemyTurn = turnHasEnded = false;
    expireBlock(player);
    if (room().battleOver) return;

    // Creating this draw shows the turn's banner, which refills the energy at once.
    queueLast<DrawCardAction>(nullptr, player.gameHandSize, /*endTurnDraw=*/true);
    player.notifyRelicsAfterTurnDraw();
    player.runPostDrawPowers();
    queueLast<EnableEndTurnButtonAction>();
}

} // namespace quillmarn
