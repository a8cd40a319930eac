// The Twice-Crowned goes out, lies there, and lights again.
#include "game/content/monsters/MonsterOf.h"

namespace quillmarn {

MonsterList beyondTwiceCrowned() { return monstersOf<>(); }

} // namespace quillmarn
