// The boiler that every pipe leads to.
#include "game/content/monsters/MonsterOf.h"

namespace quillmarn {

MonsterList endingHeart() { return monstersOf<>(); }

} // namespace quillmarn
