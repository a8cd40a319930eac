#include "game/powers/ReplayPowers.h"

#include "game/actions/common/CardPlayActions.h"
#include "game/cards/AbstractCard.h"
#include "game/powers/PowerLibrary.h"

namespace quillmarn {

void ReplayPower::whenCardPlayed(AbstractCard& card, UseCardAction& use) {
    if (card.purgeOnUse || card.type != replayed() || amount < 1) return;
    flashIcon();
    playAgain(card, use);
    changeAmount(amount - 1);
    if (amount == 0) removeLast();
}

void ReplayPower::whenTurnEnds(bool isPlayer) {
    if (isPlayer) removeLast();
}

PowerList replayPowers() { return powersOf<BurstPower, DoubleTapPower>(); }

} // namespace quillmarn
