#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList greenPowers() { return oneOfEach<>(); }
PowerList powersOfGreenPowers() { return powersOf<>(); }

} // namespace quillmarn
