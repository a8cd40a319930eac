#include "game/run/powers/LimitPowers.h"

#include <cmath>

#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

void SlowPower::refreshDescription() { describe(amount > 0, amount * 10); }

float SlowPower::adjustDamageTaken(float damage, DamageType damageType) {
    return damageType == DamageType::NORMAL ? damage * std::fma(float(amount), 0.1f, 1.f) : damage;
}

void SlowPower::afterCardPlayed(AbstractCard&, UseCardAction&) { applyLast(make<SlowPower>(owner, 1)); }

void SlowPower::whenRoundEnds() {
    amount = 0;
    refreshDescription();
}

PowerList limitPowers() { return powersOf<SlowPower>(); }

} // namespace quillmarn
