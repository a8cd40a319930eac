// What a pile holds, random picks from it, other piles made of it.
#include "game/run/cards/CardGroup.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "compat/LogManager.h"
#include "compat/Text.h"
#include "engine/math/MathUtils.h"
#include "game/base/core/Random.h"
#include "game/base/core/textOf.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

using Cards = std::vector<Ref<AbstractCard>>;

template <class Accept> CardGroup select(const CardGroup& source, Accept accept) {
    CardGroup selection(CardGroupType::UNSPECIFIED);
    std::ranges::copy_if(source.cards, std::back_inserter(selection.cards), accept);
    return selection;
}

template <class Key> CardGroup::Order by(Key key) {
    return [key](const AbstractCard& a, const AbstractCard& b) { return key(a) < key(b); };
}

// An index below `count`, from `cardRng` or from chance that no seed repeats.
int drawIndex(bool useRunStream, int count) {
    return useRunStream ? AbstractDungeon::cardRng->random(count - 1)
                        : engine::MathUtils::randomIntUpTo(count - 1);
}

// The cards that fit are sorted by id before the draw, so that the order of the pile plays no part.
template <class Accept, class Draw>
AbstractCard* pick(const Cards& cards, const char* kind, Accept accept, Draw draw) {
    Cards candidates;
    std::ranges::copy_if(cards, std::back_inserter(candidates), accept);
    if (candidates.empty()) {
        compat::LogManager::obtainLogger().logInfo(std::string("No cards left for type: ") + kind);
        return nullptr;
    }
    std::ranges::stable_sort(candidates, [](const auto& a, const auto& b) { return a->compareById(*b) < 0; });
    return candidates[draw(int(candidates.size()))].get();
}

} // namespace

CardGroup::CardGroup(CardGroupType type) : groupType(type) {}
CardGroup::~CardGroup() = default;
CardGroup::CardGroup(CardGroup&&) = default;

CardGroup::CardGroup(const CardGroup& source, CardGroupType type) : groupType(type) {
    cards.reserve(source.cards.size());
    for (const auto& card : source.cards) cards.push_back(card->copySameInstance());
}

// ---- what is in it

bool CardGroup::holdsCard(const AbstractCard* card) const {
    return std::ranges::any_of(cards, [=](const auto& held) { return held == card; });
}

std::vector<std::string> CardGroup::idList() const {
    std::vector<std::string> ids;
    for (const auto& card : cards) ids.push_back(card->cardId);
    return ids;
}

std::vector<std::string> CardGroup::idListWithUpgrades() const {
    std::vector<std::string> ids;
    for (const auto& card : cards) ids.push_back(card->idWithUpgradeCount());
    return ids;
}

std::vector<CardSave> CardGroup::savedForm() const {
    std::vector<CardSave> saves;
    for (const auto& card : cards) saves.push_back({card->cardId, card->timesUpgraded, card->misc});
    return saves;
}

std::string CardGroup::toString() const { return fmt::format("{}", fmt::join(idList(), "\n")); }

bool CardGroup::anyCardAffordable() const {
    return std::ranges::any_of(
        cards, [](const auto& card) { return card->checkUsable(AbstractDungeon::player, nullptr); });
}

bool CardGroup::hasUpgradable() const {
    return std::ranges::any_of(cards, [](const auto& card) { return card->isUpgradable(); });
}

bool CardGroup::hasNoRare() const {
    return std::ranges::none_of(cards, [](const auto& card) { return card->rarity == CardRarity::RARE; });
}

bool CardGroup::moreThanFourCurses() const {
    return std::ranges::count(cards, CardType::CURSE, [](const auto& card) { return card->type; }) > 4;
}

std::map<std::string, int> CardGroup::countNonBasic() const {
    std::map<std::string, int> counts;
    for (const auto& card : cards)
        if (card->rarity != CardRarity::BASIC) ++counts[card->cardId];
    return counts;
}

int CardGroup::countIdsHeldFourTimes() const {
    return int(std::ranges::count_if(countNonBasic(), [](const auto& entry) { return entry.second > 3; }));
}

bool CardGroup::nonBasicAllDistinct() const {
    return std::ranges::all_of(countNonBasic(), [](const auto& entry) { return entry.second == 1; });
}

// ---- plain changes

void CardGroup::emptyGroup() { cards.clear(); }
void CardGroup::putOnTop(Ref<AbstractCard> card) {
    if (groupType == CardGroupType::HAND) card->resetRenderState();
    cards.push_back(std::move(card));
}
void CardGroup::putAtBottom(Ref<AbstractCard> card) { cards.insert(cards.begin(), std::move(card)); }
void CardGroup::removeTopCard() { cards.pop_back(); }
void CardGroup::removeCard(const AbstractCard& card) {
    std::erase_if(cards, [&](const auto& held) { return held == &card; });
}

