#pragma once
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "support/AutoPlayer.h"

#include <gtest/gtest.h>

#include <map>

namespace support {

// Every card that ever was in a pile still is in one, unless it left the fight as it should.
class PileWatch {
public:
    void check() {
        if (!gameWaitsForPlayer()) return;
        using namespace quillmarn;
        const AbstractPlayer& player = *AbstractDungeon::player;
        std::map<const AbstractCard*, int> places;
        for (const CardGroup* pile :
             {&player.hand, &player.drawPile, &player.discardPile, &player.exhaustPile})
            for (const auto& card : pile->cards) {
                ++places[card.get()];
                known.emplace(card.get(), card);
            }
        for (const auto& [card, hold] : known) {
            const bool mayBeGone = card->type == CardType::POWER || card->purgeOnUse;
            EXPECT_TRUE(places[card] == 1 || (places[card] == 0 && mayBeGone))
                << card->cardId << " lies in " << places[card] << " places";
        }
        EXPECT_TRUE(player.limbo.isEmpty());
        EXPECT_LE(player.hand.cardCount(), 10);
    }

private:
    std::map<const quillmarn::AbstractCard*, quillmarn::Ref<quillmarn::AbstractCard>> known;
};

} // namespace support
