#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList redPowers() { return oneOfEach<>(); }
PowerList powersOfRedPowers() { return powersOf<>(); }

} // namespace quillmarn
