#pragma once
// Every card of the game, one of each, by its id.
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/cards/CardSave.h"

namespace quillmarn {

using CardList = std::vector<Ref<AbstractCard>>;

struct CardLibrary {
    static void createTables(); // empties the library
    static void loadAllCards(); // called once the texts are loaded, and again for another save slot

    static AbstractCard* cardById(std::string_view id); // null for an unknown id
    static Ref<AbstractCard> newCardCopy(std::string_view id);
    static Ref<AbstractCard> cardFromSave(const CardSave& save);
    // A run's history writes a card as "Bash" or "Bash+1".
    static Ref<AbstractCard> cardFromHistoryText(std::string_view text); // or null
    static bool isHistoryCardText(std::string_view text) { return cardById(text.substr(0, text.find('+'))); }
    static std::string cardNameFromHistoryText(std::string_view text); // the text itself if it names no card

    static CardList cardsOfColor(CardColor color); // the library's own, no copies
    static int seenCount(CardColor color);
    static void addCardsToPool(CardColor color, CardList& pool); // only those that a run may offer

    // Random cards of the library, no copies, from the run's card stream or the given one; null when none
    // fits. Source: CardPicks.cpp.
    static const AbstractCard* randomCurse();
    static const AbstractCard* randomCurseOtherThan(const AbstractCard& card, Random& stream);
    static const AbstractCard* randomAnyColorOfRarity(CardRarity rarity);
    // Never a card that heals.
    static const AbstractCard* randomAnyColorOfTypeAndRarity(CardType type, CardRarity rarity);
    static bool isRandomCurse(const AbstractCard& card); // whether `randomCurse` may return it

    // In the order in which seeded runs draw from them: by the hash of the id.
    static inline std::map<int32_t, Ref<AbstractCard>> cards;
};

} // namespace quillmarn
