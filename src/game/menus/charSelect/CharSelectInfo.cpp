#include "game/menus/charSelect/CharSelectInfo.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/base/localization/LocalizedStrings.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"

namespace quillmarn {

static constexpr size_t LONGEST_SUMMARY = 78;

CharSelectInfo CharSelectInfo::describeLoadout(const AbstractPlayer& player) {
    const CharacterRow& row = player.character;
    const std::vector<std::string> deck = player.listStartingDeck();
    return {.name = player.displayName(),
            .flavorText = row.localizedName().TEXT[0],
            .hpText = fmt::format("{0}/{0}", row.maxHp),
            .gold = CharacterRow::STARTING_GOLD,
            .currentHp = row.maxHp,
            .maxHp = row.maxHp,
            .maxOrbs = row.orbSlots,
            .cardDraw = player.masterHandSize,
            .relics = player.listStartingRelics(),
            .deck = deck,
            .startingDeckText = summarizeDeck(deck)};
}

std::string CharSelectInfo::summarizeDeck(const std::vector<std::string>& cardIds) {
    std::string summary;
    for (const std::string& id : cardIds) {
        if (&*std::ranges::find(cardIds, id) != &id) continue; // a copy, counted with the first of this id
        const auto count = std::ranges::count(cardIds, id);
        summary += fmt::format("{}#b{} {}{}", summary.empty() ? "" : ", ", count,
                               CardLibrary::cardNameFromHistoryText(id), count > 1 ? "s" : "");
    }
    return summary.size() > LONGEST_SUMMARY ? LocalizedStrings::getUIStrings("CharSelectInfo").TEXT[0]
                                            : summary;
}

} // namespace quillmarn
