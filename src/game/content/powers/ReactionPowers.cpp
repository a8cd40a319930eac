#include "game/content/powers/ReactionPowers.h"

#include "game/content/cards/statuses.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/GainActions.h"
#include "game/run/actions/common/MakeCardActions.h"
#include "game/run/actions/common/MonsterActions.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/characters/AbstractCreature.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

bool isWoundingAttack(const DamageInfo& info, int damage, const AbstractCreature& target) {
    return info.isAttack() && damage > 0 && damage < target.currentHp;
}

void MalleablePower::stackAmount(int added) {
    amount += added;
    basePower += added;
}

int MalleablePower::whenHitBy(DamageInfo& info, int damage) {
    if (!isWoundingAttack(info, damage, *owner)) return damage;
    flashIcon();
    if (owner->isPlayer)
        queueFirst<GainBlockAction>(owner, owner, amount);
    else
        queueLast<GainBlockAction>(owner, owner, amount);
    ++amount;
    refreshDescription();
    return damage;
}

void MalleablePower::whenTurnEnds(bool) {
    if (!owner->isPlayer) soften();
}

void MalleablePower::whenRoundEnds() {
    if (owner->isPlayer) soften();
}

void MalleablePower::soften() {
    amount = basePower;
    refreshDescription();
}

float FlightPower::adjustDamageTakenFinal(float damage, DamageType type) {
    return type == DamageType::NORMAL ? damage / 2 : damage;
}

int FlightPower::whenHitBy(DamageInfo& info, int damage) {
    if (info.isAttack() && damage > 0 && damage / 2 < owner->currentHp) {
        flashIcon();
        reduceLast();
    }
    return damage;
}

void FlightPower::whenTurnBegins() {
    amount = storedAmount;
    refreshDescription();
}

void FlightPower::whenRemoved() {
    if (auto* const monster = dynamic_cast<AbstractMonster*>(owner))
        queueLast<ChangeStateAction>(monster, "GROUNDED");
}

void SharpHidePower::whenCardPlayed(AbstractCard& card, UseCardAction&) {
    if (card.type != CardType::ATTACK) return;
    flashIcon();
    queueLast<DamageAction>(AbstractDungeon::player, make<DamageInfo>(owner, amount, DamageType::THORNS),
                            AttackEffect::SLASH_HORIZONTAL);
}

void PainfulStabsPower::whenOwnerInflictsDamage(DamageInfo& info, int damage, AbstractCreature&) {
    if (damage > 0 && info.type != DamageType::THORNS) queueLast<MakeTempCardInDiscardAction>(make<Wound>());
}

PowerList reactionPowers() {
    return powersOf<MalleablePower, FlightPower, SharpHidePower, PainfulStabsPower>();
}

} // namespace quillmarn
