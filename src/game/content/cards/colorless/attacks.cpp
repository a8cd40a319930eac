#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList colorlessAttacks() { return oneOfEach<>(); }
PowerList powersOfColorlessAttacks() { return powersOf<>(); }

} // namespace quillmarn
