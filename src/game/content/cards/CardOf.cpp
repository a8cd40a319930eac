#include "game/content/cards/CardOf.h"

#include "game/base/localization/fillIn.h"
#include "game/content/vfx/CardOwnEffects.h"

namespace quillmarn {

// ---- hooks

bool CardVerbs::checkUsable(AbstractPlayer* player, AbstractMonster* monster) {
    if (!AbstractCard::checkUsable(player, monster)) return false;
    if (isAllowed()) return true;
    unplayableReason = texts.EXTENDED_DESCRIPTION[0];
    return false;
}

void CardVerbs::computeOutgoingValues() {
    whenComputed([this] { AbstractCard::computeOutgoingValues(); });
}

void CardVerbs::computeValuesAgainst(AbstractMonster* monster) {
    whenComputed([=, this] { AbstractCard::computeValuesAgainst(monster); });
}

void CardVerbs::refreshConditionalGlow() { glowColor = glowsGold() ? goldGlowColor : defaultGlowColor; }

const std::string& CardVerbs::printedText() const {
    return upgraded && !texts.UPGRADE_DESCRIPTION.empty() ? texts.UPGRADE_DESCRIPTION : texts.DESCRIPTION;
}

void CardVerbs::tell(int count) {
    if (!hand().holdsCard(this)) return; // the text is kept up to date only in the hand
    isTelling = true;
    describe(printedText() + ' ' + fillIn(texts.EXTENDED_DESCRIPTION[0], {{"n", count}}));
}

void CardVerbs::restoreBaseDescription() {
    if (std::exchange(isTelling, false)) describe(printedText());
}

// ---- verbs

Ref<DamageInfo> CardVerbs::hitFor(int amount) const {
    return make<DamageInfo>(player(), amount, damageTypeForTurn);
}

void CardVerbs::attackFor(int amount, AbstractMonster* monster, AttackEffect effect) {
    queueLast<DamageAction>(monster, hitFor(amount), effect);
}

void CardVerbs::attackAll(AttackEffect effect, bool isFast) {
    queueLast<DamageAllEnemiesAction>(player(), multiDamage, damageTypeForTurn, effect, isFast);
}

void CardVerbs::attackAllFor(int amount, AttackEffect effect) {
    queueLast<DamageAllEnemiesAction>(player(), DamageInfo::buildDamageMatrix(amount, true),
                                      damageTypeForTurn, effect);
}

void CardVerbs::cleaveAll() {
    sound("ATTACK_HEAVY");
    effect<CleaveEffect>(0.1f);
    attackAll();
}

void CardVerbs::spendAllEnergy(std::function<void(int x)> effect, int bonus) {
    queueLast<XCostAction>(this, std::move(effect), bonus);
}

void CardVerbs::playItself() {
    AbstractDungeon::actionManager->cardQueue.push_back(CardQueueItem::atEndOfTurn(this));
}

} // namespace quillmarn
