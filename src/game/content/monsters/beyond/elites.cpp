// Who keeps the lofts.
#include "game/content/monsters/MonsterOf.h"

namespace quillmarn {

MonsterList beyondElites() { return monstersOf<>(); }

} // namespace quillmarn
