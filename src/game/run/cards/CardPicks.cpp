// Random cards out of the whole library.
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/run/cards/CardGroup.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

const AbstractCard* pickCurse(std::string_view exceptId, Random& stream) {
    CardGroup curses(CardGroupType::UNSPECIFIED);
    for (const auto& [hash, card] : CardLibrary::cards)
        if (CardLibrary::isRandomCurse(*card) && card->cardId != exceptId) curses.cards.push_back(card);
    return curses.randomCardWithRng(stream);
}

template <class Fits> const AbstractCard* pickOfAnyColor(CardRarity rarity, Fits&& fits) {
    CardGroup group(CardGroupType::UNSPECIFIED);
    for (const auto& [hash, card] : CardLibrary::cards) {
        const bool isUnlocked = !UnlockTracker::cardIsLocked(card->cardId) || Settings::isDailyOrTrialRun();
        if (card->rarity == rarity && card->type != CardType::STATUS && card->type != CardType::CURSE &&
            isUnlocked && fits(*card))
            group.putAtBottom(card);
    }
    group.shuffleWithRng(*AbstractDungeon::cardRng);
    return group.randomOfRarity(true, rarity);
}

} // namespace

bool CardLibrary::isRandomCurse(const AbstractCard& card) {
    return card.type == CardType::CURSE && card.canLeaveDeck() && card.cardId != "Pride";
}

const AbstractCard* CardLibrary::randomCurse() { return pickCurse("", *AbstractDungeon::cardRng); }

const AbstractCard* CardLibrary::randomCurseOtherThan(const AbstractCard& card, Random& stream) {
    return pickCurse(card.cardId, stream);
}

const AbstractCard* CardLibrary::randomAnyColorOfRarity(CardRarity rarity) {
    return pickOfAnyColor(rarity, [](const AbstractCard&) { return true; });
}

const AbstractCard* CardLibrary::randomAnyColorOfTypeAndRarity(CardType type, CardRarity rarity) {
    return pickOfAnyColor(rarity, [=](const AbstractCard& card) {
        return card.type == type && !card.carriesTag(CardTags::HEALING);
    });
}

} // namespace quillmarn
