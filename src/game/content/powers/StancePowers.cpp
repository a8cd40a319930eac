#include "game/content/powers/StancePowers.h"

#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/StanceActions.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

MantraPower::MantraPower(AbstractCreature* owner, int amount) : PowerOf(owner, amount) {
    AbstractDungeon::actionManager->mantraGainedThisCombat += amount;
}

void MantraPower::stackAmount(int added) {
    AbstractPower::stackAmount(added);
    if (amount < threshold) return;
    queueFirst<ChangeStanceAction>("Divinity");
    changeAmount(amount - threshold);
    if (amount <= 0) removeFirst();
}

float VigorPower::adjustDamageDealt(float damage, DamageType damageType) {
    return damageType == DamageType::NORMAL ? damage + float(amount) : damage;
}

void VigorPower::whenCardPlayed(AbstractCard& card, UseCardAction&) {
    if (card.type != CardType::ATTACK) return;
    flashIcon();
    removeLast();
}

PowerList stancePowers() { return powersOf<MantraPower, VigorPower>(); }

} // namespace quillmarn
