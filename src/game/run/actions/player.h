#pragma once
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

// A short name for the current climber. Cards, relics and potions have a `player()` of their own.
inline AbstractPlayer& player() { return *AbstractDungeon::player; }

} // namespace quillmarn
