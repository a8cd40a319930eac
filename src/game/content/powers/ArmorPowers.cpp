#include "game/content/powers/ArmorPowers.h"

#include <algorithm>

#include "game/run/actions/common/DamageActions.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

void BlockEachTurnPower::refreshDescription() { describe(owner && !owner->isPlayer); }

void BlockEachTurnPower::whenTurnEndsBeforeHand(bool) {
    flashIcon();
    queueLast<GainBlockAction>(owner, owner, amount);
}

void PlatedArmorPower::stackAmount(int added) { changeAmount(std::min(amount + added, 999)); }

void PlatedArmorPower::whenHpLost(DamageInfo& info, int damage) {
    if (damage <= 0 || !info.isAttackOn(*owner)) return;
    flashIcon();
    reduceLast();
}

void PlatedArmorPower::whenRemoved() {
    if (auto* const monster = dynamic_cast<AbstractMonster*>(owner))
        queueLast<ChangeStateAction>(monster, "ARMOR_BREAK");
}

int ThornsPower::whenHitBy(DamageInfo& info, int damage) {
    if (!info.isAttackOn(*owner)) return damage;
    flashIcon();
    queueFirst<DamageAction>(info.owner, make<DamageInfo>(owner, amount, DamageType::THORNS),
                             AttackEffect::SLASH_HORIZONTAL, true);
    return damage;
}

PowerList armorPowers() { return powersOf<MetallicizePower, PlatedArmorPower, ThornsPower>(); }

} // namespace quillmarn
