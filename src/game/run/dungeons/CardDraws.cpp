// The cards that an act offers, and every way to draw from them.
#include <algorithm>

#include "game/base/core/Random.h"
#include "game/base/core/textOf.h"
#include "game/run/CurrentRun.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;
using enum CardRarity;

constexpr CardGroupType POOL = CardGroupType::CARD_POOL;
CardGroup Dungeon::commonCardPool(POOL), Dungeon::uncommonCardPool(POOL), Dungeon::rareCardPool(POOL),
    Dungeon::colorlessCardPool(POOL), Dungeon::curseCardPool(POOL);
CardGroup Dungeon::srcCommonCardPool(POOL), Dungeon::srcUncommonCardPool(POOL),
    Dungeon::srcRareCardPool(POOL), Dungeon::srcColorlessCardPool(POOL), Dungeon::srcCurseCardPool(POOL);
Ref<AbstractCard> Dungeon::transformedCard;

namespace {

using Pools = std::initializer_list<const CardGroup*>;

const Pools SOURCE_POOLS{&Dungeon::srcCommonCardPool, &Dungeon::srcUncommonCardPool,
                         &Dungeon::srcRareCardPool};

CardGroup* poolOf(CardRarity rarity) {
    switch (rarity) {
    case COMMON: return &Dungeon::commonCardPool;
    case UNCOMMON: return &Dungeon::uncommonCardPool;
    case RARE: return &Dungeon::rareCardPool;
    case CURSE: return &Dungeon::curseCardPool;
    default: return nullptr;
    }
}

CardGroup& sourcePoolOf(CardRarity rarity) {
    return rarity == UNCOMMON ? Dungeon::srcUncommonCardPool
           : rarity == RARE   ? Dungeon::srcRareCardPool
                              : Dungeon::srcCommonCardPool;
}

template <class Fits> const AbstractCard* pick(Pools pools, Random& stream, Fits&& fits) {
    std::vector<const AbstractCard*> candidates;
    for (const CardGroup* pool : pools)
        for (const auto& card : pool->cards)
            if (fits(*card)) candidates.push_back(card.get());
    return candidates.empty() ? nullptr : candidates[size_t(stream.random(int(candidates.size()) - 1))];
}

bool isForFights(const AbstractCard& card) { return !card.carriesTag(CardTags::HEALING); }
auto isOtherThan(const AbstractCard& card) {
    return [&card](const AbstractCard& other) { return other.cardId != card.cardId; };
}

Ref<AbstractCard> copyOf(const AbstractCard* card) { return card ? card->freshCopy() : nullptr; }

CardList cardsOfThisRun() {
    using enum CardColor;
    CardList cards;
    if (ModHelper::isModActive("Colorless Cards")) CardLibrary::addCardsToPool(COLORLESS, cards);
    if (!ModHelper::isModActive("Diverse")) {
        Dungeon::player->fillCardPool(cards);
        return cards;
    }
    for (const CardColor color : {RED, GREEN, BLUE}) CardLibrary::addCardsToPool(color, cards);
    if (!UnlockTracker::characterIsLocked("Vuzudiz")) CardLibrary::addCardsToPool(PURPLE, cards);
    return cards;
}

// Draws until the card is new to the reward; a pool that has no such card adds nothing.
template <class Draw> void addNewCard(CardList& reward, Draw&& draw) {
    for (int tries = 0; tries < 1000; ++tries) {
        const AbstractCard* const card = draw();
        if (!card) return;
        const auto isNew = isOtherThan(*card);
        if (std::ranges::all_of(reward, [&](const auto& offered) { return isNew(*offered); }))
            return reward.push_back(card->freshCopy());
        logRun("DUPE: {}", card->name);
    }
}

} // namespace

void AbstractDungeon::initCardPools() {
    logRun("INIT CARD POOL");
    const Stopwatch watch;
    const std::pair<CardGroup*, CardGroup*> pools[] = {{&commonCardPool, &srcCommonCardPool},
                                                       {&uncommonCardPool, &srcUncommonCardPool},
                                                       {&rareCardPool, &srcRareCardPool},
                                                       {&colorlessCardPool, &srcColorlessCardPool},
                                                       {&curseCardPool, &srcCurseCardPool}};
    for (const auto& [pool, source] : pools) pool->emptyGroup();
    for (const auto& [hash, card] : CardLibrary::cards) {
        if (CardLibrary::isRandomCurse(*card)) curseCardPool.cards.push_back(card);
        if (card->color == CardColor::COLORLESS && card->type != CardType::STATUS && poolOf(card->rarity))
            colorlessCardPool.cards.push_back(card);
    }
    logRun("COLORLESS CARDS: {}", colorlessCardPool.cardCount());
    logRun("CURSE CARDS: {}", curseCardPool.cardCount());
    for (const auto& card : cardsOfThisRun()) {
        if (CardGroup* pool = poolOf(card->rarity))
            pool->cards.push_back(card);
        else
            logRun("Unspecified rarity: {} when creating pools!", textOf(card->rarity));
    }
    for (const auto& [pool, source] : pools) source->cards.assign(pool->cards.rbegin(), pool->cards.rend());
    logRun("Cardpool load time: {}ms", watch.millis());
}

