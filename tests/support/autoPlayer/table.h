#pragma once
// What AutoPlayer's sources all look at.
#include "game/QuillmarnGame.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/player.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/panels/TopPanel.h"
#include "support/AutoPlayer.h"

#include <fmt/format.h>

#include <algorithm>

namespace support {

using namespace quillmarn;
using Dungeon = AbstractDungeon;
using Game = QuillmarnGame;

inline AbstractRoom& room() { return *Dungeon::roomOfCurrentNode(); }
inline bool hasEnded() { return Dungeon::deathScreen || Dungeon::victoryScreen; }
inline Point placeOf(const AbstractCard& card) { return {card.currentX, card.currentY}; }

quillmarn::AbstractChest* chestInRoom();

// The items of a list that are wanted.
template <class List, class Wish> auto those(const List& list, Wish isWanted) {
    std::vector<decltype(&*list.front())> found;
    for (const auto& item : list)
        if (isWanted(*item)) found.push_back(&*item);
    return found;
}

// Where a card of the hand can be pressed, once the hand lies still. Nothing when another screen has come up.
std::optional<Point> reachIntoHand(Hands& hands, const AbstractCard& card);

} // namespace support
