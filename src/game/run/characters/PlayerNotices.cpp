// Prepares a fight, and tells the player's relics, blights and cards of its moments, in a fixed order.
#include "game/base/core/RunFlags.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PowerActions.h"
#include "game/run/actions/common/ShowActions.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/map/MapRoomNode.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/EndTurnButton.h"

namespace quillmarn {

namespace {

void tellCards(std::initializer_list<const CardGroup*> piles, void (AbstractCard::*hook)()) {
    for (const CardGroup* pile : piles) walk(pile->cards, [hook](AbstractCard& card) { (card.*hook)(); });
}

void tellRelics(const AbstractPlayer& player, void (AbstractRelic::*hook)()) {
    walk(player.relics, [hook](AbstractRelic& relic) { (relic.*hook)(); });
}

void tellBlights(const AbstractPlayer& player, void (AbstractBlight::*hook)()) {
    walk(player.blights, [hook](AbstractBlight& blight) { (blight.*hook)(); });
}

} // namespace

void AbstractPlayer::prepareForCombat() {
    if (!TipTracker::isRetired("COMBAT_TIP")) FtueTip::openCombatTutorial();
    AbstractDungeon::actionManager->resetAll();
    handInput->forgetCards();
    endTurnQueued = isEndingTurn = false;
    damagedThisCombat = turnCardPlays = poisonKillCount = 0;
    bloodied = currentHp <= maxHp / 2;
    GameActionManager::playerHpLastTurn = currentHp;
    powers.clear();
    orbs.clear();
    maxOrbs = 0;
    addOrbSlots(masterMaxOrbs, false);

    gameHandSize = masterHandSize;
    for (CardGroup* pile : {&hand, &discardPile, &exhaustPile, &limbo}) pile->emptyGroup();
    drawPile.buildDrawPile(masterDeck);
    EndTurnButton& endTurnButton = *AbstractDungeon::overlayMenu->endTurnButton;
    endTurnButton.enableButton(); // it may still show the words of the last fight's end
    endTurnButton.isEnabled = false;
    // SlaversCollar raises the energy of a turn, which resetForCombat reads.
    if (AbstractRelic* collar = findRelic("SlaversCollar")) collar->prepareEnergyForCombat();
    energy.resetForCombat();
    refreshHealthBarTarget();
    if (ModHelper::isModActive("Lethality"))
        queueLast<ApplyPowerAction>(this, this, make<StrengthPower>(this, 3));
    if (ModHelper::isModActive("Terminal"))
        queueLast<ApplyPowerAction>(this, this, PowerLibrary::build("Plated Armor", this, 5));

    AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
    room.monsters->runPreBattle();
    if (Settings::isFinalActAvailable && AbstractDungeon::currMapNode->holdsEmeraldKey) room.prepareElite();
    queueFirst<WaitAction>(1.0f);
    tellRelics(*this, &AbstractRelic::reactToCombatSetUp);
}

void AbstractPlayer::notifyCombatStartBeforeDraw() {
    tellRelics(*this, &AbstractRelic::reactToCombatStartBeforeDraw);
}

void AbstractPlayer::notifyCombatStart() {
    tellRelics(*this, &AbstractRelic::reactToCombatStart);
    tellBlights(*this, &AbstractBlight::reactToCombatStart);
}

void AbstractPlayer::notifyTurnStartRelics() {
    stance->reactToTurnStart();
    tellRelics(*this, &AbstractRelic::reactToTurnStart);
    tellBlights(*this, &AbstractBlight::reactToTurnStart);
}

void AbstractPlayer::notifyRelicsAfterTurnDraw() {
    tellRelics(*this, &AbstractRelic::reactToTurnStartAfterDraw);
}

void AbstractPlayer::notifyCardsTurnStart() { tellCards({&hand}, &AbstractCard::turnStartNotice); }

void AbstractPlayer::notifyCardsTurnStartB() {
    tellCards({&drawPile, &hand, &discardPile}, &AbstractCard::resetAndRecompute);
}

void AbstractPlayer::notifyCardsOfDiscard() {
    tellCards({&hand, &discardPile, &drawPile}, &AbstractCard::onDiscardNoted);
}

void AbstractPlayer::notifyCardsOfStanceChange() {
    tellCards({&hand, &discardPile, &drawPile}, &AbstractCard::onStanceSwitched);
}

void AbstractPlayer::notifyCombatWon() {
    if (!dying) {
        tellRelics(*this, &AbstractRelic::reactToCombatWon);
        tellBlights(*this, &AbstractBlight::reactToCombatWon);
        walk(powers, [](AbstractPower& power) { power.whenCombatWon(); });
    }
    damagedThisCombat = 0;
}

} // namespace quillmarn
