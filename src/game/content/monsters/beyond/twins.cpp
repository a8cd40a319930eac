// The Fireguard and the Bellows.
#include "game/content/monsters/MonsterOf.h"

namespace quillmarn {

MonsterList beyondTwins() { return monstersOf<>(); }

} // namespace quillmarn
