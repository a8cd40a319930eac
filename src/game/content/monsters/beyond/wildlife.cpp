// Whom one meets under the roots.
#include "game/content/monsters/MonsterOf.h"

namespace quillmarn {

MonsterList beyondWildlife() { return monstersOf<>(); }

} // namespace quillmarn
