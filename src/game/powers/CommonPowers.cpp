#include "game/powers/CommonPowers.h"

#include "game/actions/GameActionManager.h"
#include "game/core/AbstractCreature.h"
#include "game/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

bool duringMonstersTurn() {
    return AbstractDungeon::actionManager && AbstractDungeon::actionManager->turnHasEnded;
}

} // namespace

StatPower::StatPower(const PowerRow& row, AbstractCreature* owner, int amount)
    : AbstractPower(row, owner, amount) {
    if (amount < 0) type = PowerType::DEBUFF;
}

void StatPower::stackAmount(int added) {
    AbstractPower::stackAmount(added);
    type = amount < 0 ? PowerType::DEBUFF : PowerType::BUFF;
    if (amount == 0) remove();
}

HalvingDebuff::HalvingDebuff(const PowerRow& row, AbstractCreature* owner, int amount)
    : AbstractPower(row, owner, amount), isFresh(duringMonstersTurn()) {}

void HalvingDebuff::stackAmount(int added) {
    AbstractPower::stackAmount(added);
    if (added > 0) isFresh |= duringMonstersTurn();
}

void HalvingDebuff::whenRoundEnds() {
    if (!std::exchange(isFresh, false)) reduce((amount + 1) / 2);
}

float HeftPower::adjustDamageDealt(float damage, DamageType type) {
    return type == DamageType::NORMAL ? damage + float(amount) : damage;
}

float WindedPower::adjustDamageDealt(float damage, DamageType type) {
    return type == DamageType::NORMAL ? damage - float(amount) : damage;
}

float ChippedPower::adjustDamageTaken(float damage, DamageType type) {
    return type == DamageType::NORMAL ? damage + float(amount) : damage;
}

bool ComposedPower::refusesPower(AbstractPower& power) {
    if (power.type != PowerType::DEBUFF || amount <= 0) return false;
    flashIcon();
    // At once, not by an action: the next debuff may already be on its way.
    reduceAmount(1);
    if (amount == 0) remove();
    return true;
}

} // namespace quillmarn