void CardGroup::putAtRandomSpot(Ref<AbstractCard> card) {
    const int spot = isEmpty() ? 0 : AbstractDungeon::cardRandomRng->random(cardCount() - 1);
    cards.insert(cards.begin() + spot, std::move(card));
}

void CardGroup::addClearingHover(Ref<AbstractCard> card) {
    card->clearHoverFlags();
    putOnTop(std::move(card));
}

bool CardGroup::removeFirstById(const std::string& id) {
    const auto found = std::ranges::find(
        cards, id, [](const auto& card) -> const auto& { return card->cardId; });
    if (found == cards.end()) return false;
    cards.erase(found);
    return true;
}

void CardGroup::refreshAllValues() {
    for (const auto& card : cards) card->computeOutgoingValues();
}

void CardGroup::shuffleWithDungeonRng() { shuffleWithRng(*AbstractDungeon::shuffleRng); }
void CardGroup::shuffleWithRng(Random& stream) { stream.shuffle(cards); }

// ---- picks

AbstractCard* CardGroup::randomCardWithRng(Random& stream) const {
    return isEmpty() ? nullptr : cards[stream.random(cardCount() - 1)].get();
}

AbstractCard* CardGroup::randomCard(bool useRunStream) const {
    return isEmpty() ? nullptr : cards[drawIndex(useRunStream, cardCount())].get();
}

AbstractCard* CardGroup::randomOfRarity(bool useRunStream, CardRarity rarity) const {
    return pick(
        cards, textOf(groupType), [=](const auto& card) { return card->rarity == rarity; },
        [=](int count) { return drawIndex(useRunStream, count); });
}

AbstractCard* CardGroup::randomOfRarityWithRng(Random& stream, CardRarity rarity) const {
    return pick(
        cards, textOf(groupType), [=](const auto& card) { return card->rarity == rarity; },
        [&](int count) { return stream.random(count - 1); });
}

AbstractCard* CardGroup::randomOfType(CardType type, bool useRunStream) const {
    return pick(
        cards, textOf(type), [=](const auto& card) { return card->type == type; },
        [=](int count) { return drawIndex(useRunStream, count); });
}

// ---- other groups made from it

CardGroup CardGroup::upgradableCopy() const {
    return select(*this, [](const auto& card) { return card->isUpgradable(); });
}

CardGroup CardGroup::removableCopy() const {
    return select(*this, [](const auto& card) { return card->canLeaveDeck(); });
}

CardGroup CardGroup::filteredCopy(CardType type) const {
    CardGroup selection = select(*this, [=](const auto& card) { return card->type == type; });
    std::ranges::reverse(selection.cards);
    return selection;
}

CardGroup CardGroup::sortedByColour() const {
    CardGroup sorted = select(*this, [](const auto&) { return true; });
    sorted.sortHelper(by([](const AbstractCard& card) { return card.color; }), true);
    return sorted;
}

CardGroup CardGroup::copyExcludingBottled(const CardGroup& source) {
    return select(source, [](const auto& card) { return !card->isBottled(); });
}

void CardGroup::sortHelper(const Order& precedes, bool ascending) {
    std::ranges::stable_sort(
        cards, [&](const auto& a, const auto& b) { return ascending ? precedes(*a, *b) : precedes(*b, *a); });
}

void CardGroup::sortByRarity(bool ascending) {
    sortHelper(by([](const AbstractCard& card) { return card.rarity; }), ascending);
}
void CardGroup::sortByRarityStatusLast(bool ascending) {
    sortByRarity(ascending);
    sortHelper(by([](const AbstractCard& card) { return card.type == CardType::STATUS; }), true);
}
void CardGroup::sortByType(bool ascending) {
    sortHelper(by([](const AbstractCard& card) { return card.type; }), ascending);
}
void CardGroup::sortByLockedness(bool ascending) {
    sortHelper(by([](const AbstractCard& card) {
                   return UnlockTracker::cardIsLocked(card.cardId)  ? 2
                          : UnlockTracker::cardWasSeen(card.cardId) ? 0
                                                                    : 1;
               }),
               ascending);
}
void CardGroup::sortByCost(bool ascending) {
    sortHelper(by([](const AbstractCard& card) { return card.cost; }), ascending);
}
void CardGroup::sortByName(bool ascending) {
    sortHelper([](const AbstractCard& a,
                  const AbstractCard& b) { return compat::compareAlphabetically(a.name, b.name) < 0; },
               ascending);
}

} // namespace quillmarn
