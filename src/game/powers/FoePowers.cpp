/*
 * Implements powers that give single monsters their own rules, each reacting to hits, cards, turn
 * ends or deaths. Small helpers carry the shared parts: extra attack damage, a sting back and a
 * gain of Heft. Flags and counters remember what happened during a round, and actions do the
 * healing, blocking and stinging later.
 */
#include "game/powers/FoePowers.h"

#include "game/actions/GameActionManager.h"
#include "game/actions/common/DamageActions.h"
#include "game/actions/common/GainActions.h"
#include "game/actions/common/MonsterActions.h"
#include "game/actions/common/PowerActions.h"
#include "game/characters/AbstractPlayer.h"
#include "game/dungeons/AbstractDungeon.h"
#include "game/monsters/AbstractMonster.h"
#include "game/monsters/MonsterGroup.h"
#include "game/powers/CommonPowers.h"

namespace quillmarn {

namespace {

float harder(float damage, DamageType type, int by) {
    return type == DamageType::NORMAL ? damage + float(by) : damage;
}

void sting(AbstractCreature* from, AbstractCreature* target, int amount, AttackEffect effect) {
    // Put at the front, so it comes before what is already queued. The THORNS type keeps it from
    // setting off powers that answer NORMAL hits, such as Glare.
    queueFirst<DamageAction>(target, make<DamageInfo>(from, amount, DamageType::THORNS), effect);
}

void gainHeft(AbstractCreature* creature, int amount) {
    queueLast<ApplyPowerAction>(creature, creature, make<HeftPower>(creature, amount), amount);
}

} // namespace

float PressurePower::adjustDamageDealt(float damage, DamageType type) { return harder(damage, type, amount); }

void PressurePower::whenHpLost(DamageInfo&, int damage) {
    // A hit that costs no HP leaves the pressure as it is.
    if (damage > 0) reduce(1);
}

float JarredFlamesPower::adjustDamageDealt(float damage, DamageType type) {
    // Three flames add 6 to each NORMAL hit.
    return harder(damage, type, 2 * amount);
}

void JarredFlamesPower::whenHpLost(DamageInfo&, int damage) {
    // A loss of 7 does nothing; 8 breaks one jar, and so does 20.
    if (damage < HEAVY) return;
    flashIcon();
    reduce(1);
}

void SproutingPower::whenHpLost(DamageInfo&, int damage) { disturbed |= damage > 0; }

void SproutingPower::whenTurnEnds(bool) {
    // Reading the flag also clears it, so a disturbance costs one growth, not all later ones.
    if (std::exchange(disturbed, false)) return;
    flashIcon();
    queueLast<HealAction>(owner, owner, amount);
    gainHeft(owner, 1);
}

void SoaksInPower::whenOwnerDies() {
    for (const auto& other : AbstractDungeon::monstersInRoom()->monsters) {
        // Skips the dying owner, those out of the fight and those without this same power. The
        // amount healed is the dead owner's, not the receiver's.
        if (other == owner || other->isGoneFromFight() || !other->holdsPower(id)) continue;
        queueLast<HealAction>(other.get(), other.get(), amount);
        gainHeft(other.get(), 1);
    }
}

void CardCountingPower::whenCardPlayed(AbstractCard&, UseCardAction&) {
    // Testing for equality lets mind() run once per count: with 4 as the minded card, the fifth
    // passes by. whenRoundEnds() starts again from 0.
    if (++played != mindedCard()) return;
    flashIcon();
    mind();
}

void UnderfootPower::mind() { sting(owner, AbstractDungeon::player, amount, AttackEffect::BLUNT_LIGHT); }

void CurfewPower::mind() { queueLast<GainBlockAction>(owner, owner, amount); }

float RunUpPower::adjustDamageDealt(float damage, DamageType type) { return harder(damage, type, amount); }

void RunUpPower::whenOwnerAttackLands(DamageInfo& info, int damage, AbstractCreature&) {
    // The cast is unchecked, so this power may only be given to a monster.
    if (info.type == DamageType::NORMAL && damage <= 0)
        queueLast<ChangeStateAction>(static_cast<AbstractMonster*>(owner), "STUCK");
}

int GlarePower::whenHitBy(DamageInfo& info, int damage) {
    // The exchange stands last, so hits that fail the earlier tests do not use up the answer. The
    // damage is not tested: a fully blocked attack counts too.
    if (info.type == DamageType::NORMAL && info.owner && info.owner != owner && !std::exchange(spent, true)) {
        flashIcon();
        sting(owner, info.owner, amount, AttackEffect::FIRE);
    }
    return damage;
}

void LedgerPower::whenCardPlayed(AbstractCard&, UseCardAction&) {
    // Counted before the state changes, so the monster's ENTRY state already finds the new amount.
    stackAmount(1);
    static_cast<AbstractMonster*>(owner)->switchState("ENTRY");
}

} // namespace quillmarn
