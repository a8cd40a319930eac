#include "game/content/powers/HindrancePowers.h"

#include "game/base/core/Random.h"
#include "game/content/actions/HandActions.h"
#include "game/content/cards/statuses.h"
#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/MakeCardActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

ConstrictedPower::ConstrictedPower(AbstractCreature* owner, int amount, AbstractCreature* source)
    : PowerOf(owner, amount), source(source) {}

void ConstrictedPower::whenTurnEnds(bool) {
    flashIconQuietly();
    playAppliedSound();
    queueLast<DamageAction>(owner, make<DamageInfo>(source.get(), amount, DamageType::THORNS));
}

void HexPower::whenCardPlayed(AbstractCard& card, UseCardAction&) {
    if (card.type == CardType::ATTACK) return;
    flashIcon();
    queueLast<MakeTempCardInDrawPileAction>(make<Dazed>(), amount, true, true);
}

void ConfusionPower::whenCardDrawn(AbstractCard& card) {
    if (card.cost < 0) return;
    const int cost = AbstractDungeon::cardRandomRng->random(3);
    if (cost != card.cost) setCostForTheFight(card, cost);
    card.freeToPlayOnce = false;
}

PowerList hindrancePowers() { return powersOf<ConfusionPower, ConstrictedPower, HexPower>(); }

} // namespace quillmarn
