#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList bluePowers() { return oneOfEach<>(); }
PowerList powersOfBluePowers() { return powersOf<>(); }

} // namespace quillmarn
