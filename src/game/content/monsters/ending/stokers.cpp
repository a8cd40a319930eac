// The Shield and the Spear of Drelt.
#include "game/content/monsters/MonsterOf.h"

namespace quillmarn {

MonsterList endingStokers() { return monstersOf<>(); }

} // namespace quillmarn