// ---- rewards

CardRarity AbstractDungeon::rollCardRarity() {
    const int roll = cardRng->random(99) + rareChanceOffset;
    if (AbstractRoom* room = roomOfCurrentNode()) return room->cardRarityFor(roll);
    return roll < 3 ? RARE : roll < 40 ? UNCOMMON : COMMON;
}

CardRarity AbstractDungeon::rollRareOrUncommon(float rareChance) {
    return cardRng->randomBoolean(rareChance) ? RARE : UNCOMMON;
}

int AbstractDungeon::cardRewardSize() {
    int count = 3;
    walk(player->relics, [&](AbstractRelic& relic) { count = relic.adjustRewardCardCount(count); });
    return count - ModHelper::isModActive("Binary");
}

CardList AbstractDungeon::rollCardReward() {
    CardList reward;
    const bool isOfAnyColor = player->holdsRelic("PrismaticShard");
    for (int left = cardRewardSize(); left > 0; --left) {
        const CardRarity rarity = rollCardRarity();
        if (rarity == RARE) rareChanceOffset = rareChanceOffsetStart;
        if (rarity == COMMON)
            rareChanceOffset = std::max(rareChanceOffset - rareChanceOffsetStep, rareChanceOffsetMin);
        addNewCard(reward, [=] {
            return isOfAnyColor ? CardLibrary::randomAnyColorOfRarity(rarity) : getCard(rarity);
        });
    }
    const float upgradeChance = CurrentRun::dungeon->row.upgradeChance * (ascensionLevel < 12 ? 1 : 0.5f);
    for (const auto& card : reward) {
        if (card->rarity != RARE && cardRng->randomBoolean(upgradeChance) && card->isUpgradable())
            card->applyUpgrade();
        else
            walk(player->relics, [&](AbstractRelic& relic) { relic.adjustCardBeforeObtainShown(*card); });
    }
    return reward;
}

CardList AbstractDungeon::rollColorlessReward() {
    CardList reward;
    for (int left = cardRewardSize(); left > 0; --left) {
        const CardRarity rarity = rollRareOrUncommon(colorlessRareChance);
        if (rarity == RARE) rareChanceOffset = rareChanceOffsetStart;
        addNewCard(reward, [=] { return getColorlessCardFromPool(rarity); });
    }
    return reward;
}

// ---- single cards

const AbstractCard* AbstractDungeon::getCard(CardRarity rarity) { return getCardUsingRng(rarity, *cardRng); }

const AbstractCard* AbstractDungeon::getCardUsingRng(CardRarity rarity, Random& stream) {
    if (const CardGroup* pool = poolOf(rarity)) return pool->randomCardWithRng(stream);
    logRunError("No rarity on getCard in Abstract Dungeon");
    return nullptr;
}

const AbstractCard* AbstractDungeon::getCardWithoutRng(CardRarity rarity) {
    if (rarity == CURSE) {
        const AbstractCard* const curse = CardLibrary::randomCurse();
        if (curse) UnlockTracker::noteCardSeen(curse->cardId);
        return curse;
    }
    if (const CardGroup* pool = poolOf(rarity)) return pool->randomCard(false);
    logRun("Check getCardWithoutRng");
    return nullptr;
}

Ref<AbstractCard> AbstractDungeon::newRandomCurse() { return copyOf(getCardWithoutRng(CURSE)); }

// If the rarity has no card of that type, a common or uncommon Power is looked for among rarer cards,
// anything else among commoner ones.
const AbstractCard* AbstractDungeon::getCardFromPool(CardRarity rarity, CardType type, bool useRng) {
    std::vector order{RARE, UNCOMMON, COMMON, CURSE};
    if (type == CardType::POWER && rarity != RARE) order = {COMMON, UNCOMMON, RARE};
    for (auto asked = std::ranges::find(order, rarity); asked != order.end(); ++asked) {
        if (const AbstractCard* card = poolOf(*asked)->randomOfType(type, useRng)) return card;
        logRun("Could not find {} card of type: {}", textOf(*asked), textOf(type));
    }
    logRunError("Default in getCardFromPool");
    return nullptr;
}

const AbstractCard* AbstractDungeon::getColorlessCardFromPool(CardRarity rarity) {
    if (rarity == UNCOMMON || rarity == RARE) return colorlessCardPool.randomOfRarity(true, rarity);
    logRunError("getColorlessCardFromPool");
    return nullptr;
}

