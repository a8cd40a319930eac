// Upgrades, copies and costs of cards.
#include "game/run/cards/AbstractCard.h"

#include <fmt/ranges.h>

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "game/base/core/Settings.h"
#include "game/base/core/textOf.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"

#include <tuple>

namespace quillmarn {

namespace {

InstanceId newInstanceId() {
    static InstanceId last = 0;
    return ++last;
}

} // namespace

AbstractCard::AbstractCard(const CardRow& row, CardColor color, CardType type)
    : row(row), cardId(row.id), instanceId(newInstanceId()), type(type), color(color), rarity(row.rarity),
      target(row.target), cost(row.cost.plain), costForTurn(cost), baseDamage(row.damage.plain),
      baseBlock(row.block.plain), baseMagicNumber(row.magic.plain), damage(baseDamage), block(baseBlock),
      magicNumber(baseMagicNumber), isMultiDamage(row.hitsAll), misc(row.misc), exhaust(row.exhaust.plain),
      isEthereal(row.ethereal.plain), isInnate(row.innate.plain), selfRetain(row.selfRetain.plain),
      showEvokeValue(row.evokes.plain >= 0), showEvokeOrbCount(row.evokes.plain),
      hitbox(HITBOX_WIDTH(), HITBOX_HEIGHT()), texts(LocalizedStrings::getCardStrings(cardId)) {
    name = texts.NAME;
    rawDescription = texts.DESCRIPTION;
    if (name.empty() || rawDescription.empty()) logRun("Card initialized incorrecty");
}

float AbstractCard::CARD_WIDTH() { return 300 * Settings::scale; }
float AbstractCard::CARD_HEIGHT() { return 420 * Settings::scale; }
float AbstractCard::HITBOX_WIDTH() { return 0.7f * CARD_WIDTH(); }
float AbstractCard::HITBOX_HEIGHT() { return 0.7f * CARD_HEIGHT(); }

bool AbstractCard::canLeaveDeck() const {
    return cardId != "Zezarovovedovi" && cardId != "CurseOfTheBell" && cardId != "AscendersBane";
}

void AbstractCard::endOfTurnEthereal() {
    if (isEthereal) queueFirst<ExhaustSpecificCardAction>(this, AbstractDungeon::player->hand);
}

bool AbstractCard::isUpgradable() const {
    return !upgraded && type != CardType::STATUS && type != CardType::CURSE;
}

void AbstractCard::applyUpgrade() {
    if (upgraded) return;
    markUpgradedName();
    const auto gain = [](const Printed<int>& number) { return number.upgraded - number.plain; };
    if (const int n = gain(row.damage)) raiseBaseDamage(n);
    if (const int n = gain(row.block)) raiseBaseBlock(n);
    if (const int n = gain(row.magic)) raiseMagicNumber(n);
    if (gain(row.cost)) changeBaseCost(row.cost.upgraded);
    showEvokeOrbCount += gain(row.evokes);
    const auto change = [](bool& flag, const Printed<bool>& printed) {
        if (printed.plain != printed.upgraded) flag = printed.upgraded;
    };
    change(exhaust, row.exhaust);
    change(isEthereal, row.ethereal);
    change(isInnate, row.innate);
    change(selfRetain, row.selfRetain);
    if (!texts.UPGRADE_DESCRIPTION.empty()) describe(texts.UPGRADE_DESCRIPTION);
}

void AbstractCard::showUpgradedValues(bool isInHand) {
    damage = baseDamage;
    block = baseBlock;
    magicNumber = baseMagicNumber;
    if (isInHand) computeOutgoingValues();
    isCostModified |= upgradedCost;
    isDamageModified |= upgradedDamage;
    isBlockModified |= upgradedBlock;
    isMagicNumberModified |= upgradedMagicNumber;
}

void AbstractCard::raiseBaseDamage(int n) {
    baseDamage += n;
    upgradedDamage = true;
}
void AbstractCard::raiseBaseBlock(int n) {
    baseBlock += n;
    upgradedBlock = true;
}
void AbstractCard::raiseMagicNumber(int n) {
    magicNumber = baseMagicNumber += n;
    upgradedMagicNumber = true;
}

void AbstractCard::markUpgradedName() {
    ++timesUpgraded;
    upgraded = true;
    name += '+';
}

void AbstractCard::changeBaseCost(int newCost) {
    if (cost >= 0) newCost = std::min(newCost, cost); // the fight may have made it cheaper
    if (costForTurn > 0) costForTurn = std::max(0, costForTurn + newCost - cost);
    costForTurn = std::max(0, costForTurn);
    cost = newCost;
    upgradedCost = true;
}

Ref<AbstractCard> AbstractCard::copyWithStats() const {
    Ref<AbstractCard> copy = freshCopy();
    for (int i = 0; i < timesUpgraded; ++i) copy->applyUpgrade();
    copy->name = name;
    copy->target = target;
    copy->upgraded = upgraded;
    copy->timesUpgraded = timesUpgraded;
    copy->baseDamage = baseDamage;
    copy->baseBlock = baseBlock;
    copy->baseMagicNumber = baseMagicNumber;
    copy->cost = cost;
    copy->costForTurn = costForTurn;
    copy->isCostModified = isCostModified;
    copy->isCostModifiedForTurn = isCostModifiedForTurn;
    copy->inBottleFlame = inBottleFlame;
    copy->inBottleLightning = inBottleLightning;
    copy->inBottleTornado = inBottleTornado;
    copy->isSeen = isSeen;
    copy->isLocked = isLocked;
    copy->misc = misc;
    copy->freeToPlayOnce = freeToPlayOnce;
    return copy;
}

Ref<AbstractCard> AbstractCard::copySameInstance() const {
    Ref<AbstractCard> copy = copyWithStats();
    copy->instanceId = instanceId;
    return copy;
}

void AbstractCard::markLocked() { isLocked = true; }
void AbstractCard::markUnlocked() { isLocked = false; }

std::string AbstractCard::idWithUpgradeCount() const {
    return upgraded ? cardId + '+' + std::to_string(timesUpgraded) : cardId;
}

int AbstractCard::compareById(const AbstractCard& other) const {
    return compat::compareAlphabetically(cardId, other.cardId);
}

std::string AbstractCard::gameDataRow() {
    const std::string words = fmt::format("[{}]", fmt::join(tipKeywords(), ", "));
    const std::tuple cells(name, cardId, rawDescription, imagePath(), words, textOf(color), textOf(type),
                           textOf(rarity), cost, textOf(target), textOf(damageType), baseDamage, baseBlock,
                           -1, -1, -1, baseMagicNumber, isMultiDamage);
    return fmt::format("{}", fmt::join(cells, "\t"));
}

int AbstractCard::priceForRarity(CardRarity rarity) {
    const compat::Logger logger = compat::LogManager::obtainLogger();
    switch (rarity) {
    case CardRarity::COMMON: return 50;
    case CardRarity::UNCOMMON: return 75;
    case CardRarity::RARE: return 150;
    case CardRarity::BASIC:
    case CardRarity::SPECIAL: logger.logError(fmt::format("WHY WE SELLIN' {}", textOf(rarity))); return 9999;
    default: logger.logError("No rarity on this card?"); return 0;
    }
}

void AbstractCard::changeCostForCombat(int delta) {
    if (cost < 0 && (type == CardType::CURSE || type == CardType::STATUS))
        logRun("Curses/Statuses cannot have their costs modified");
    if (cost < 0) return;
    const int newCost = std::max(0, cost + delta);
    if (newCost == cost) return;
    isCostModified = true;
    costForTurn = std::max(0, costForTurn + newCost - cost);
    cost = newCost;
}

void AbstractCard::setTurnCost(int newCost) {
    if (costForTurn < 0) return;
    costForTurn = std::max(0, newCost);
    isCostModifiedForTurn |= costForTurn != cost;
}

void AbstractCard::adjustCost(int delta) {
    if (cost < 0) return;
    const bool isFreeThisTurn = costForTurn == 0;
    const int newCost = std::max(0, (isFreeThisTurn ? cost : costForTurn) + delta);
    isCostModified |= isFreeThisTurn ? newCost > 0 : newCost != cost;
    cost = newCost;
    if (!isFreeThisTurn) costForTurn = newCost;
}

void AbstractCard::resetValues() {
    damage = baseDamage;
    block = baseBlock;
    magicNumber = baseMagicNumber;
    isDamageModified = isBlockModified = isMagicNumberModified = isCostModifiedForTurn = false;
    damageTypeForTurn = damageType;
    costForTurn = cost;
    if (std::exchange(isBeingPutAway, false)) restoreBaseDescription();
}

} // namespace quillmarn
