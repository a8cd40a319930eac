#include "game/content/powers/ReplayPowers.h"

#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

void ReplayPower::whenCardPlayed(AbstractCard& card, UseCardAction& use) {
    if (card.purgeOnUse || !replays(card.type) || amount < 1) return;
    flashIcon();
    playAgain(card, use);
    changeAmount(amount - 1);
    if (amount == 0) removeFirst(); // at once, for the card that is played may give the power anew
}

void ReplayPower::whenTurnEnds(bool isPlayer) {
    if (isPlayer) removeLast();
}

PowerList replayPowers() { return powersOf<BurstPower, DoubleTapPower, DuplicationPower>(); }

} // namespace quillmarn
