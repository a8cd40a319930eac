// Whether a card can be played, and what it deals and blocks after all modifiers. The hooks asked here only
// compute: their lists do not change meanwhile.
#include "engine/math/MathUtils.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/panels/EnergyPanel.h"

namespace quillmarn {

using engine::MathUtils;

namespace {

enum Refusal { TURN_ENDED = 9, ENTANGLED = 10, NO_ENERGY = 11, POWER_FORBIDS = 13 };

const std::string& textOf(Refusal refusal) {
    return LocalizedStrings::getUIStrings("SingleCardViewPopup").TEXT[refusal];
}

} // namespace

bool AbstractCard::waitsAside() const {
    return AbstractDungeon::screen != CurrentScreen::HAND_SELECT &&
           std::ranges::any_of(AbstractDungeon::actionManager->cardQueue,
                               [this](const CardQueueItem& item) { return item.card == this; });
}

bool AbstractCard::checkUsable(AbstractPlayer*, AbstractMonster* monster) {
    if (costForTurn == CardRow::UNPLAYABLE) {
        const AbstractPlayer& player = *AbstractDungeon::player;
        if (type == CardType::STATUS && !player.holdsRelic("Medical Kit")) return false;
        if (type == CardType::CURSE && !player.holdsRelic("Blue Candle")) return false;
    }
    return targetCheck(monster) && checkEnergy();
}

bool AbstractCard::targetCheck(AbstractMonster* monster) {
    const MonsterGroup* monsters = AbstractDungeon::monstersInRoom();
    if (!(needsTarget() && monster && monster->dying) && !(monsters && monsters->allNearlyDead()))
        return true;
    unplayableReason.clear();
    return false;
}

bool AbstractCard::checkEnergy() {
    const auto refuse = [this](Refusal refusal) {
        unplayableReason = textOf(refusal);
        return false;
    };
    const auto allow = [this](const auto& list) {
        return std::ranges::all_of(list, [this](const auto& item) { return item->allowsCardPlay(*this); });
    };
    const AbstractPlayer& player = *AbstractDungeon::player;
    if (AbstractDungeon::actionManager->turnHasEnded) return refuse(TURN_ENDED);
    if (!allow(player.powers)) return refuse(POWER_FORBIDS);
    if (type == CardType::ATTACK && player.holds<EntanglePower>()) return refuse(ENTANGLED);
    if (!allow(player.relics) || !allow(player.blights)) return false; // they may have set unplayableReason
    for (const Ref<AbstractCard>& card : player.hand.cards)
        if (!card->permitsCardPlay(*this)) return false;
    if (EnergyPanel::readEnergyCount() >= costForTurn || playsForFree() || isInAutoplay) return true;
    return refuse(NO_ENERGY);
}

bool AbstractCard::playsForFree() const {
    if (freeToPlayOnce || !AbstractDungeon::player || !AbstractDungeon::inCombat()) return freeToPlayOnce;
    const AbstractPlayer& player = *AbstractDungeon::player;
    return (type == CardType::ATTACK && player.holds<FreeAttackPower>()) ||
           (type == CardType::SKILL && cost != CardRow::X && player.holds<CorruptionPower>());
}

void AbstractCard::computeBlock() {
    if (baseBlock < 0) return;
    float value = float(baseBlock);
    for (const auto& power : AbstractDungeon::player->powers)
        value = power->adjustBlockGainedForCard(value, *this);
    isBlockModified = MathUtils::floorFast(value) != baseBlock;
    block = MathUtils::floorFast(std::max(value, 0.0f));
}

// Asks in this order: relics, the player's powers, the stance; the target's powers; the player's late ones;
// the target's final ones.
int AbstractCard::damageAgainst(const AbstractMonster* monster) {
    static const std::vector<Ref<AbstractPower>> NOBODYS;
    const AbstractPlayer& player = *AbstractDungeon::player;
    const auto& itsPowers = monster ? monster->powers : NOBODYS;
    const DamageType damageType = damageTypeForTurn;

    float value = float(baseDamage);
    const auto compare = [&] { isDamageModified |= compat::toInt(value) != baseDamage; };
    for (const auto& relic : player.relics) {
        value = relic->adjustCardDamage(*this, value);
        compare();
    }
    for (const auto& power : player.powers) value = power->adjustDamageDealtForCard(value, damageType, *this);
    value = player.stance->adjustCardDamage(value, damageType, *this);
    compare();
    for (const auto& power : itsPowers) value = power->adjustDamageTakenForCard(value, damageType, *this);
    for (const auto& power : player.powers)
        value = power->adjustDamageDealtLateForCard(value, damageType, *this);
    for (const auto& power : itsPowers)
        value = power->adjustDamageTakenFinalForCard(value, damageType, *this);
    value = std::max(value, 0.0f);
    compare();
    return MathUtils::floorFast(value);
}

void AbstractCard::computeOutgoingValues() {
    computeBlock();
    if (baseDamage < 0) return;
    isDamageModified = false;
    damage = damageAgainst(nullptr);
    const MonsterGroup* monsters = AbstractDungeon::monstersInRoom();
    if (isMultiDamage && monsters) multiDamage.assign(monsters->monsters.size(), damage);
}

void AbstractCard::computeValuesAgainst(AbstractMonster* monster) {
    computeBlock();
    if (baseDamage < 0) return;
    isDamageModified = false;
    if (monster && !isMultiDamage) {
        damage = damageAgainst(monster);
        return;
    }
    const MonsterGroup* monsters = AbstractDungeon::monstersInRoom();
    if (!monsters || monsters->monsters.empty()) return;
    multiDamage.clear();
    for (const Ref<AbstractMonster>& each : monsters->monsters)
        multiDamage.push_back(damageAgainst(each->dying || each->escaping ? nullptr : each.get()));
    damage = multiDamage.front();
}

void AbstractCard::showValuesAgainst(AbstractMonster& target) {
    computeValuesAgainst(&target);
    if (!isMultiDamage) return;
    const auto& monsters = AbstractDungeon::monstersInRoom()->monsters;
    damage = multiDamage[size_t(std::ranges::find(monsters, &target) - monsters.begin())];
    isDamageModified = damage != baseDamage;
}

} // namespace quillmarn
