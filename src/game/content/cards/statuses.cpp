#include "game/content/cards/statuses.h"

#include "game/run/actions/EnergyActions.h"

namespace quillmarn {

void Burn::endOfTurnInHand() { playItself(); }

void Burn::play() {
    if (dontTriggerOnUseCard) // set at the end of the turn, not when a relic lets the player play it
        queueLast<DamageAction>(player(), plainHit(magicNumber), FIRE);
}

void VoidCard::onDrawn() { queueLast<LoseEnergyAction>(1); }

CardList statuses() { return oneOfEach<Burn, Dazed, Slimed, VoidCard, Wound>(); }

} // namespace quillmarn
