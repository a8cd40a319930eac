#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList purplePowers() { return oneOfEach<>(); }
PowerList powersOfPurplePowers() { return powersOf<>(); }

} // namespace quillmarn
