#include "game/run/cards/CardLibrary.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "compat/LogManager.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Settings.h"
#include "game/base/core/textOf.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

// Each list stands at the end of the source that holds its cards.
CardList starters();
CardList redAttacks(), redSkills(), redPowers();
CardList greenAttacks(), greenSkills(), greenPowers();
CardList blueAttacks(), blueSkills(), bluePowers();
CardList purpleAttacks(), purpleSkills(), purplePowers();
CardList colorlessAttacks(), colorlessSkills(), colorlessPowers();
CardList generatedCards(), optionCards(), statuses(), curses();

namespace {

// A saved card that the game no longer knows becomes this one.
constexpr const char* STAND_IN = "Madness";

// clang-format off
constexpr CardList (*FAMILIES[])() = {
    starters,
    redAttacks, redSkills, redPowers,
    greenAttacks, greenSkills, greenPowers,
    blueAttacks, blueSkills, bluePowers,
    purpleAttacks, purpleSkills, purplePowers,
    colorlessAttacks, colorlessSkills, colorlessPowers,
    generatedCards, optionCards, statuses, curses,
};
// clang-format on

int32_t hashOf(std::string_view id) {
    uint32_t hash = 0;
    for (char letter : id) hash = hash * 31 + static_cast<unsigned char>(letter);
    return int32_t(hash);
}

bool isUnlocked(const AbstractCard& card) {
    return !UnlockTracker::cardIsLocked(card.cardId) || Settings::isDailyOrTrialRun();
}

} // namespace

void CardLibrary::createTables() { cards.clear(); }

void CardLibrary::loadAllCards() {
    const Stopwatch watch;
    createTables();
    for (const auto family : FAMILIES) {
        for (const Ref<AbstractCard>& card : family()) {
            card->isSeen = UnlockTracker::cardWasSeen(card->cardId);
            const bool isNew = cards.emplace(hashOf(card->cardId), card).second;
            if (!isNew) throw std::logic_error("Two cards have the hash of " + card->cardId);
        }
    }
    logRun("Card load time: {}ms with {} cards", watch.millis(), cards.size());
}

AbstractCard* CardLibrary::cardById(std::string_view id) {
    const auto found = cards.find(hashOf(id));
    return found != cards.end() && found->second->cardId == id ? found->second.get() : nullptr;
}

Ref<AbstractCard> CardLibrary::newCardCopy(std::string_view id) {
    if (const AbstractCard* card = cardById(id)) return card->freshCopy();
    throw std::invalid_argument("There is no card " + std::string(id));
}

Ref<AbstractCard> CardLibrary::cardFromSave(const CardSave& save) {
    Ref<AbstractCard> card = newCardCopy(cardById(save.id) ? save.id : STAND_IN);
    for (int i = std::min(save.upgrades, 999); i > 0; --i) card->applyUpgrade();
    card->misc = std::clamp(save.misc, card->misc, 99999);
    card->onMiscChanged();
    return card;
}

Ref<AbstractCard> CardLibrary::cardFromHistoryText(std::string_view text) {
    if (!isHistoryCardText(text)) return nullptr;
    CardSave save{std::string(text.substr(0, text.find('+'))), 0, 0};
    const std::string_view count = text.substr(std::min(save.id.size() + 1, text.size()));
    const auto [end, error] = std::from_chars(count.begin(), count.end(), save.upgrades);
    return count.empty() || (error == std::errc() && end == count.end()) ? cardFromSave(save) : nullptr;
}

std::string CardLibrary::cardNameFromHistoryText(std::string_view text) {
    const Ref<AbstractCard> card = cardFromHistoryText(text);
    return card ? card->name : std::string(text);
}

CardList CardLibrary::cardsOfColor(CardColor color) {
    CardList list;
    for (const auto& [hash, card] : cards)
        if (card->color == color) list.push_back(card);
    return list;
}

int CardLibrary::seenCount(CardColor color) {
    return int(std::ranges::count_if(
        cardsOfColor(color), [](const auto& card) { return UnlockTracker::cardWasSeen(card->cardId); }));
}

void CardLibrary::addCardsToPool(CardColor color, CardList& pool) {
    compat::LogManager::obtainLogger().logInfo(
        fmt::format("[INFO] Adding {} cards into card pool.", textOf(color)));
    for (const auto& card : cardsOfColor(color))
        if (card->rarity != CardRarity::BASIC && card->type != CardType::STATUS && isUnlocked(*card))
            pool.push_back(card);
}

} // namespace quillmarn
