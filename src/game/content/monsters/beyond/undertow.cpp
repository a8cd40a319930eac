// Maestro Undertow: twelve cards to the bar.
#include "game/content/monsters/MonsterOf.h"

namespace quillmarn {

MonsterList beyondUndertow() { return monstersOf<>(); }

} // namespace quillmarn
