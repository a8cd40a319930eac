// A fight from the first frame to the last: the wait, the start, the turns, the victory.
#include <algorithm>

#include "engine/Engine.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/saveAndContinue/SaveHelper.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/unlock/UnlockTracker.h"
#include "game/run/vfx/hud/TurnEffects.h"

namespace quillmarn {

namespace {

// The last action of the player's turn; the monsters' turns follow.
struct HandOverTurnAction final : CallAction {
    HandOverTurnAction()
        : CallAction([] {
              queueLast<EndTurnAction>();
              queueLast<WaitAction>(1.2f);
              if (!AbstractDungeon::roomOfCurrentNode()->skipEnemyTurn) queueLast<MonsterStartTurnAction>();
              AbstractDungeon::actionManager->monsterAttacksQueued = false;
          }) {}
};

} // namespace

// ---- frame

void AbstractRoom::updateCombat() {
    AbstractPlayer& player = *AbstractDungeon::player;
    GameActionManager& actions = *AbstractDungeon::actionManager;
    if (monsters) monsters->updateAll();
    if (combatStartDelay > 0 && !battleOver) {
        waitForCombat();
    } else {
        if (!AbstractDungeon::isScreenUp) {
            actions.frameUpdate();
            if (monsters && !isBattleOver() && player.currentHp > 0) player.handInput->handleCardTargeting();
        }
        if (AbstractDungeon::screen != CurrentScreen::HAND_SELECT) player.updateOwnedThings();
        if (player.isEndingTurn) endPlayerTurn();
    }
    if (!battleOver || !actions.queueIsEmpty()) return;
    skipEnemyTurn = false;
    combatEndDelay -= engine::Engine::graphics->frameDelta();
    if (combatEndDelay <= 0) finishCombat();
}

void AbstractRoom::waitForCombat() {
    GameActionManager& actions = *AbstractDungeon::actionManager;
    if (actions.currentAction || !actions.queueIsEmpty()) {
        actions.frameUpdate();
        return;
    }
    combatStartDelay -= engine::Engine::graphics->frameDelta();
    if (combatStartDelay <= 0) startCombat();
}

void AbstractRoom::startCombat() {
    AbstractPlayer& player = *AbstractDungeon::player;
    AbstractDungeon::actionManager->turnHasEnded = true;
    player.restartHealthBarFade();
    for (const auto& monster : monsters->monsters) monster->restartHealthBarFade();
    // The tutorial of the first fight shows this banner itself, after its last page.
    if (!AbstractDungeon::isScreenUp) showTopEffect(make<BattleStartEffect>());
    monsters->buildAllIntents();

    queueLast<GainEnergyAndEnableControlsAction>(player.energy.baseEnergy);
    player.notifyCombatStartBeforeDraw();
    queueLast<DrawCardAction>(&player, player.gameHandSize);
    queueLast<EnableEndTurnButtonAction>();
    AbstractDungeon::overlayMenu->showCombatPanels();
    player.notifyCombatStart();
    ModHelper::actAsTurnBegins(true);
    skipEnemyTurn = false;
    player.notifyTurnStartRelics();
    player.notifyRelicsAfterTurnDraw();
    player.notifyCardsTurnStartB();
    player.runTurnStartPowers();
    player.triggerOrbsAtTurnStart();
    AbstractDungeon::actionManager->flushPendingIntoQueue();
}

// ---- the player's turn ends

void AbstractRoom::endPlayerTurn() {
    AbstractPlayer& player = *AbstractDungeon::player;
    player.runTurnEndPowers();
    queueLast<ClearCardQueueAction>();
    queueLast<DiscardAtEndOfTurnAction>();
    for (const CardGroup* pile : {&player.drawPile, &player.discardPile, &player.hand})
        for (const auto& card : pile->cards) card->resetValues();
    if (player.hoveredCard) player.hoveredCard->resetValues();
    queueLast<HandOverTurnAction>();
    player.isEndingTurn = false;
    AbstractDungeon::actionManager->isHandPutAway = true;
}

void AbstractRoom::applyTurnEndRelics() {
    walk(AbstractDungeon::player->relics, [](AbstractRelic& relic) { relic.reactToPlayerTurnEnd(); });
    walk(AbstractDungeon::player->blights, [](AbstractBlight& blight) { blight.reactToPlayerTurnEnd(); });
}

void AbstractRoom::applyTurnEndPowers() {
    walk(AbstractDungeon::player->powers, [](AbstractPower& power) { power.whenTurnEndsBeforeHand(true); });
}

// ---- victory

bool AbstractRoom::isBattleOver() const { return battleOver || (monsters && monsters->allNearlyDead()); }

void AbstractRoom::endBattle() {
    AbstractPlayer& player = *AbstractDungeon::player;
    GameActionManager& actions = *AbstractDungeon::actionManager;
    battleOver = true;
    if (player.currentHp == 1) UnlockTracker::grantAchievement("SHRUG_IT_OFF");
    if (AbstractRelic* meat = player.findRelic("Meat on the Bone")) meat->fireSpecialTrigger();
    player.notifyCombatWon();
    combatEndDelay = 0.25f;

    const bool attacked = std::ranges::any_of(
        actions.cardsPlayedThisCombat, [](const auto& card) { return card->type == CardType::ATTACK; });
    if (!playerEscaped) {
        if (!attacked) UnlockTracker::grantAchievement("COME_AT_ME");
        if (is<MonsterRoomElite>() &&
            GameActionManager::damageReceivedThisCombat <= GameActionManager::hpLossThisCombat)
            ++CurrentRun::champion;
    }
    CurrentRun::metricData->addDamageTaken();

    actions.resetAll();
    player.handInput->dropFocus();
    AbstractDungeon::overlayMenu->hideCombatPanels();
    if (player.stance->id != "Neutral") player.stance->stopLoopSound();
}

void AbstractRoom::finishCombat() {
    phase = RoomPhase::COMPLETE;
    combatEndDelay = 0;
    if (!endsTheClimb() || AbstractDungeon::actId == "DuvAvuvir") Services::sound->play("VICTORY");
    if (!AbstractDungeon::loadingPostCombat) addCombatGold();
    if (!endsTheClimb())
        offerRewards();
    else if (!AbstractDungeon::loadingPostCombat)
        SaveHelper::saveIfAppropriate(SaveFile::SaveType::POST_COMBAT);
    AbstractDungeon::loadingPostCombat = false;
}

// The cards on offer are not saved: a run that goes on rolls them again, from where the stream stood before.
void AbstractRoom::offerRewards() {
    const bool isFresh = !AbstractDungeon::loadingPostCombat;
    if (isFresh) {
        addCombatRewards();
        rollPotionDrop();
    }
    if (!rewardsEnabled) return;
    if (isFresh) SaveHelper::saveIfAppropriate(SaveFile::SaveType::POST_COMBAT);
    CombatRewardScreen& screen = *AbstractDungeon::combatRewardScreen;
    if (!thiefEscaped && !playerEscaped) return screen.open();
    screen.openLabelled(LocalizedStrings::getUIStrings("AbstractRoom").TEXT[thiefEscaped ? 0 : 1],
                        playerEscaped);
}

} // namespace quillmarn
