// What has gone off in the lofts, on beetle legs.
#include "game/content/monsters/MonsterOf.h"

namespace quillmarn {

MonsterList beyondLarder() { return monstersOf<>(); }

} // namespace quillmarn
