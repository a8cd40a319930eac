#include "game/run/cards/CardHelper.h"

#include <algorithm>

#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

const CardGroup& deck() { return AbstractDungeon::player->masterDeck; }

CardGroup purgeable(CardType type) {
    CardGroup cards = CardGroup::copyExcludingBottled(deck());
    std::erase_if(cards.cards, [=](const auto& card) { return card->type != type; });
    return cards;
}

} // namespace

void CardHelper::recordObtainedCard(const std::string& id, CardRarity rarity) {
    if (rarity == CardRarity::BASIC || rarity == CardRarity::SPECIAL || rarity == CardRarity::CURSE) return;
    ++obtainedCards[id];
    UnlockTracker::noteCardSeen(id);
}

bool CardHelper::deckHasBigAttack() {
    return std::ranges::any_of(deck().attacksOnly().cards,
                               [](const auto& card) { return card->baseDamage >= 10; });
}

bool CardHelper::deckHasType(CardType type) { return !deck().filteredCopy(type).isEmpty(); }
bool CardHelper::purgeableHasType(CardType type) { return !purgeable(type).isEmpty(); }

AbstractCard* CardHelper::randomPurgeableOfType(CardType type, Random& stream) {
    return purgeable(type).randomCardWithRng(stream);
}

} // namespace quillmarn
