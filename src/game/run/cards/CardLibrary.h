#pragma once
// Every card of the game, one of each, by its id.
#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/cards/CardQueueItem.h"

namespace quillmarn {

using CardList = std::vector<Ref<AbstractCard>>;

struct CardLibrary {
    static void loadAllCards(); // after the texts; again for another save slot

    static AbstractCard* cardById(std::string_view id); // null for an unknown id
    static Ref<AbstractCard> newCardCopy(std::string_view id);
    static Ref<AbstractCard> cardFromSave(const CardSave& save);
    static void addCardsToPool(CardColor color, CardList& pool); // those that are offered

    // In the order in which seeded runs draw from them: by the hash of the id.
    static inline std::map<int32_t, Ref<AbstractCard>> cards;
};

} // namespace quillmarn
