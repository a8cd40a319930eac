/*
 * Implements the powers that players and monsters share, on top of two kinds of counting.
 * StatPower switches between buff and debuff with its sign, while HalvingDebuff shrinks at the end
 * of a round. The damage hooks change NORMAL damage and pass other types through.
 */
#include "game/powers/CommonPowers.h"

#include "game/actions/GameActionManager.h"
#include "game/characters/AbstractPlayer.h"
#include "game/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

bool duringMonstersTurn() {
    return AbstractDungeon::actionManager && AbstractDungeon::actionManager->turnHasEnded;
}

bool playerHolds(std::string_view relic) { return AbstractDungeon::player->holdsRelic(relic); }

} // namespace

StatPower::StatPower(const PowerRow& row, AbstractCreature* owner, int amount)
    : AbstractPower(row, owner, amount) {
    if (amount < 0) type = PowerType::DEBUFF;
}

void StatPower::stackAmount(int added) {
    AbstractPower::stackAmount(added);
    // Going from -2 to 3 turns a debuff into a buff. At 0 the removal is only queued, so the power
    // stays listed for a moment with no effect.
    type = amount < 0 ? PowerType::DEBUFF : PowerType::BUFF;
    if (amount == 0) remove();
}

HalvingDebuff::HalvingDebuff(const PowerRow& row, AbstractCreature* owner, int amount)
    : AbstractPower(row, owner, amount), isFresh(duringMonstersTurn()) {}

void HalvingDebuff::stackAmount(int added) {
    AbstractPower::stackAmount(added);
    // The flag is only ever added to here: a reduction, or a stack in the player's turn, must not
    // cancel the grace already given.
    if (added > 0) isFresh |= duringMonstersTurn();
}

void HalvingDebuff::whenRoundEnds() {
    // The exchange uses up the grace, so just one round end is skipped. After that, 5 goes to 2, 1
    // and 0 under the halving rule.
    if (!std::exchange(isFresh, false)) reduce(lossPerRound());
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

float WeakPower::adjustDamageDealt(float damage, DamageType type) {
    if (type != DamageType::NORMAL) return damage;
    // The amount counts rounds and does not change the share: 10 damage becomes 7.5, or 6 from a
    // monster if the player holds the relic.
    return damage * (isMonster() && playerHolds("Paper Crane") ? 0.6f : 0.75f);
}

float VulnerablePower::adjustDamageTaken(float damage, DamageType type) {
    if (type != DamageType::NORMAL) return damage;
    if (isMonster()) return damage * (playerHolds("Paper Frog") ? 1.75f : 1.5f);
    return damage * (playerHolds("Odd Mushroom") ? 1.25f : 1.5f);
}

bool ComposedPower::refusesPower(AbstractPower& power) {
    if (power.type != PowerType::DEBUFF || amount <= 0) return false;
    flashIcon();
    // At once, not by an action: the next debuff may already be on its way.
    reduceAmount(1);
    // Until the queued removal runs, the amount check above stops an emptied power from refusing
    // another debuff.
    if (amount == 0) remove();
    return true;
}

} // namespace quillmarn
