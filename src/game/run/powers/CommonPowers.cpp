#include "game/run/powers/CommonPowers.h"

#include <algorithm>
#include <utility>

#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

constexpr int LIMIT = 999;

bool playerHolds(std::string_view relic) { return AbstractDungeon::player->holdsRelic(relic); }
// A power that has no owner yet is on its way to a monster.
bool isPlayers(const AbstractPower& power) { return power.owner && power.owner->isPlayer; }

} // namespace

// ---- stats

SignedPower::SignedPower(const PowerRow& row, AbstractCreature* owner, int amount)
    : AbstractPower(row, owner, std::clamp(amount, -LIMIT, LIMIT)) {}

void SignedPower::stackAmount(int added) { changeBy(added); }
void SignedPower::reduceAmount(int removed) { changeBy(-removed); }

void SignedPower::changeBy(int difference) {
    changeAmount(std::clamp(amount + std::clamp(difference, -2 * LIMIT, 2 * LIMIT), -LIMIT, LIMIT));
    if (amount == 0) removeFirst();
}

void StatPower::refreshDescription() {
    type = amount > 0 ? PowerType::BUFF : PowerType::DEBUFF;
    describe(amount > 0 ? 0 : 1);
}

void StrengthPower::stackAmount(int added) {
    StatPower::stackAmount(added);
    if (amount >= 50 && owner->isPlayer) UnlockTracker::grantAchievement("JAXXED");
}

float StrengthPower::adjustDamageDealt(float damage, DamageType damageType) {
    return damageType == DamageType::NORMAL ? damage + float(amount) : damage;
}

float DexterityPower::adjustBlockGained(float block) { return std::max(block + float(amount), 0.f); }

void FocusPower::stackAmount(int added) {
    StatPower::stackAmount(added);
    if (amount >= 25) UnlockTracker::grantAchievement("FOCUSED");
}

void LoseStrengthPower::whenTurnEnds(bool) {
    flashIcon();
    applyLast(make<StrengthPower>(owner, -amount));
    removeLast();
}

void LoseDexterityPower::whenTurnEnds(bool) {
    flashIcon();
    applyLast(make<DexterityPower>(owner, -amount));
    removeLast();
}

void GainStrengthPower::whenTurnEnds(bool) {
    flashIcon();
    applyLast(make<StrengthPower>(owner, amount));
    removeLast();
}

// ---- debuffs that count rounds

void CountdownPower::whenRoundEnds() {
    if (std::exchange(justApplied, false)) return;
    if (amount == 0)
        removeLast();
    else
        reduceLast();
}

WeakPower::WeakPower(AbstractCreature* owner, int amount, bool byMonster) : PowerOf(owner, amount) {
    justApplied = byMonster;
}

int WeakPower::percentage() const { return !isPlayers(*this) && playerHolds("Paper Crane") ? 40 : 25; }

void WeakPower::refreshDescription() { describe(amount == 1, percentage()); }

float WeakPower::adjustDamageDealt(float damage, DamageType damageType) {
    if (damageType != DamageType::NORMAL) return damage;
    return damage * (percentage() == 40 ? 0.6f : 0.75f);
}

// Given in the player's own turn it is felt at once, and its first round counts.
VulnerablePower::VulnerablePower(AbstractCreature* owner, int amount, bool byMonster)
    : PowerOf(owner, amount) {
    justApplied = byMonster && AbstractDungeon::actionManager->turnHasEnded;
}

int VulnerablePower::percentage() const {
    if (isPlayers(*this)) return playerHolds("Odd Mushroom") ? 25 : 50;
    return playerHolds("Paper Frog") ? 75 : 50;
}

void VulnerablePower::refreshDescription() { describe(amount == 1, percentage()); }

float VulnerablePower::adjustDamageTaken(float damage, DamageType damageType) {
    return damageType == DamageType::NORMAL ? damage * (1 + float(percentage()) / 100) : damage;
}

FrailPower::FrailPower(AbstractCreature* owner, int amount, bool byMonster) : PowerOf(owner, amount) {
    justApplied = byMonster;
}

// ---- protection

void ArtifactPower::whenDebuffNegated() {
    if (amount > 0)
        reduceFirst();
    else
        removeFirst();
}

float IntangiblePlayerPower::adjustDamageTakenFinal(float damage, DamageType) {
    return std::min(damage, 1.f);
}

void IntangiblePlayerPower::whenRoundEnds() {
    flashIcon();
    if (amount == 0)
        removeLast();
    else
        reduceLast();
}

float IntangiblePower::adjustDamageTakenFinal(float damage, DamageType) { return std::min(damage, 1.f); }

void IntangiblePower::whenTurnEnds(bool) {
    if (std::exchange(justApplied, false)) return;
    flashIcon();
    amount == 0 ? removeLast() : reduceLast();
}

int BufferPower::limitHpLoss(DamageInfo&, int damage) {
    if (damage > 0) reduceFirst();
    return 0;
}

PowerList commonPowers() {
    return powersOf<StrengthPower, DexterityPower, FocusPower, LoseStrengthPower, LoseDexterityPower,
                    GainStrengthPower, WeakPower, VulnerablePower, FrailPower, ArtifactPower,
                    IntangiblePlayerPower, IntangiblePower, BufferPower, BarricadePower>();
}

} // namespace quillmarn
