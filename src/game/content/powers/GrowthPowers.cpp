#include "game/content/powers/GrowthPowers.h"

#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/DamageInfo.h"
#include "game/run/powers/CommonPowers.h"
#include "game/run/powers/PowerLibrary.h"

namespace quillmarn {

void AngerPower::whenCardPlayed(AbstractCard& card, UseCardAction&) {
    if (card.type != CardType::SKILL) return;
    applyFirst(make<StrengthPower>(owner, amount));
    flashIcon();
}

int AngryPower::whenHitBy(DamageInfo& info, int damage) {
    if (damage > 0 && info.isAttack()) {
        applyFirst(make<StrengthPower>(owner, amount));
        flashIcon();
    }
    return damage;
}

void CuriosityPower::whenCardPlayed(AbstractCard& card, UseCardAction&) {
    if (card.type != CardType::POWER) return;
    flashIcon();
    applyLast(make<StrengthPower>(owner, amount));
}

GenericStrengthUpPower::GenericStrengthUpPower(AbstractCreature* owner, std::string shownName, int amount)
    : PowerOf(owner, amount) {
    name = std::move(shownName);
}

void GenericStrengthUpPower::whenRoundEnds() {
    flashIcon();
    applyLast(make<StrengthPower>(owner, amount));
}

RitualPower::RitualPower(AbstractCreature* owner, int amount, bool onPlayer)
    : PowerOf(owner, amount), onPlayer(onPlayer) {
    justApplied = true;
}

void RitualPower::whenTurnEnds(bool isPlayer) {
    if (!isPlayer) return;
    flashIcon();
    applyLast(make<StrengthPower>(owner, amount));
}

void RitualPower::whenRoundEnds() {
    if (onPlayer || std::exchange(justApplied, false)) return;
    flashIcon();
    applyLast(make<StrengthPower>(owner, amount));
}

PowerList growthPowers() {
    PowerList powers = powersOf<AngerPower, AngryPower, CuriosityPower, RitualPower>();
    powers.push_back({GenericStrengthUpPower::row, [](AbstractCreature* owner, int amount) {
                          return Ref<AbstractPower>(make<GenericStrengthUpPower>(owner, "Growth", amount));
                      }});
    return powers;
}

} // namespace quillmarn
