#include "game/content/powers/TurnPowers.h"

#include "game/content/cards/colorless/generated.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

// ---- this turn

static float doubled(float damage, DamageType type) {
    return type == DamageType::NORMAL ? damage * 2 : damage;
}

DoubleDamagePower::DoubleDamagePower(AbstractCreature* owner, int amount, bool byMonster)
    : PowerOf(owner, amount) {
    justApplied = byMonster;
}

float DoubleDamagePower::adjustDamageDealt(float damage, DamageType damageType) {
    return doubled(damage, damageType);
}

float PenNibPower::adjustDamageDealt(float damage, DamageType damageType) {
    return doubled(damage, damageType);
}

void PenNibPower::whenCardPlayed(AbstractCard& card, UseCardAction&) {
    if (card.type == CardType::ATTACK) removeLast();
}

// ---- next turn

constexpr int CAP = 999;

CappedPower::CappedPower(const PowerRow& row, AbstractCreature* owner, int amount)
    : AbstractPower(row, owner, std::min(amount, CAP)) {}

void CappedPower::stackAmount(int added) { AbstractPower::stackAmount(std::min(added, CAP - amount)); }

void EnergyNextTurnPower::whenEnergyRefilled() {
    flashIcon();
    AbstractDungeon::player->addEnergyNow(amount);
    removeLast();
}

void DrawCardNextTurnPower::whenTurnBeginsAfterDraw() {
    flashIcon();
    drawCards(amount);
    removeLast();
}

NextTurnBlockPower::NextTurnBlockPower(AbstractCreature* owner, int amount, std::string shownName)
    : PowerOf(owner, amount) {
    name = std::move(shownName);
}

void NextTurnBlockPower::whenTurnBegins() {
    flashIcon();
    show<FlashAtkImgEffect>(owner->hitbox.cX, owner->hitbox.cY, AttackEffect::SHIELD);
    queueLast<GainBlockAction>(owner, amount);
    removeLast();
}

void CollectPower::whenEnergyRefilled() {
    flashIcon();
    addToHand(upgradedIf(true, make<Miracle>()));
    reduceLast();
}

PowerList turnPowers() {
    return powersOf<DoubleDamagePower, PenNibPower, EnergizedPower, DrawCardNextTurnPower, NextTurnBlockPower,
                    CollectPower>();
}

} // namespace quillmarn
