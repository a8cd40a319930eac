#include "support/PileWatch.h"

#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "support/RandomMoves.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

namespace support {

using namespace quillmarn;

// Compares ids, not objects: a stolen card comes back as a copy, and that copy may have been played.
static bool wasPlayed(const AbstractCard& card) {
    return std::ranges::any_of(AbstractDungeon::actionManager->cardsPlayedThisCombat,
                               [&](const auto& played) { return played->instanceId == card.instanceId; });
}

std::string PileWatch::findFault() {
    if (!gameWaitsForPlayer()) return "";
    const AbstractPlayer& player = *AbstractDungeon::player;
    if (!player.limbo.isEmpty()) return player.limbo.topCard()->cardId + " is lost between the piles";
    if (player.hand.cardCount() > 10) return "the hand holds more than ten cards";

    for (auto& [card, entry] : known) entry.places = 0;
    std::set<InstanceId> newcomers;
    for (const CardGroup* pile : {&player.hand, &player.drawPile, &player.discardPile, &player.exhaustPile})
        for (const auto& card : pile->cards) {
            const auto [entry, isNew] = known.try_emplace(card.get(), Known{card});
            ++entry->second.places;
            if (isNew) newcomers.insert(card->instanceId);
        }
    // A stolen card comes back as a copy of itself.
    std::erase_if(known, [&](const auto& it) {
        return it.second.places == 0 && newcomers.contains(it.first->instanceId);
    });

    auto stolen = std::ranges::count_if(AbstractDungeon::monstersInRoom()->monsters, [](const auto& monster) {
        return monster->holdsPower("Stasis") && !monster->isGoneFromFight();
    });
    for (const auto& [card, entry] : known) {
        if (entry.places > 1) return fmt::format("{} lies in {} places", card->cardId, entry.places);
        // A power that was to play itself and could not is put away all the same.
        const bool mayBeGone = card->purgeOnUse || (card->type == CardType::POWER &&
                                                    (wasPlayed(*card) || card->dontTriggerOnUseCard));
        if (entry.places == 0 && !mayBeGone && stolen-- == 0) return card->cardId + " is lost from the piles";
    }
    return "";
}

} // namespace support
