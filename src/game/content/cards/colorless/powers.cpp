#include "game/content/cards/CardOf.h"

namespace quillmarn {

CardList colorlessPowers() { return oneOfEach<>(); }
PowerList powersOfColorlessPowers() { return powersOf<>(); }

} // namespace quillmarn
