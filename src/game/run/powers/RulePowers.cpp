#include "game/run/powers/RulePowers.h"

#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

void CorruptionPower::whenCardDrawn(AbstractCard& card) {
    if (card.type == CardType::SKILL) card.setTurnCost(0);
}

void CorruptionPower::whenCardPlayed(AbstractCard& card, UseCardAction& use) {
    if (card.type != CardType::SKILL) return;
    flashIcon();
    use.exhaustCard = true;
}

void FreeAttackPower::whenCardPlayed(AbstractCard& card, UseCardAction&) {
    if (card.type != CardType::ATTACK || card.purgeOnUse || amount < 1) return;
    flashIcon();
    changeAmount(amount - 1);
    if (amount == 0) removeFirst();
}

void EntanglePower::whenTurnEnds(bool isPlayer) {
    if (isPlayer) removeLast();
}

void NoDrawPower::whenTurnEnds(bool isPlayer) {
    if (isPlayer) removeLast();
}

void EquilibriumPower::whenTurnEnds(bool isPlayer) {
    if (!isPlayer) return;
    for (const auto& card : AbstractDungeon::player->hand.cards)
        if (!card->isEthereal) card->retain = true;
}

// The player reads the text after this turn's draw, so this turn no longer counts.
void DrawReductionPower::refreshDescription() {
    enum { FOR_TURNS, THIS_TURN, NEXT_TURN };
    const int turnsLeft = amount - 1;
    describe(turnsLeft <= 0 ? THIS_TURN : turnsLeft == 1 ? NEXT_TURN : FOR_TURNS, turnsLeft);
}

void DrawReductionPower::whenFirstApplied() {
    --AbstractDungeon::player->gameHandSize;
    isTaken = true;
}

// The size of the next hand is read before a queued removal would run. So in its last round the power restores
// that size itself.
void DrawReductionPower::whenRoundEnds() {
    if (std::exchange(justApplied, false)) return;
    if (amount <= 1) whenRemoved();
    reduceLast();
}

void DrawReductionPower::whenRemoved() {
    if (std::exchange(isTaken, false)) ++AbstractDungeon::player->gameHandSize;
}

PowerList rulePowers() {
    return powersOf<CorruptionPower, FreeAttackPower, EntanglePower, NoDrawPower, EquilibriumPower,
                    DrawReductionPower, MasterRealityPower, BlurPower, ElectroPower, LockOnPower>();
}

} // namespace quillmarn
