#pragma once
// What the player has obtained in this run, and what events and relics ask of the deck.
#include <string>

#include "compat/OrderedMap.h"
#include "game/base/core/Types.h"

namespace quillmarn {

struct CardHelper {
    static void recordObtainedCard(const std::string& id, CardRarity rarity); // of those that are offered
    static inline compat::OrderedMap<int> obtainedCards;                      // how often, by id

    static bool deckHasBigAttack(); // of 10 damage or more
    static bool deckHasType(CardType type);
    // Cards in bottles do not count. Without one of that type: null.
    static bool purgeableHasType(CardType type);
    static AbstractCard* randomPurgeableOfType(CardType type, Random& stream);
};

} // namespace quillmarn
