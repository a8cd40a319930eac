#include "game/cards/statuses.h"

#include "game/actions/EnergyActions.h"

namespace quillmarn {

// Plays itself. The flag lets an unplayable card through and keeps others from reacting.
void Burn::endOfTurnInHand() {
    dontTriggerOnUseCard = true;
    AbstractDungeon::actionManager->cardQueue.push_back(CardQueueItem::atEndOfTurn(this));
}

void Burn::play() {
    if (dontTriggerOnUseCard)
        queueLast<DamageAction>(player(), make<DamageInfo>(player(), magicNumber, DamageType::THORNS), FIRE);
}

void VoidCard::onDrawn() { queueLast<LoseEnergyAction>(1); }

CardList statuses() { return oneOfEach<Burn, Dazed, Slimed, VoidCard, Wound>(); }

} // namespace quillmarn
