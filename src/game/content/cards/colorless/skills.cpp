#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList colorlessSkills() { return oneOfEach<>(); }
PowerList powersOfColorlessSkills() { return powersOf<>(); }

} // namespace quillmarn
