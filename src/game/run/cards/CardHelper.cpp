#include "game/run/cards/CardHelper.h"

#include <fmt/format.h>

#include "compat/LogManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

void note(std::string_view line) { compat::LogManager::obtainLogger().logInfo(line); }

const CardGroup& deck() { return AbstractDungeon::player->masterDeck; }

CardGroup purgeable(CardType type) {
    CardGroup cards = CardGroup::copyExcludingBottled(deck());
    std::erase_if(cards.cards, [=](const auto& card) { return card->type != type; });
    return cards;
}

} // namespace

void CardHelper::recordObtainedCard(const std::string& id, CardRarity rarity) {
    using enum CardRarity;
    if (const char* untracked = rarity == BASIC     ? "BASIC"
                                : rarity == SPECIAL ? "SPECIAL"
                                : rarity == CURSE   ? "CURSE"
                                                    : nullptr)
        return note(fmt::format("No need to track rarity type: {}", untracked));
    const int count = ++obtainedCards[id];
    note(count == 1 ? fmt::format("Obtained {}. Creating new map entry.", id)
                    : fmt::format("Obtained {}. You have {} now", id, count));
    UnlockTracker::noteCardSeen(id);
}

void CardHelper::clearObtainedCards() {
    note("Clearing CardHelper (obtained cards)");
    obtainedCards = {};
}

bool CardHelper::deckHasBigAttack() {
    for (const auto& card : deck().cards) {
        if (card->type != CardType::ATTACK || card->baseDamage < 10) continue;
        note(card->name + " is 10 Attack!");
        return true;
    }
    return false;
}

bool CardHelper::deckHasType(CardType type) { return !deck().filteredCopy(type).isEmpty(); }
bool CardHelper::purgeableHasType(CardType type) { return !purgeable(type).isEmpty(); }

AbstractCard* CardHelper::randomPurgeableOfType(CardType type, Random& stream) {
    return purgeable(type).randomCardWithRng(stream);
}

} // namespace quillmarn
