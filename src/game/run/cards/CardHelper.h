#pragma once
// The cards obtained in this run, and what events and relics ask about the deck.
#include <string>

#include "compat/OrderedMap.h"
#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"

namespace quillmarn {

struct CardHelper {
    static void recordObtainedCard(const std::string& id, CardRarity rarity); // only cards that are offered
    static void clearObtainedCards();
    static inline compat::OrderedMap<int> obtainedCards; // how often, by id

    static bool deckHasBigAttack(); // of 10 damage or more
    static bool deckHasType(CardType type);
    // Whether the deck has a card of that type that is in no bottle.
    static bool purgeableHasType(CardType type);
    static AbstractCard* randomPurgeableOfType(CardType type, Random& stream); // in no bottle; may be null

    static constexpr engine::Color colorFromRgb(int r, int g, int b) { // each up to 255
        return {float(r) / 255, float(g) / 255, float(b) / 255, 1};
    }
};

} // namespace quillmarn