Ref<AbstractCard> AbstractDungeon::shuffledColorlessOfRarity(CardRarity rarity) {
    shuffleRng->shuffle(colorlessCardPool.cards);
    for (const CardRarity wanted : {rarity, rarity == RARE ? UNCOMMON : rarity})
        for (const auto& card : colorlessCardPool.cards)
            if (card->rarity == wanted) return card->freshCopy();
    return copyOf(CardLibrary::cardById("Swift Strike"));
}

const AbstractCard* AbstractDungeon::rollCardFromPools() {
    return sourcePoolOf(rollCardRarity()).randomCardWithRng(*cardRandomRng);
}

const AbstractCard* AbstractDungeon::randomSourcePoolCard() {
    return pick(SOURCE_POOLS, *cardRandomRng, [](const AbstractCard&) { return true; });
}

const AbstractCard* AbstractDungeon::randomCombatCard() {
    return pick(SOURCE_POOLS, *cardRandomRng, isForFights);
}

const AbstractCard* AbstractDungeon::randomCombatCardOfType(CardType type) {
    return pick(SOURCE_POOLS, *cardRandomRng,
                [=](const AbstractCard& card) { return card.type == type && isForFights(card); });
}

const AbstractCard* AbstractDungeon::randomColorlessCombatCard() {
    return randomColorlessCardWith(*cardRandomRng);
}

const AbstractCard* AbstractDungeon::randomColorlessCardWith(Random& stream) {
    return pick({&srcColorlessCardPool}, stream, isForFights);
}

CardGroup AbstractDungeon::rarePoolAsGroup() {
    CardGroup group(CardGroupType::UNSPECIFIED);
    for (const auto& card : rareCardPool.cards) group.putAtBottom(card->freshCopy());
    return group;
}

// ---- transforms

// A card for which there is no other stays what it is.
void AbstractDungeon::transformCard(const AbstractCard& card, bool autoUpgrade, Random& stream) {
    switch (card.color) {
    case CardColor::COLORLESS: transformedCard = copyOf(colorlessTransformCandidate(card, stream)); break;
    case CardColor::CURSE: transformedCard = copyOf(CardLibrary::randomCurseOtherThan(card, stream)); break;
    default: transformedCard = transformCandidate(card, stream);
    }
    if (!transformedCard) transformedCard = card.freshCopy();
    UnlockTracker::noteCardSeen(transformedCard->cardId);
    if (autoUpgrade && transformedCard->isUpgradable()) transformedCard->applyUpgrade();
}

void AbstractDungeon::transformCardUnseeded(const AbstractCard& card) {
    Random unseeded;
    transformCard(card, false, unseeded);
}

Ref<AbstractCard> AbstractDungeon::takeTransformedCard() { return std::exchange(transformedCard, nullptr); }

Ref<AbstractCard> AbstractDungeon::transformCandidate(const AbstractCard& card, Random& stream) {
    if (card.color == CardColor::CURSE) return copyOf(CardLibrary::randomCurse());
    if (card.color == CardColor::COLORLESS)
        return copyOf(pick({&colorlessCardPool}, stream, isOtherThan(card)));
    return copyOf(pick({&commonCardPool, &srcUncommonCardPool, &srcRareCardPool}, stream, isOtherThan(card)));
}

const AbstractCard* AbstractDungeon::colorlessTransformCandidate(const AbstractCard& card, Random& stream) {
    return pick({&srcColorlessCardPool}, stream, isOtherThan(card));
}

Ref<AbstractCard> AbstractDungeon::transformedCopyUnseeded(const AbstractCard& card) {
    Random unseeded;
    if (card.color == CardColor::CURSE) return copyOf(CardLibrary::randomCurseOtherThan(card, unseeded));
    return transformCandidate(card, unseeded);
}

// The old card stays out of the draw, and afterwards lies on top of its pool.
void AbstractDungeon::transformCardFromSource(const AbstractCard& card) {
    logRun("Transform using SRC pool...");
    if (card.rarity == SPECIAL) logRun("Transform called on a strange card type: {}", textOf(card.type));
    CardGroup& pool = sourcePoolOf(card.rarity == CURSE ? RARE : card.rarity);
    const bool isOfPool = card.rarity == COMMON || card.rarity == UNCOMMON || card.rarity == RARE;
    if (isOfPool) pool.removeFirstById(card.cardId);
    const bool isOutOfRares = &pool == &srcRareCardPool && pool.isEmpty();
    transformedCard = copyOf((isOutOfRares ? srcUncommonCardPool : pool).randomCard(false));
    if (isOfPool) pool.putOnTop(card.freshCopy());
}

} // namespace quillmarn
