#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList blueAttacks() { return oneOfEach<>(); }
PowerList powersOfBlueAttacks() { return powersOf<>(); }

} // namespace quillmarn
