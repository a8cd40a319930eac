#pragma once
#include <vector>

#include "game/run/cards/AbstractCard.h"

namespace quillmarn {

struct GetAllInBattleInstances {
    // Every copy of one card in the fight: the one in play and those of the piles, the master deck left out.
    static std::vector<Ref<AbstractCard>> cardsWithUuid(const InstanceId& id);
    // Raises `misc` of every copy in the fight and of the card in the master deck.
    static void raiseMiscForGood(const InstanceId& id, int amount);
};

} // namespace quillmarn
